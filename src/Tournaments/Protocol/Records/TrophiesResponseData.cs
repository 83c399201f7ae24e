namespace Corvane.Tournaments;

/// <summary>One page of trophies; pages are counted from 1.</summary>
public sealed record TrophiesResponseData(List<TrophyResponseData?>? items, int current_page = 0, int total_pages = 0)
{
    /// <summary>Returns the trophies that say which medal they are; the others are of no use.</summary>
    public List<TrophyResponseData> GetDescribed() => [.. (items ?? []).OfType<TrophyResponseData>().Where(trophy => trophy.metadata != null)];
}

/// <summary>A medal that can be won; <see cref="tamlo_id"/> is the id of its picture in the content service.</summary>
public sealed record TrophyResponseData(
    string? id,
    string? tamlo_id,
    TrophyMetadataResponseData? metadata,
    string? type = null,
    string? name = null,
    string? description = null);

/// <summary>The leaderboard, the kind of medal and the tournament of a trophy.</summary>
public sealed record TrophyMetadataResponseData(string? short_name, string? medal, string? tournament_id);
