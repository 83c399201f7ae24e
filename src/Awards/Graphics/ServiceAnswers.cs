namespace Corvane.Awards;

/// <summary>An answer of the awards service in JSON.</summary>
interface IServiceAnswer
{
    /// <summary>Whether it holds all that the client reads.</summary>
    bool IsComplete { get; }
}

/// <summary>The coordinator's answer.</summary>
sealed record CdnResponse(bool success, CdnResponseUrls? content, List<string>? errors) : IServiceAnswer
{
    public bool IsComplete => content?.api is [{ Length: > 0 }, ..];
}

/// <summary>The base addresses of the mirrors.</summary>
sealed record CdnResponseUrls(List<string>? api);

/// <summary>The catalog's answer: the packages that hold the awards asked for.</summary>
sealed record AwardsGraphicCatalog : IServiceAnswer
{
    public bool success { get; init; }

    public List<AwardsGraphicPackage> content { get; init; } = [];

    public List<string>? errors { get; init; }

    public bool IsComplete => content?.TrueForAll(package => package?.awards?.TrueForAll(item => item != null) == true) == true;
}
