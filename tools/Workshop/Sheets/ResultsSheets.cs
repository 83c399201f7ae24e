/*
 * Shows the results screen of each mode without finishing a deal. After starts a game, waits until
 * the cards are dealt, plays hints for a while, prepares records or colours, and announces a fixed
 * score. When the cards lie still again, it keeps a picture of the table and opens the win screen.
 * PlayHints and SetRecords supply the time, statistics and records that the screen compares with.
 */
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Workshop.Play;
using static Corvane.Core.ProjectContext;

namespace Corvane.Workshop.Sheets;

/// <summary>The results of each mode, over a deal that was played for a while.</summary>
static class ResultsSheets
{
    /// <summary>
    /// Chosen to fit the records below: it beats 6110, 7735 and 8930 but not 12640, and in the
    /// second entry it beats none, the lowest being 9800.
    /// </summary>
    const int Score = 9215;

    public static (string Name, Action<Stage> Open)[] All =>
    [
        ("results-run", After(games => games.StartNewHighScoreGame(""), () => SetRecords(6110, 7735, 8930, 12640))),
        ("results-run-no-record", After(games => games.StartNewHighScoreGame(""), () => SetRecords(9800, 9800, 11020, 12640))),
        ("results-run-plain", After(games => games.StartNewHighScoreGame(""), () => Require<HighScoreProvider>().NhsEnabled = false)),
        ("results-run-turning", GameScreenSheets.Turning(After(games => games.StartNewHighScoreGame("")))),
        ("results-random", After(games => games.StartNewRandom(""))),
        ("results-daily", After(
            games => games.StartDaily(new(2026, 3, 5), ""), () => Require<DailyGameProvider>().LastSelectedDate = new(2026, 3, 5))),
        ("results-event", After(
            games => games.StartLiveOpsGame(1, "17", 1, ""), () => Require<ResultsFeatures>().GetEventColors = () => new("#C8623F", "#8E3A26"))),
    ];

    static Action<Stage> After(Action<GamesManager> start, Action? prepare = null) => stage =>
    {
        QuickStart.With(CorvaneApp.Create(stage, new PluginAnalytics()), start);
        // The pattern is false both while there is no controller yet and while cards move.
        Deferred.WaitFor(() => GetInstance<GameController>() is { AreCardsMoving: false }, () =>
        {
            var table = Require<GameController>();
            PlayHints(table);
            // Runs after the hints, so that the moves played there can't change the records it
            // sets, and before the score is announced.
            prepare?.Invoke();
            ((ScoreProvider)Require<IScoreProvider>()).InvokeOnTotalScoreChanged(Score);
            // The hints were applied in one go and their cards are still on the way, so the
            // picture has to wait a second time.
            Deferred.WaitFor(() => !table.AreCardsMoving, () =>
            {
                // Taken while the table is still uncovered, before the win screen opens.
                table.Screenshots.BeforeWinAnimationTexture = table.CaptureGameViewAsTexture();
                Require<WinScreenProvider>().OpenWinScreen();
            });
        });
    };

    static void PlayHints(GameController table)
    {
        var game = Require<GamesManager>().Game!;
        var stock = game.ColumnProvider.GetColumns(ColumnType.Waste)[0];
        // Plays the first hint, or deals from the stock if there is none, until 20 cards or fewer
        // are left in it. A stock of 50 that deals 10 at a time needs three deals.
        while (stock.CardsCount > 20)
            table.CardsMover.ApplyMove(Require<IHintProvider>().GetHint().Hints is [var hint, ..] ? hint.Move : stock.GetMove(null)!);
        // Slower than the best time of 367 set below, so this deal sets no new best time.
        game.Stats.TimeInSeconds = 412;
        // The deal is not really won, so the statistics have not counted it.
        Require<StatsController>().SetStats(game.DrawMode, new() { BestTime = 367 });
    }

    static void SetRecords(params int[] records)
    {
        var run = Require<HighScoreProvider>();
        // Pairs the records with the periods in the order of the enum's values. Zip ends with the
        // shorter list, so periods without a record keep what they had.
        foreach (var (period, record) in Enum.GetValues<HighScorePeriod>().Zip(records))
            run.SetAndSaveHighScore(period, record);
        // Reads the saved records back into the run, after all of them are written.
        run.LoadHighScore();
    }
}
