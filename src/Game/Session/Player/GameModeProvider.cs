using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>Holds the current game mode.</summary>
public sealed class GameModeProvider
{
    /// <summary>The mode that is started when no other is requested.</summary>
    public GameMode DefaultGameMode => GameMode.HighScore;

    public GameMode CurrentGameMode { get; private set; } = GameMode.Random;

    public void SetGameMode(GameMode mode) => CurrentGameMode = mode;
}
