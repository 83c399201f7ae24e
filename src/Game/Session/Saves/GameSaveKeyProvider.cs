using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>Names the saves. Random deals and runs share one: the player has either.</summary>
public static class GameSaveKeyProvider
{
    public const string TutorialSaveKey = "tutorial";

    public static string GetRandomSaveKey() => nameof(GameType.Random);

    public static string GetHighScoreSaveKey() => GetRandomSaveKey();

    public static string GetDailySaveKey(DateTime date) => $"{GameType.Daily}_{new DateTimeOffset(date.Date).ToUnixTimeSeconds()}";

    public static string GetLiveOpsSaveKey(int levelPackId, string levelId, int levelNum) => $"{GameType.Event}_{levelPackId}_{levelId}_{levelNum}";
}
