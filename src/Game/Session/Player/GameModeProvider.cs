using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>What is being played now.</summary>
public sealed class GameModeProvider
{
    /// <summary>What the player gets without asking for anything else.</summary>
    public GameMode DefaultGameMode => GameMode.HighScore;

    public GameMode CurrentGameMode { get; private set; } = GameMode.Random;

    public void SetGameMode(GameMode mode) => CurrentGameMode = mode;
}
