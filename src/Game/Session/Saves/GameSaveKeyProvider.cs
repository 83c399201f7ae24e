using System.Globalization;
using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>Provides the keys of the saves. Random deals and runs share one, since a player has only one of the two.</summary>
public static class GameSaveKeyProvider
{
    public const string TutorialSaveKey = "tutorial";

    public static string GetRandomSaveKey() => nameof(GameType.Random);

    public static string GetHighScoreSaveKey() => GetRandomSaveKey();

    public static string GetDailySaveKey(DateTime date) => $"{GameType.Daily}_{new DateTimeOffset(date.Date).ToUnixTimeSeconds()}";

    public static string GetLiveOpsSaveKey(int levelPackId, string levelId, int levelNum) => $"{GameType.Event}_{levelPackId}_{levelId}_{levelNum}";

    /// <summary>Returns the level pack that an event level's key names; null for any other key.</summary>
    public static int? GetLevelPackId(string saveKey) =>
        saveKey.Split('_') is [nameof(GameType.Event), var pack, ..] && int.TryParse(pack, CultureInfo.InvariantCulture, out var id) ? id : null;
}
