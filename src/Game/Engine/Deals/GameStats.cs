namespace Corvane.Game.Engine;

/// <summary>What is counted while a deal is played. It is saved with the deal.</summary>
public sealed record GameStats
{
    public int MovesCount { get; set; }

    public int TimeInSeconds { get; set; }

    /// <summary>How often the stock was turned over.</summary>
    public int WastePassesCount { get; set; }

    public int UsedHintsCount { get; set; }

    public int UsedUndoCount { get; set; }

    /// <summary>Whether auto-solve is on offer.</summary>
    public bool AutoSolveShowed { get; set; }

    public int NoMoreMovesShowCount { get; set; }

    public int JokersCount { get; set; }

    public int Score { get; set; }

    public int SizeInBytes => 16;
}
