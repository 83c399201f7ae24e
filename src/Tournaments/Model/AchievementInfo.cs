namespace Corvane.Tournaments;

/// <summary>A medal that the player has won.</summary>
/// <param name="id">The trophy's id.</param>
/// <param name="claimed_date">When it was won, in local time.</param>
/// <param name="medal">Its kind.</param>
/// <param name="short_name">The leaderboard that it was won on.</param>
/// <param name="tamlo_id">The id of its picture in the content service, if it came with one.</param>
public sealed record AchievementInfo(string? id, DateTime claimed_date, TournamentTrophyType medal, string? short_name, string? tamlo_id)
{
    /// <summary>The medal for a trophy that was won at a time in Unix seconds.</summary>
    public static AchievementInfo Create(long date, TrophyResponseData trophy) => new(
        trophy.id,
        Optimize.ConvertFromUnixTimestamp(date),
        TrophyTypeHelper.ParseFromString(trophy.metadata?.medal),
        trophy.metadata?.short_name,
        trophy.tamlo_id);

    /// <summary>The medal for a restored achievement. It has its trophy's id, as it had when it was won.</summary>
    public static AchievementInfo Create(AchievementsInfoResponseData restored) => new(
        restored.trophy == null ? restored.id : restored.trophy.id,
        Optimize.ConvertFromUnixTimestamp(restored.claimed_date),
        TrophyTypeHelper.ParseFromString(restored.medal),
        restored.short_name,
        restored.tamlo_id);
}
