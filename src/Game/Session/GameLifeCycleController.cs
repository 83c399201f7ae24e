using Corvane.Core;
using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>Follows a deal from its first move to a win or a loss, and requests its saves.</summary>
public sealed class GameLifeCycleController : IDisposable
{
    /// <summary>Frames until a move's cards are in flight; only then can the save wait for them to land.</summary>
    const int FramesToTakeOff = 5;

    readonly CoreGameController controller;
    readonly GameSaveScheduler saves;
    readonly GamesManager games;
    readonly HighScoreProvider highScore;
    readonly HintController hints;
    readonly IDataProvider store;

    public GameLifeCycleController(
        CoreGameController controller, GameSaveScheduler saves, GamesManager games, HighScoreProvider highScore, HintController hints, IDataProvider store)
    {
        this.controller = controller;
        this.saves = saves;
        this.games = games;
        this.highScore = highScore;
        this.hints = hints;
        this.store = store;
        if (IsRun)
        {
            hints.NoMoreMovesStage += OnGameLost;
            hints.SecondChance += OnGameLost;
        }
        Game.OnGameStateChanged += OnGameStateChanged;
        controller.MoveExecutor.OnMovesChanged += OnMovesChanged;
    }

    CorvaneGame Game => controller.Game;

    bool IsRun => Game.GameMode == GameMode.HighScore;

    public void StartGame()
    {
        Game.ChangeState(GameState.Start);
        // The deal animation takes seconds. Saving now restores the same cards if the program is killed meanwhile.
        saves.RequestGameSave(instant: true);
    }

    /// <summary>The player leaves the deal half-way. A dead end that is found from now on is told when the deal goes on.</summary>
    public void OnGameQuit()
    {
        IgnoreDeadEnd();
        if (Game.GameMode != GameMode.Tutorial) saves.RequestGameSave(instant: true);
    }

    public void ForceWin()
    {
        OnGameWon();
        saves.RequestGameSave(instant: true);
    }

    public void ForceLost()
    {
        OnGameLost();
        saves.RequestGameSave(instant: true);
    }

    /// <summary>A joker has saved a lost deal.</summary>
    public void OnJokerUsed()
    {
        Game.Result = GameResult.NoResult;
        saves.RequestGameSave(instant: true);
    }

    public void Dispose()
    {
        controller.MoveExecutor.OnMovesChanged -= OnMovesChanged;
        IgnoreDeadEnd();
        Game.OnGameStateChanged -= OnGameStateChanged;
    }

    /// <summary>Whether every card but the jokers is home.</summary>
    static bool IsWon(CorvaneGame game)
    {
        var home = game.ColumnProvider.GetColumns(ColumnType.Foundation).Sum(column => column.CardsCount);
        return home > 0 && home == game.CardProvider.RegularCardsCount;
    }

    void IgnoreDeadEnd()
    {
        hints.NoMoreMovesStage -= OnGameLost;
        hints.SecondChance -= OnGameLost;
    }

    void OnGameStateChanged(GameState state)
    {
        if (state == GameState.Start) OnMovesChanged();
        if (state != GameState.Finished) return;
        games.OnGameFinish(Game);
        Dispose();
    }

    void OnMovesChanged()
    {
        if (Game is { State: GameState.Start, Stats.MovesCount: > 0 }) Game.ChangeState(GameState.InProgress);
        if (IsWon(Game)) OnGameWon();
        saves.RequestGameSave(FramesToTakeOff);
    }

    void OnGameWon()
    {
        Game.Result = GameResult.Won;
        controller.OnGameWin();
        Finish();
    }

    void OnGameLost()
    {
        Game.Result = GameResult.Lost;
        if (IsRun || !JokerProvider.CanSpawnJoker(Game))
            Finish();
        else
            saves.RequestGameSave();
    }

    void Finish()
    {
        Game.ChangeState(GameState.Finished);
        if (IsRun) highScore.OnStageFinished(Game.Result == GameResult.Won);
        // All listeners have stored what the deal brought, and a kill during the celebration must not take it back.
        store.ForceSave();
    }
}
