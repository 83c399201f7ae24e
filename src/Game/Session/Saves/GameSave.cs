using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>A deal as it is stored. It shares its lists and counters with the game that it was made from, or that is made from it.</summary>
public sealed class GameSave
{
    /// <summary>The game type, from which the mode of older saves is derived.</summary>
    public GameType GameType { get; set; }

    public string? SaveKey { get; set; }

    public GameResult Result { get; set; }

    public int LevelNumber { get; set; }

    public DrawMode DrawMode { get; set; }

    public SuitsMode SuitsMode { get; set; }

    public ETypeScore ScoreMode { get; set; }

    public GameMode GameMode { get; set; }

    /// <summary>How much of the deck lies on the foundations, from 0 to 1.</summary>
    public float Progress { get; set; }

    public GameStats? Stats { get; set; }

    /// <summary>Every card in its packed form, in the order of the deal.</summary>
    public int[]? Cards { get; set; }

    public List<SerializedMove> Moves { get; set; } = [];

    /// <summary>The cards that have earned their one-time points, by their index in the deal.</summary>
    public List<byte>? CardsIndexesWithScore { get; set; }

    /// <summary>The points of each move, for undo. Saves of version 2.10 have none.</summary>
    public List<int>? AppliedScores { get; set; }

    /// <summary>The place in the app that the deal was started from.</summary>
    public string? GameStartPlacement { get; set; }

    public bool GameWasStarted { get; set; }

    /// <summary>What older saves have in place of <see cref="GameWasStarted"/>.</summary>
    public bool StartEventSent { get; set; }

    public static GameSave CreateFrom(CorvaneGame game) => new()
    {
        SaveKey = game.SaveKey,
        Result = game.Result,
        LevelNumber = game.LevelNumber,
        DrawMode = game.DrawMode,
        SuitsMode = game.SuitsMode,
        ScoreMode = game.ScoreMode,
        GameMode = game.GameMode,
        Progress = game.Progress,
        Stats = game.Stats,
        Cards = game.Cards,
        Moves = game.Moves,
        CardsIndexesWithScore = game.CardsIndexesWithScore,
        AppliedScores = game.AppliedScores,
        GameStartPlacement = game.GameStartPlacement,
        GameWasStarted = game.GameWasStarted,
    };

    /// <summary>Converts a save of version 2.10, which knew neither suits nor draw mode.</summary>
    public static GameSave CreateFrom(GameSave_v2_10 old, DrawMode drawMode, bool newLoop) => new()
    {
        GameMode = old.GameType.ToGameMode(newLoop),
        LevelNumber = old.LevelNumber,
        DrawMode = drawMode,
        SuitsMode = SpiderLevelsConstants.GetSuitsModeFromSerializedCards(old.Cards ?? []),
        ScoreMode = ETypeScore.SpiderHighScore,
        Stats = old.Stats == null ? new GameStats() : old.Stats with { },
        Cards = old.Cards,
        Moves = old.Moves,
        CardsIndexesWithScore = old.CardsIndexesWithScore,
        AppliedScores = old.AppliedScores ?? [],
        GameWasStarted = old.StartEventSent || old.Stats?.MovesCount > 0,
    };
}
