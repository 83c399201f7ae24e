/*
 * Watches the current deal and turns its state changes into counter steps and analytics events.
 * Init subscribes to GamesManager, which hands over each deal in turn, while continuing and
 * quitting can also be reported from outside. Counters rise before the event goes out, so whatever
 * reads them during sending already includes this deal.
 */
using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>Counts deals and reports how each begins, goes on and ends. The tutorial is neither counted nor reported.</summary>
public sealed class GameAnalytics(
    StartCountProvider startCount, TryCountProvider tryCount, FinishedCountProvider finishedCount, WinCountProvider winCount,
    FinishedDealsProvider finishedDeals, HighScoreProvider highScore, EventManagerCorvane events)
{
    CorvaneGame? game;

    /// <summary>
    /// A null deal fails this pattern too, which is what allows the callers to use game!
    /// afterwards.
    /// </summary>
    bool CanReport => game is { GameMode: not GameMode.Tutorial, State: GameState.Start or GameState.InProgress };

    /// <summary>Follows each deal that is started from now on.</summary>
    public void Init(GamesManager games) => games.OnManagedGameChange += OnManagedGameChange;

    public void OnGameContinue()
    {
        if (CanReport) events.SendGameContinue(game!);
    }

    public void OnGameQuit()
    {
        if (CanReport) events.SendGameQuit(game!);
    }

    void OnManagedGameChange(CorvaneGame managed)
    {
        // Lets go of the previous deal first, so one handed over twice is not heard twice.
        if (game != null) game.OnGameStateChanged -= OnGameStateChanged;
        game = managed;
        game.OnGameStateChanged += OnGameStateChanged;
    }

    void OnGameStateChanged(GameState state)
    {
        if (game!.GameMode == GameMode.Tutorial) return;
        if (state == GameState.Start)
            OnGameStart(game);
        else if (state == GameState.Finished)
            OnGameFinished(game);
    }

    void OnGameStart(CorvaneGame started)
    {
        // A resumed deal was counted when it first began.
        if (started.GameWasStarted)
        {
            OnGameContinue();
            return;
        }
        startCount.Increase();
        // A run counts as one try, however many stages follow.
        if (started.GameMode == GameMode.HighScore && highScore.CurrentStage == 1) tryCount.Increase();
        events.SendGameStart(started);
    }

    void OnGameFinished(CorvaneGame finished)
    {
        // GamesManager.OnGameFinish may set Finished again; unsubscribing first keeps the deal
        // from being counted twice.
        finished.OnGameStateChanged -= OnGameStateChanged;
        var won = finished.Result == GameResult.Won;
        if (won)
        {
            finishedCount.Increase();
            winCount.Increase();
        }
        // A win raises three counters, a loss only this one, and a deal without a result none.
        if (finished.Result != GameResult.NoResult) finishedDeals.Increase();
        events.SendGameFinish(finished);
        if (!won) return;
        events.SendEveryNGamesSpider(winCount.Count);
        events.SendSolvedAnyDeal(winCount.Count);
    }
}
