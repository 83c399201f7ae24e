using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>A Klondike deal as version 1.5.2 stored it. It is only read.</summary>
public sealed class GameSave_v1_5_2
{
    public string? GameName { get; set; }

    public int LevelNumber { get; set; }

    public List<SerializedMove> Moves { get; set; } = [];

    /// <summary>Only moves, score and time were counted.</summary>
    public GameStats? Stats { get; set; }

    public int[]? Cards { get; set; }

    public bool IsWin { get; set; }

    public bool IsAutoSolveStarted { get; set; }
}
