/*
 * Keeps one StatsModel per draw mode in the data provider and updates it when the followed deal
 * reports that it has finished. SetGame has to be called for each new deal, since only the latest
 * one is listened to. An update loads the record, changes it and stores it again, so the display
 * setting is the only stored value held in memory.
 */
using Corvane.Core;
using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>Counts finished deals, of every mode but the tutorial.</summary>
public sealed class StatsController(IDataProvider dataProvider)
{
    const string ShowStatsKey = "show_stats_in_game";

    CorvaneGame? followed;

    /// <summary>Whether the game screen shows the clock and the number of moves.</summary>
    public bool ShouldShowDefaultStatsInGame { get; private set; } = dataProvider.GetValue(ShowStatsKey, true);

    /// <summary>Switches to another deal.</summary>
    public void SetGame(CorvaneGame game)
    {
        // Without this, the end of an earlier deal would still run the handler, which would then
        // look at the new one.
        if (followed != null) followed.OnGameStateChanged -= OnGameStateChanged;
        followed = game;
        game.OnGameStateChanged += OnGameStateChanged;
    }

    public StatsModel GetStats(DrawMode drawMode) => dataProvider.GetValue(GetKey(drawMode), new StatsModel());

    public void SetStats(DrawMode drawMode, StatsModel stats) => dataProvider.SetValue(GetKey(drawMode), stats);

    public void DeleteStats(DrawMode drawMode) => dataProvider.Delete<StatsModel>(GetKey(drawMode));

    public void SetShowDefaultStatsInGame(bool show)
    {
        ShouldShowDefaultStatsInGame = show;
        dataProvider.SetValue(ShowStatsKey, show);
    }

    /// <summary>
    /// The enum name is part of the stored key, as in "klondike.stats_Draw1", so renaming a draw
    /// mode would orphan its record.
    /// </summary>
    static string GetKey(DrawMode drawMode) => "klondike.stats_" + drawMode;

    void OnGameStateChanged(GameState state)
    {
        // A deal that ends without a single move counts neither as a game nor against the streak.
        if (state != GameState.Finished || followed is not { GameMode: not GameMode.Tutorial, Stats.MovesCount: > 0 } game) return;
        var stats = GetStats(game.DrawMode);
        stats.TotalGames++;
        if (game.Result == GameResult.Won)
            CountWin(stats, game);
        else
            stats.CurrentStreak = 0;
        SetStats(game.DrawMode, stats);
    }

    static void CountWin(StatsModel stats, CorvaneGame game)
    {
        stats.Wins++;
        stats.BestTime = Least(stats.BestTime, game.Stats.TimeInSeconds);
        stats.FewestMoves = Least(stats.FewestMoves, game.Stats.MovesCount);
        if (game.Stats.UsedUndoCount <= 0) stats.WinsWithoutUndo++;
        if (game.ScoreMode == ETypeScore.Vegas) stats.BestVegasScore = Math.Max(stats.BestVegasScore, game.Stats.Score);
        if (game.ScoreMode == ETypeScore.Standard) stats.BestStandardScore = Math.Max(stats.BestStandardScore, game.Stats.Score);
        stats.CurrentStreak++;
        stats.LongestStreak = Math.Max(stats.LongestStreak, stats.CurrentStreak);

        // A plain minimum would stay at 0 forever: 0 and 95 give 95, then 95 and 80 give 80.
        static int Least(int best, int value) => best == 0 ? value : Math.Min(best, value);
    }
}
