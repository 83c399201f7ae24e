namespace Corvane.Tournaments;

/// <summary>The medals that the player has won so far, for a new installation to restore.</summary>
public sealed record AchievementsResponseData(List<AchievementsInfoResponseData?>? items);

/// <summary>A medal that the player has won. It describes itself, or refers to a <see cref="trophy"/> that does.</summary>
public sealed record AchievementsInfoResponseData
{
    public string? id { get; init; }

    public long claimed_date { get; init; }

    public AchievementTrophyResponseData? trophy { get; init; }

    /// <summary>The kind of medal in words; see <see cref="TrophyTypeHelper"/>.</summary>
    public string? medal { get; init; }

    /// <summary>The leaderboard that it was won on.</summary>
    public string? short_name { get; init; }

    /// <summary>The id of its picture in the content service.</summary>
    public string? tamlo_id { get; init; }

    /// <summary>Whether its tournament ran without being shown.</summary>
    public bool silent { get; init; }

    /// <summary>Whether it describes itself.</summary>
    public bool IsVersion2 => trophy == null;
}

/// <summary>A reference to one of the <see cref="TrophiesResponseData"/>.</summary>
public sealed record AchievementTrophyResponseData(string? id, bool silent);
