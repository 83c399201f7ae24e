namespace Corvane.Tournaments;

/// <summary>A leaderboard with its rows in order, the best one first.</summary>
public sealed record Leaderboard(string Title, List<LeaderboardUserResponseData> Rows)
{
    /// <summary>The index of the player's row, or -1.</summary>
    public int PlayerRank => Rows.FindIndex(row => row.p);

    /// <summary>Sorts the rows by score, then by time, then as they were received.</summary>
    public static Leaderboard From(LeaderboardResponseData? received) => new(received?.title ?? "", [.. (received?.data ?? [])
        .OfType<LeaderboardUserResponseData>()
        .Select((row, index) => row with { Pos = index })
        .OrderByDescending(row => row.v)
        .ThenBy(row => row.t)
        .ThenBy(row => row.Pos)]);
}
