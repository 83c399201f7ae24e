/*
 * Holds the counters that StatsController changes in place and stores again. A new instance, all
 * zeros, stands in for a draw mode with nothing stored.
 */
namespace Corvane.Game.Session;

/// <summary>What the player has achieved in one draw mode. A best of 0 means none yet.</summary>
public sealed record StatsModel
{
    public int TotalGames { get; set; }

    public int Wins { get; set; }

    public int Loses { get; set; }

    public int BestTime { get; set; }

    public int FewestMoves { get; set; }

    public int WinsWithoutUndo { get; set; }

    public long BestStandardScore { get; set; }

    public long BestVegasScore { get; set; }

    /// <summary>
    /// Grows by one with each counted win and drops to 0 when a counted deal ends otherwise.
    /// </summary>
    public int CurrentStreak { get; set; }

    public int LongestStreak { get; set; }

    public int LeftHandMode { get; set; }

    public override string ToString() =>
        $"total games: {TotalGames} wins: {Wins} best time: {BestTime} fewest moves: {FewestMoves} "
        + $"wins without undo: {WinsWithoutUndo} best standart score: {BestStandardScore} "
        + $"best vegas score: {BestVegasScore} current streak: {CurrentStreak} longest streak: {LongestStreak}";
}
