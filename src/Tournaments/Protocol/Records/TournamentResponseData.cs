namespace Corvane.Tournaments;

/// <summary>A tournament as the server describes it. Dates are Unix seconds on the server's clock.</summary>
public record TournamentResponseData
{
    /// <summary>Empty or missing when there is no tournament.</summary>
    public string? id { get; init; }

    /// <summary>Whether it runs without being shown.</summary>
    public bool silent { get; init; }

    public CalibrationResponseData? calibration { get; init; }

    public long start_date { get; init; }

    public long end_date { get; init; }

    public string? name { get; init; }

    public List<LeaderboardResponseData?>? leaderboards { get; init; } = [];
}

/// <summary>How many games the player must still finish to be placed in a group, and which group that is.</summary>
public sealed record CalibrationResponseData(
    int levels_left = 0,
    int games_left = 0,
    int levels_needed = 0,
    int timezone = 0,
    string? score_group = null,
    string? title = null,
    string? difficulty = null,
    string? room_id = null);

/// <summary>A list of tournaments.</summary>
public sealed record TournamentsResponseData(List<SimpleTournamentResponseData>? tournaments);

/// <summary>One entry of <see cref="TournamentsResponseData"/>.</summary>
public sealed record SimpleTournamentResponseData(string? id, bool silent);
