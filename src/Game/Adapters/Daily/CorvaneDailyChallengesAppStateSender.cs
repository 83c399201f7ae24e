using Corvane.DailyChallenges;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Adapters;

/// <summary>The game's side of the daily challenges: it starts their deals, reports how these go, and leads from the calendar back to the main screen.</summary>
public sealed class CorvaneDailyChallengesAppStateSender(
    DailyGameProvider dailyGame,
    Func<IMenuScene> menuScene,
    MainScreenFeatures mainScreen,
    WhiteUI white,
    AudioManager audio,
    IUiUtilsAdapter uiUtils,
    EventManagerCorvane events,
    ScreenOpenedCountProvider openings,
    CurrentUIPlacementProvider placement) : IDailyChallengeAppStateSender
{
    public const string DailyChallengesScreenId = "daily_challenge";

    /// <summary>The progress of a deal in which moves were made but no run has gone home: enough to show that it can be continued.</summary>
    const float BegunProgress = 0.04f;

    bool isLeaving;

    public event LevelStartedDelegate? LevelStarted;

    public event LevelProgressChanged? LevelProgressChanged;

    public event LevelCompleteDelegate? LevelComplete;

    public event LevelLoseDelegate? LevelFailed;

    public event Action? CloseDailyUI;

    /// <summary>Raised with a day and the number of solved days in its month, each time the day's progress was stored.</summary>
    public event Action<DateTime, int>? MonthProgressChanged;

    /// <summary>Never raised: no popup of the game opens over the calendar.</summary>
    event Action<bool>? IDailyChallengeAppStateSender.AppPopupStateChanged { add { } remove { } }

    event Action? IDailyChallengeAppStateSender.SessionChanged { add { } remove { } }

    public bool IsSound => audio.IsSoundsEnabled;

    public string UserLevel => "";

    /// <summary>Starts the deal. The calendar stays in sight while the white overlay comes, until <see cref="CloseWindows"/>.</summary>
    public void RequestLevelStart(DateTime date, float progress, PlayClickSource source)
    {
        if (isLeaving) return;
        dailyGame.LastSelectedDate = date;
        if (source == PlayClickSource.calendar)
        {
            CorvaneSceneManager.DefaultScreenType = ScreenType.Daily;
            events.SendScreenAction(DailyChallengesScreenId, "play");
            placement.CurrentUIPlacement = DailyChallengesScreenId;
        }
        menuScene().StartNewGame(GameMode.DailyChallenge, source == PlayClickSource.calendar ? "daily_challenge_calendar" : "daily_challenge_banner");
        isLeaving = true;
        LevelStarted?.Invoke(date, progress, source);
    }

    /// <summary>Reports how far the deal of a day is solved: the share of its cards that are home.</summary>
    public void ChangeLevelProgress(DateTime date, GameSave save) =>
        LevelProgressChanged?.Invoke(date, Math.Max(save.Progress, save.Stats is { MovesCount: > 0 } ? BegunProgress : 0));

    /// <summary>Reports that a day has no deal to continue.</summary>
    public void ClearLevelProgress(DateTime date) => LevelProgressChanged?.Invoke(date, 0);

    public void CompleteLevel(DateTime date) => LevelComplete?.Invoke(date, 1);

    public void LoseLevel(DateTime date, float progress) => LevelFailed?.Invoke(date, progress);

    /// <summary>Changes to the main screen behind the white overlay.</summary>
    public void GoToMainScreen()
    {
        if (isLeaving) return;
        isLeaving = true;
        white.FadeIn(CloseCalendar);
    }

    /// <summary>Closes the module's windows, as when the scene changes.</summary>
    public void CloseWindows()
    {
        isLeaving = false;
        CloseDailyUI?.Invoke();
    }

    public void SetStatusBarState(StatusBarStyle statusBarStyle, bool isEnable) => uiUtils.StatusBarStyle = StatusBarStyle.Dark;

    public void OnTabBarClick(TabBarButtonType type)
    {
        if (type != TabBarButtonType.Main) return;
        placement.CurrentUIPlacement = DailyChallengesScreenId;
        events.SendScreenAction(DailyChallengesScreenId, "close");
        events.SendScreenAction("main_screen", "main_tab");
        GoToMainScreen();
    }

    public void OnBackEscape() => GoToMainScreen();

    public void OnMonthProgressChanged(DateTime monthDate, int completedDays) => MonthProgressChanged.Raise(monthDate, completedDays);

    public void OnCompletedMonth(DateTime monthDate) { }

    public IReadOnlyList<TabBarButtonType> GetTabBarButtons() => MainScreenFeatures.TabBarButtonTypes;

    public void CloseProjectUI()
    {
        openings.IncreaseOpeningsNumberForScreen(DailyChallengesScreenId);
        events.SendScreenDisplay(DailyChallengesScreenId, placement.CurrentUIPlacement);
        mainScreen.Screen?.Close();
    }

    void CloseCalendar()
    {
        uiUtils.StatusBarStyle = StatusBarStyle.Dark;
        CloseWindows();
        mainScreen.Screen?.Open();
        white.FadeOut();
    }
}
