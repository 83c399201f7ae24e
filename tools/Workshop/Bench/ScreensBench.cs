/*
 * Walks one headless game through its screens in a fixed order, printing a line of frame times per
 * visit, then the totals and the memory in use. Each tour method starts on the main screen and
 * comes back to it, except the tutorial, which ends in a deal and so comes last. All of them share
 * one game and its progress: the map has to be played before the postcards, because that visit
 * moves the clock past the end of the map's event. Open times an action together with the wait for
 * the window it should bring, and Back does the same with Escape.
 */
using System.Diagnostics;
using System.Numerics;
using Corvane.Awards;
using Corvane.Core;
using Corvane.DailyChallenges;
using Corvane.Game.Adapters;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.LiveOps;
using Corvane.Stages;
using Corvane.Tournaments;
using Corvane.Ui;
using Corvane.Workshop.Play;
using static Corvane.Core.ProjectContext;

namespace Corvane.Workshop.Bench;

/// <summary>Visits the screens of the game one after the other, each for the first time, and then looks at the memory.</summary>
sealed class ScreensBench(TimedGame game)
{
    const int MostMegabytes = 250;

    HeadlessHost Host => game.Host;

    Vector2 Middle => Host.PixelSize / 2;

    /// <summary>
    /// Read afresh at each use, because the current event changes when the clock passes its end.
    /// Keep the result in a local to compare the old event with the new one.
    /// </summary>
    LiveOpsEvent Event => Host.Do(Require<LiveOpsController>).CurrentEvent!;

    public static void Run(TextWriter output)
    {
        using var game = new TimedGame(output, stage =>
        {
            // The event week is entered before the app is created on the same stage, so the menu
            // finds the event from its first frame.
            EventWeeks.Enter(stage, "summer-map", days: 2);
            QuickStart.AtMenu(CorvaneApp.Create(stage, new PluginAnalytics(), new TournamentsServerLink()));
        });
        // Waits outside Measure, so the frames of the start are neither printed nor counted in the
        // total.
        game.WaitFor<MainScreenViewController>(seconds: 2);
        var tour = new ScreensBench(game);
        tour.VisitSettings();
        tour.VisitCabinet();
        tour.VisitTournament();
        tour.PlayRun();
        tour.PlayDailyDeal();
        tour.PlayMap();
        tour.VisitPostcards();
        tour.VisitTutorial();
        game.PrintTotal();
        // These 12 seconds, about 720 frames, come after the total and are not measured; they let
        // the game settle before the working set is read in whole megabytes.
        game.Run(12);
        output.WriteGoal($"memory 12 seconds later; its peak was {Process.GetCurrentProcess().PeakWorkingSet64 >> 20} MB", Environment.WorkingSet >> 20, MostMegabytes, "MB");
    }

    void VisitSettings()
    {
        Open<SettingsScreenVc>("settings", "settings");
        Open<SuitsModeScreenVc>("suits", "settings_suits");
        // The type argument names the window that must be on top after Escape, not the one that is
        // left.
        Back<SettingsScreenVc>();
        Open<AboutVc>("about", "settings_about");
        Open<NoticesVc>("licences", "about_licenses");
        Back<AboutVc>();
        Back<SettingsScreenVc>();
        Back<MainScreenViewController>();
    }

    void VisitCabinet()
    {
        var cabinet = Open<AwardsScreenVc>("cabinet", "cup");
        // The cabinet is already on top, so the wait ends at once, and what is timed is the click
        // and the second of frames after it.
        Open<AwardsScreenVc>("cabinet's trophies", () => game.Click(cabinet.Selector.Items.Children[1]));
        Back<MainScreenViewController>();
    }

    void PlayRun()
    {
        Open<GameScreenVc>("first deal", () => game.Click("game_newgame"), seconds: 4);
        var styles = Open<CustomizationScreenVc>("card faces", "Customize");
        Open<CustomizationScreenVc>("card backs", () => game.Click(styles.Segments.Items.Children[1]));
        Open<CustomizationScreenVc>("tables", () => game.Click(styles.Segments.Items.Children[2]));
        Back<GameScreenVc>();
        Open<SettingsScreenVc>("settings over a deal", "Settings");
        Back<GameScreenVc>();
        SkipTo(Endgame.NearlyWon);
        game.Measure("the win, and the next stage", () =>
        {
            // The controller of the won deal is remembered first. The deal screen alone can't tell
            // the new stage from the old one, so the frames run until another controller is in
            // place, and only then is the screen awaited.
            var won = Host.Do(Require<GameController>);
            Win();
            game.RunUntil(() => GetInstance<GameController>() != won);
            game.WaitFor<GameScreenVc>(seconds: 4);
        });
        Open<WinScreenVcBase>("no moves, and the run's results", () => game.Do(() => Require<DealFlow>().ForceLost()), seconds: 4);
        Open<MainScreenViewController>("main screen after a deal", () => game.Click("win_screen_main_menu"), seconds: 2);
    }

    void PlayDailyDeal()
    {
        var tutorial = Open<DailyChallengeTutorialWindow>("calendar's tutorial", "Tabs/DailyChallenge");
        LeafThrough(tutorial, tutorial.Pages.Pages.Count, () => tutorial.ActiveButton);
        Open<GameScreenVc>("daily deal", () => game.Click("Card/Play"), seconds: 3);
        Open<RestartPopupVc>("restart", "Restart");
        Back<GameScreenVc>();
        Open<NoMovesVc>("no moves", () => game.Do(() => Require<WindowsManager>().Open<NoMovesVc, string>("", isPopup: true)));
        // This popup was opened directly, not by a lost deal, so it is closed directly too,
        // outside the measurement. The deal below must be on top again for SkipTo.
        Host.Do(() => Require<WindowsManager>().CloseTopmost(withOpenPrevious: true));
        SkipTo(Endgame.NearlyWon);
        Open<WinScreenVcBase>("the win, and the day's results", Win, seconds: 3);
        var daily = Host.Do(Require<CorvaneDailyChallengesManager>).DailyChallengeController;
        // As the calendar does when the star that it awaits completes the month.
        Host.Do(() => daily.Resources.PrepareLargeQzrCupSprite(DailyChallengeTimeManager.Today.Month));
        Open<DailyChallengeCalendarWindow>("calendar with a flying star", () => game.Click("common_continue"), seconds: 3);
        Open<DailyChallengeCupWindow>("cup", () => game.Do(ShowCup), seconds: 3);
        Back<DailyChallengeCalendarWindow>();
        Open<MainScreenViewController>("main screen from the calendar", "Tabs/Main");

        // Opens the cup without a completed month, with today's date and a box around the middle
        // of the screen.
        void ShowCup() => daily.WindowsManager.Open<DailyChallengeCupWindow, DailyChallengeCupWindowSettings>(
            new(DailyChallengeTimeManager.Today, Box.At(new(0.5f), new(0.2f))), isPopup: true);
    }

    void PlayMap()
    {
        // Marks the first three levels as complete without playing them, so that the fourth can be
        // clicked further down.
        Host.Do(() => Event.Implementation.LevelsProgress.Levels.Take(3).ToList().ForEach(level => Event.SetLevelComplete(level.LevelId)));
        OpenEvent("map");
        // Each notch is one timed step, and a pause of 0.03 seconds adds two frames (30 / 16.7 =
        // 1.8, rounded up), so 30 notches make about 90 frames.
        game.Measure("scrolling the map by the wheel", () => game.Repeat(30, () => game.Wheel(Middle, 1), pause: 0.03));
        game.Measure("scrolling the map by dragging", () => game.Repeat(3, () => game.Drag(Middle, new(0, 400), steps: 20), pause: 0.3));
        Back<MainScreenViewController>();
        Open<LiveOpsMapScreenVc>("map again", $"Banner/{Event.Id}");
        Open<GameScreenVc>("event's deal", () => game.Click("Level 4"), seconds: 3);
        SkipTo(Endgame.NearlyWon);
        Open<WinScreenVcBase>("the win, and the level's results", Win, seconds: 3);
        var reward = Open<EventRewardPopUpVc>("reward", () => game.Click("common_continue"), seconds: 3);
        Open<LiveOpsMapScreenVc>("the way to the next stage", () => game.Click(reward.CloseButton.Object), seconds: 6);
        Back<MainScreenViewController>();
    }

    void VisitTournament()
    {
        // Set before the banner is clicked, since the next line waits for the calibration and
        // nothing else.
        Host.Do(() => Require<IDataProvider>().SetValue("TournamentsTutorialShown", true));
        Open<TournamentsCalibrationScreenController>("tournament's calibration", nameof(TournamentsBannerView));
        Back<MainScreenViewController>();
        var tournament = Host.Do(Require<TournamentsWrapper>).TournamentsController.CurrentTournament!;
        // The same banner is clicked twice. With this flag cleared and three results sent, the
        // second click is expected to lead to the leaderboards, once the tournament no longer
        // waits for its update.
        tournament.NeedShowCalibration = false;
        Host.Do(() => Array.ForEach([900, 950, 1815], Require<TournamentsAppStateSender>().LevelCompleted));
        game.RunUntil(() => !tournament.WaitingForUpdate);
        Open<TournamentsLeaderboardsScreenController>("leaderboards", nameof(TournamentsBannerView));
        Back<MainScreenViewController>();
    }

    void VisitPostcards()
    {
        var map = Event;
        var over = Open<EventFinishedPopUpVc>("event over", () =>
        {
            // One hour after the finish of the event, with its ticks taken as UTC. The few frames
            // that follow let the game notice it.
            Host.SetNow(new(map.FinishDate.AddHours(1).Ticks, TimeSpan.Zero));
            game.Run(0.1);
        });
        game.Click(over.ActiveButton.Object);
        // Both conditions matter: the old event may still be current for some frames, and a new
        // one may be there before it is initialised. The pattern also copes with null in between.
        game.RunUntil(() => Event is { IsInitialized: true } && Event != map);
        // Nothing is clicked, as this window comes by itself; the measurement covers the wait for
        // it and its animation.
        var medals = Open<TournamentsFinishedWithAwards>("tournament over", () => { }, seconds: 3);
        LeafThrough(medals, medals.Pages.Pages.Count, () => medals.ActiveButton);
        game.Run(3);
        OpenEvent("postcards");
        game.Measure("turning the postcards", () => game.Repeat(2, () => game.Wheel(Middle, -1), pause: 0.8));
        Back<MainScreenViewController>();
    }

    void VisitTutorial()
    {
        // The settings were measured in VisitSettings, so this way through them is left out of the
        // times.
        game.Click("settings");
        game.WaitFor<SettingsScreenVc>();
        Open<GameScreenVc>("tutorial", () => game.Click("settings_how_to_play"), seconds: 3);
    }

    void OpenEvent(string name)
    {
        // Expects the tutorial on top of the event, so this works only for an event whose tutorial
        // has not been completed.
        var tutorial = Open<LiveOpsEventTutorialPopUpVc>($"{name} and tutorial", $"Banner/{Event.Id}");
        LeafThrough(tutorial, tutorial.Pages.Pages.Count, () => tutorial.ActiveButton);
    }

    /// <summary>
    /// Clicks once per page, so the last click is the one that leaves the last page. The button is
    /// asked for before each click, because it may be another one on the next page.
    /// </summary>
    void LeafThrough(IWindowController tutorial, int pages, Func<Component> next) =>
        game.Measure("its pages", () => game.Repeat(pages, () => game.Click(next().Object), pause: 0.8));

    void SkipTo(string[] piles)
    {
        Host.Do(() => Endgame.SkipTo(Require<GamesManager>(), piles));
        // The second of frames comes before the wait, because a deal screen that is already on top
        // would satisfy the wait at once.
        game.Run(1);
        game.WaitFor<GameScreenVc>(seconds: 2);
    }

    /// <summary>Plays the last moves by the hints.</summary>
    void Win()
    {
        // Starts at 1, so it plays one move fewer than there are piles in the endgame: five piles
        // would take four moves. Hints are asked for anew after each move, and a position without
        // any fails here.
        for (var move = 1; move < Endgame.NearlyWon.Length; move++)
        {
            game.Do(() => Require<GameController>().CardsMover.ApplyMove(Require<IHintProvider>().GetHint().Hints[0].Move));
            game.Run(0.5);
        }
    }

    TWindow Open<TWindow>(string name, string button) where TWindow : class, IWindowController => Open<TWindow>(name, () => game.Click(button));

    /// <summary>
    /// Measure runs the action before it returns, so the window is set by then. If it doesn't come
    /// within 1800 frames, WaitFor fails. The seconds count from when the window takes input, so
    /// its animations are in the times as well.
    /// </summary>
    TWindow Open<TWindow>(string name, Action open, double seconds = 1) where TWindow : class, IWindowController
    {
        TWindow? window = null;
        game.Measure(name, () =>
        {
            open();
            window = game.WaitFor<TWindow>(seconds);
        });
        return window!;
    }

    void Back<TWindow>() where TWindow : class, IWindowController => Open<TWindow>("  and back", game.Escape);
}
