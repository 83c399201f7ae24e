namespace Corvane.Tournaments;

/// <summary>The rows of one leaderboard.</summary>
public sealed record LeaderboardResponseData
{
    public string? title { get; init; }

    public List<LeaderboardUserResponseData?>? data { get; init; } = [];
}

/// <summary>One row of a leaderboard.</summary>
/// <param name="u">The name.</param>
/// <param name="p">Whether it is the player's own row.</param>
/// <param name="v">The score.</param>
/// <param name="t">When the score was reached; the earlier of two equal scores ranks higher.</param>
public sealed record LeaderboardUserResponseData(string? u, bool p, int v, long t)
{
    /// <summary>The row's index as it was received. The server does not send it.</summary>
    public int Pos { get; init; }
}
