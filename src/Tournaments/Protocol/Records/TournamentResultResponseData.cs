namespace Corvane.Tournaments;

/// <summary>A tournament that is over.</summary>
public sealed record TournamentResultResponseData : TournamentResponseData
{
    public string? status { get; init; }

    /// <summary>The ids of the trophies that the player has won.</summary>
    public List<string?>? achievements { get; init; } = [];
}
