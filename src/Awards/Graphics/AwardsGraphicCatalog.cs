namespace Corvane.Awards;

/// <summary>The catalog's answer: the packages that hold the awards asked for.</summary>
sealed record AwardsGraphicCatalog
{
    public bool success { get; init; }

    public List<AwardsGraphicPackage> content { get; init; } = [];

    public List<string>? errors { get; init; }

    /// <summary>Whether it holds all that the client reads.</summary>
    public bool IsComplete => content?.TrueForAll(package => package?.awards?.TrueForAll(item => item != null) == true) == true;
}
