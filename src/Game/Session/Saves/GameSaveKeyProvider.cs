using System.Globalization;
using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>Provides the keys of the saves. Random deals and runs share one, since a player has only one of the two.</summary>
public static class GameSaveKeyProvider
{
    public const string TutorialSaveKey = "tutorial";

    public static string GetRandomSaveKey() => nameof(GameType.Random);

    public static string GetHighScoreSaveKey() => GetRandomSaveKey();

    /// <summary>Returns the key of a day's deal. It names the moment at which the day begins in the present time zone.</summary>
    public static string GetDailySaveKey(DateTime date) => GetDailySaveKey(new DateTimeOffset(date.Date));

    /// <summary>Returns the keys that a day's deal has in all time zones, beginning with the present one.</summary>
    public static IEnumerable<string> GetDailySaveKeys(DateTime date)
    {
        const int mostWestern = -12, mostEastern = 14, quarters = 4;
        return Enumerable.Range(mostWestern * quarters, (mostEastern - mostWestern) * quarters + 1)
            .Select(offset => GetDailySaveKey(new DateTimeOffset(date.Date.Ticks, TimeSpan.FromHours((double)offset / quarters))))
            .Prepend(GetDailySaveKey(date));
    }

    public static string GetLiveOpsSaveKey(int levelPackId, string levelId, int levelNum) => $"{GameType.Event}_{levelPackId}_{levelId}_{levelNum}";

    /// <summary>Returns the level pack that an event level's key names; null for any other key.</summary>
    public static int? GetLevelPackId(string saveKey) =>
        saveKey.Split('_') is [nameof(GameType.Event), var pack, ..] && int.TryParse(pack, CultureInfo.InvariantCulture, out var id) ? id : null;

    static string GetDailySaveKey(DateTimeOffset midnight) => $"{GameType.Daily}_{midnight.ToUnixTimeSeconds()}";
}
