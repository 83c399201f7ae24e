namespace Corvane.Game.Engine;

/// <summary>What a deal is played for.</summary>
public enum GameMode
{
    Random = 0,
    Tutorial = 1,
    HighScore = 2,
    DailyChallenge = 3,
    LiveOps = 4,
}

public static class GameTypeExtension
{
    public static GameType ToGameType(this GameMode mode) => mode switch
    {
        GameMode.Tutorial => GameType.Tutorial,
        GameMode.DailyChallenge => GameType.Daily,
        GameMode.LiveOps => GameType.Event,
        _ => GameType.Random,
    };

    /// <param name="type">The kind of the save.</param>
    /// <param name="newLoop">Whether random deals are stages of a high-score run.</param>
    public static GameMode ToGameMode(this GameType type, bool newLoop) => type switch
    {
        GameType.Daily => GameMode.DailyChallenge,
        GameType.Event => GameMode.LiveOps,
        GameType.Tutorial => GameMode.Tutorial,
        GameType.Random when newLoop => GameMode.HighScore,
        _ => GameMode.Random,
    };
}
