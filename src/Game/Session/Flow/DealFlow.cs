using Corvane.Game.Engine;
using Corvane.Game.Shell;
using Corvane.Ui;

namespace Corvane.Game.Session;

/// <summary>
/// Decides what follows a deal: after a win, a dead end, a new game, a restart, or when the player leaves.
/// A deal is left only once; whatever is asked for after that is ignored.
/// </summary>
public sealed class DealFlow(
    CorvaneGame game, GameLifeCycleController lifeCycle, HintController hints, IGameTable table, IDealScreens screens,
    GamesManager games, DealReports reports, WayToMenu wayToMenu, WayToResults wayToResults)
    : IDisposable
{
    bool isLeaving, areResultsDue;

    /// <summary>Raised when the tutorial was won and celebrated.</summary>
    public event Action? WinAnimationEnded;

    /// <summary>Whether the change to the menu or another deal has begun; this deal then only stays visible under the white fade.</summary>
    public bool IsLeft => isLeaving || games.Game != game;

    /// <summary>Subscribes to the deal's events.</summary>
    public void Init()
    {
        reports.ReportOpened(game);
        game.OnGameStateChanged += OnGameStateChanged;
    }

    /// <summary>The player asked for a hint and there is no move. A run loses its stage; any other deal is lost unless a joker saves it.</summary>
    public void OnNoMovesHinted()
    {
        if (IsLeft) return;
        if (game.GameMode == GameMode.HighScore)
        {
            hints.InvokeNoMoreMovesStage();
            return;
        }
        hints.InvokeNoMoreMovesStageExternal();
        ForceLost();
    }

    /// <summary>Ends the deal as won, wherever its cards lie.</summary>
    public void ForceWin() => lifeCycle.ForceWin();

    /// <summary>Ends the deal as lost.</summary>
    public void ForceLost() => lifeCycle.ForceLost();

    /// <summary>Tells the calendar and the events that the player gives the deal up.</summary>
    public void ReportLoss() => reports.ReportLost(game);

    /// <summary>Leads to the results, by way of the rate dialog and the ad placement.</summary>
    public void CheckRateDialogAndInterstitialAndShowWinScreen()
    {
        if (IsLeft || areResultsDue) return;
        areResultsDue = true;
        wayToResults.Lead(game.GameMode, () =>
        {
            if (!IsLeft) screens.OpenWinScreen();
        });
    }

    /// <summary>Begins another game of the same mode. The next daily or event deal is chosen in the menu.</summary>
    public void StartNewGame(string placement)
    {
        if (IsLeft) return;
        switch (game.GameMode)
        {
            case GameMode.HighScore:
                games.StartNewHighScoreGame(placement);
                break;
            case GameMode.DailyChallenge or GameMode.LiveOps:
                reports.ReportAbandoned(game);
                games.OnGameFinish(game);
                GoToMenu(game.GameMode == GameMode.LiveOps ? ScreenType.LiveOpsGame : ScreenType.Daily);
                break;
            default:
                games.StartNewRandom(placement);
                break;
        }
    }

    /// <summary>Deals the same cards again.</summary>
    public void Restart(string placement)
    {
        if (!IsLeft) games.RestartCurrentGame(placement);
    }

    /// <summary>Saves the deal and leaves it.</summary>
    /// <param name="defaultScreen">The screen that the menu opens; null keeps the one that was set when the deal was started.</param>
    /// <param name="uiPlacement">Where the player comes from; an empty one keeps the current placement.</param>
    public void GoToMenu(ScreenType? defaultScreen = null, string uiPlacement = "")
    {
        if (IsLeft) return;
        isLeaving = true;
        lifeCycle.OnGameQuit();
        wayToMenu.Leave(game, defaultScreen, uiPlacement);
    }

    /// <summary>Closes the screens that lie over the game screen.</summary>
    public void BackToGameScreen(IWindowTransition? transition = null) => screens.BackToGameScreen(transition);

    public void Dispose() => game.OnGameStateChanged -= OnGameStateChanged;

    void OnGameStateChanged(GameState state)
    {
        if (state != GameState.Finished || game.Result != GameResult.Won) return;
        // The settings can be opened during the celebration; what follows it waits for them.
        table.Celebrate(() => screens.WhenUncovered(OnWinAnimationEnded));
        wayToResults.HideBanner();
        reports.ReportWon(game);
    }

    void OnWinAnimationEnded()
    {
        if (IsLeft) return;
        switch (game.GameMode)
        {
            case GameMode.Tutorial:
                WinAnimationEnded?.Invoke();
                break;
            case GameMode.HighScore:
                isLeaving = true;
                wayToResults.LeadToNextStage(games.StartHighScoreNextStage);
                break;
            default:
                CheckRateDialogAndInterstitialAndShowWinScreen();
                break;
        }
    }
}
