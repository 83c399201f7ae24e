using Corvane.Ui;

namespace Corvane.DailyChallenges;

public delegate void LevelStartedDelegate(DateTime date, float progress, PlayClickSource source);

public delegate void LevelProgressChanged(DateTime date, float progress);

public delegate void LevelCompleteDelegate(DateTime date, float progress);

public delegate void LevelLoseDelegate(DateTime date, float progress);

/// <summary>The game, as the daily challenges see it: it plays the deals, reports how they go, and owns the screens around the calendar.</summary>
public interface IDailyChallengeAppStateSender
{
    event LevelStartedDelegate? LevelStarted;

    event LevelProgressChanged? LevelProgressChanged;

    event LevelCompleteDelegate? LevelComplete;

    event LevelLoseDelegate? LevelFailed;

    /// <summary>Raised with true when a popup of the game covers the calendar, and with false when it has closed.</summary>
    event Action<bool>? AppPopupStateChanged;

    event Action? SessionChanged;

    /// <summary>Raised to have all windows of the module closed at once.</summary>
    event Action? CloseDailyUI;

    /// <summary>Whether the module may play its sounds.</summary>
    bool IsSound { get; }

    /// <summary>The "user_level" of the module's analytics events.</summary>
    string UserLevel { get; }

    /// <summary>Starts the deal of a day and raises <see cref="LevelStarted"/>.</summary>
    void RequestLevelStart(DateTime date, float progress, PlayClickSource source);

    void SetStatusBarState(StatusBarStyle statusBarStyle, bool isEnable);

    /// <summary>A tab below the calendar was clicked.</summary>
    void OnTabBarClick(TabBarButtonType type);

    /// <summary>The back key was pressed on the calendar.</summary>
    void OnBackEscape();

    /// <summary>A day's progress was stored; its month now has so many solved days.</summary>
    void OnMonthProgressChanged(DateTime monthDate, int completedDays);

    /// <summary>The last open day of a month was solved.</summary>
    void OnCompletedMonth(DateTime monthDate);

    /// <summary>Returns the tabs below the calendar, in order.</summary>
    IReadOnlyList<TabBarButtonType> GetTabBarButtons();

    /// <summary>The calendar is opening, so the game closes its own screen.</summary>
    void CloseProjectUI();
}
