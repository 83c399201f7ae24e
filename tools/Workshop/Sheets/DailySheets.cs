/*
 * Pairs sheet names with actions that bring the game to its menu and then show one state of the
 * daily challenges. AtMenu does the shared work: it waits for the menu scene and the module's
 * resources, closes the main screen, lets the sheet set progress or open a window, and opens the
 * main screen again only if no window came up.
 */
using Corvane.Core;
using Corvane.DailyChallenges;
using Corvane.Game.Adapters;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Workshop.Play;

namespace Corvane.Workshop.Sheets;

/// <summary>The windows of the daily challenges, for a player who is well into the month.</summary>
static class DailySheets
{
    public static readonly (string Name, Action<Stage> Open)[] All =
    [
        ("daily-banner", AtMenu(module => module.Progress.UpdateProgressForDay(Today, 0.375f))),
        ("daily-banner-solved", AtMenu(module => module.Progress.UpdateProgressForDay(Today, 1))),
        ("daily-calendar", AtMenu(module => OpenCalendar(module, isTutorialShown: true))),
        ("daily-tutorial", AtMenu(module => OpenCalendar(module, isTutorialShown: false))),
        ("daily-cup", AtMenu(module => module.WindowsManager.Open<DailyChallengeCupWindow, DailyChallengeCupWindowSettings>(
            new(Today, Box.At(new(0.5f), new(0.2f))), isPopup: true))),
        ("daily-own-win", AtMenu(module => module.WindowsManager.Open<DailyChallengeWinScreen, DailyChallengeWinScreenSettings>(new(Today, null, 0, 1, [])))),
    ];

    /// <summary>
    /// Read anew at each use, so the sheets follow the game's clock at the time they are opened.
    /// </summary>
    static DateTime Today => DailyChallengeTimeManager.Today;

    static void OpenCalendar(DailyChallengeController module, bool isTutorialShown)
    {
        module.Progress.IsTutorialShown = isTutorialShown;
        // Runs from the first of the month to yesterday. On the 12th it visits days 1 to 11: 4 and
        // 9 stay at 0, 11 gets 0.625 and the others are solved. On the first of a month it sets
        // nothing.
        for (var day = Today.AddDays(1 - Today.Day); day < Today; day = day.AddDays(1))
            module.Progress.UpdateProgressForDay(day, day.Day is 4 or 9 ? 0 : day.Day == 11 ? 0.625f : 1);
        module.Calendar.ResetSelectedMonthForBanner();
        module.OpenCalendar(ShowCalendarPlacement.start_screen);
    }

    static Action<Stage> AtMenu(Action<DailyChallengeController> open) => stage =>
    {
        QuickStart.AtMenu(stage);
        var daily = ProjectContext.Require<CorvaneDailyChallengesManager>();
        Deferred.WaitFor(() => CorvaneSceneManager.IsCurrentScene(CorvaneSceneManager.MenuScene) && daily.DailyChallengeController.Resources.IsQzrExists(), () =>
        {
            var mainScreen = ProjectContext.Require<MainScreenFeatures>().Screen;
            var module = daily.DailyChallengeController;
            // The banner reads the progress as the main screen opens.
            mainScreen?.Close();
            // Comes between closing and reopening, so that progress set here is in place when the
            // banner reads it.
            open(module);
            if (!module.WindowsManager.ShowsWindow) mainScreen?.Open();
        });
    };
}
