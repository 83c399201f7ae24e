/*
 * Carries an old save from the store to GameSave.CreateFrom, which passes on its lists and card
 * array but copies its counters.
 */
using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>A deal as version 2.10 stored it. It is only read.</summary>
public sealed class GameSave_v2_10
{
    public GameType GameType { get; set; }

    /// <summary>
    /// GameSaveProvider.Read converts a save only if this or GameStartPlacement has text.
    /// </summary>
    public string? GameName { get; set; }

    public int LevelNumber { get; set; }

    public List<SerializedMove> Moves { get; set; } = [];

    public GameStats? Stats { get; set; }

    public int[]? Cards { get; set; }

    public bool IsWin { get; set; }

    public bool IsAutoSolveStarted { get; set; }

    public float Progress { get; set; }

    public DrawMode DrawMode { get; set; }

    public ETypeScore ScoreMode { get; set; }

    public List<byte>? CardsIndexesWithScore { get; set; }

    /// <summary>
    /// Null becomes an empty list in the conversion.
    /// </summary>
    public List<int>? AppliedScores { get; set; }

    public string? GameStartPlacement { get; set; }

    public bool StartEventSent { get; set; }
}
