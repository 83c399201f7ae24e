/*
 * Drives a headless game through its windows as a player would, for tests that need a tutorial, a
 * run, daily deals or event stages played. The public methods each wait for the window they need,
 * tap, and assert what it shows. Deals go through Finish, which skips to a prepared endgame and
 * follows the game's advice until the deal is over. The methods rely on the screen that the one
 * before has left: most begin and end at the main screen.
 */
using Corvane.DailyChallenges;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.LiveOps;
using Corvane.Stages;
using Corvane.Ui;
using Corvane.Workshop.Play;

namespace Corvane.Tests;

/// <summary>Plays an installed game with the mouse, in February 2027. Only the middle of each deal is skipped.</summary>
sealed class MousePlayer(InstalledGame game)
{
    /// <summary>The Monday that begins a February of four weeks, and a map event. The weeks before and after it have postcards.</summary>
    public static readonly DateTimeOffset FirstEvening = (
        from year in Enumerable.Range(2027, 1000)
        let first = new DateTimeOffset(year, 2, 1, 19, 0, 0, TimeSpan.FromHours(1))
        where first.DayOfWeek == DayOfWeek.Monday && !DateTime.IsLeapYear(year)
        where HasPostcards(first.AddDays(-7)) && !HasPostcards(first) && HasPostcards(first.AddDays(7))
        select first).First();

    HeadlessHost Host => game.Host;

    /// <summary>
    /// Looked up anew at each use, since a new stage or a restart brings another deal; keep it in a
    /// variable to stay with one.
    /// </summary>
    CorvaneGame Deal => game.Get<GamesManager>().Game!;

    public static List<string> TextsOf(Component shown) => shown.Object.GetAllBelow<Caption>().ConvertAll(caption => caption.Text);

    public void PlayTutorial()
    {
        WaitForCards();
        Host.Tap("Welcome/Frame/Room/Sheet/Buttons/common_continue");
        var panel = Host.Find<TutorialVc>()!;
        // The start popup must be gone before the first move, as it would still cover the cards.
        Host.Until(() => !panel.StartPopup.IsActive);
        PlayToTheEnd();
        // The sheet has grown to its full size when its scale is 1; only then is its button
        // tapped.
        Host.Until(() => panel.CompletePopup.IsActive && panel.CompletePopup.Sheet.Scale.X == 1);
        Host.Tap("Complete/Frame/Room/Sheet/common_continue");
    }

    /// <summary>Wins a stage, goes on after a restart, and loses the second; returns the score as the results show it.</summary>
    public string PlayRun()
    {
        Click<MainScreenViewController>("game_newgame");
        Finish(Endgame.NearlyWon);
        // Deal turns into the next stage's deal here, so the wait ends once the finished one has
        // been replaced.
        Host.Until(() => Deal.State != GameState.Finished);
        WaitForCards();
        // One move is made in the new stage, so that the restart has to bring back a changed table
        // and not just a fresh deal.
        Host.FollowAdvice();
        var left = (string.Join(',', Deal.Cards), game.Get<HighScoreProvider>().TotalScore, 2);

        game.Start(TimeSpan.FromMinutes(10));
        Host.Tap(Host.WaitFor<MainScreenViewController>().View.Continue.Object);
        WaitForCards();
        var run = game.Get<HighScoreProvider>();
        Assert.Equal(left, (string.Join(',', Deal.Cards), run.TotalScore, run.CurrentStage));
        Finish(Endgame.NearlyStuck);
        // Grouped with commas whatever the machine's culture: 12345 becomes "12,345".
        var score = FormattableString.Invariant($"{run.TotalScore:N0}");
        Assert.Contains(score, TextsOf(Host.WaitFor<EndlessModeWinScreenVcBase>()));
        Click<EndlessModeWinScreenVcBase>("win_screen_main_menu");
        return score;
    }

    public void PlayDailyDeal(int day)
    {
        Assert.Contains($"{day} February", TextsOf(Host.WaitFor<MainScreenViewController>()));
        Host.Tap("DailyBanner");
        Finish(Endgame.NearlyWon);
        Click<DailyWInScreenVc>("common_continue");
        // The extra windows stand between the win screen and the calendar: the tutorial after the
        // first day, and the cup after the last.
        if (day == 1) ReadPages<DailyChallengeTutorialWindow>(window => window.ActiveButton);
        if (day == 28) Click<DailyChallengeCupWindow>("common_continue");
        Assert.Contains($"{day} of 28 days", TextsOf(Host.WaitFor<DailyChallengeCalendarWindow>()));
        Host.Type(Key.Escape);
        Assert.Contains("Solved", TextsOf(Host.WaitFor<MainScreenViewController>()));
    }

    /// <summary>Wins the four levels of a stage, counted from 1, and claims its reward.</summary>
    public void PlayEventStage<TScreen>(int stage) where TScreen : LiveOpsEventScreenBase
    {
        OpenEvent();
        if (stage == 1) ReadPages<LiveOpsEventTutorialPopUpVc>(window => window.ActiveButton);
        // Stage 2 runs from 4 * 2 - 3 = 5 to 4 * 2 = 8. Levels are numbered from 1, but the map's
        // list starts at 0, hence the level - 1 below.
        for (var level = 4 * stage - 3; level <= 4 * stage; level++)
        {
            var screen = Host.WaitFor<TScreen>();
            Assert.Equal(level, screen.CurrentLevel!.LevelNum);
            Host.Tap(screen is LiveOpsMapScreenVc map ? map.MapController.Levels[level - 1].Object : Host.Find<PostcardScreenVc>()!.Buttons.Play.Object);
            Finish(Endgame.NearlyWon);
            Click<LiveOpsWinScreenVc>("common_continue");
        }
        Host.Tap(Host.WaitFor<EventRewardPopUpVc>().CloseButton.Object);
        Host.WaitFor<TScreen>();
        Host.Type(Key.Escape);
        // The third stage is the last, so leaving the screen brings up the window that ends the
        // event.
        if (stage == 3) ConfirmEventEnd("all");
        Host.WaitFor<MainScreenViewController>();
    }

    public void OpenEvent()
    {
        Host.WaitFor<MainScreenViewController>();
        Host.Until(() => Host.Find<LiveOpsBannerView>() != null);
        Host.Advance(1);
        Host.Tap(Host.Find<LiveOpsBannerView>()!.Object);
    }

    public void ConfirmEventEnd(string won)
    {
        var popup = Host.WaitFor<EventFinishedPopUpVc>();
        Assert.StartsWith(won, popup.ScreenId);
        Host.Tap(popup.ActiveButton.Object);
        // Waits until the popup has also finished hiding, so that it can't catch the next tap.
        Host.Until(() => !popup.IsShown && !popup.IsHiding);
    }

    public void ReadPages<TWindow>(Func<TWindow, Button> next) where TWindow : class, IWindowController
    {
        var window = Host.WaitFor<TWindow>();
        // Stops when the window lets go of its events, and after five taps at most. The button is
        // asked for again on each page, as it may be another one.
        for (var page = 0; page < 5 && window.IsSubscribed; page++)
        {
            Host.Tap(next(window).Object);
            Host.Advance(0.4);
        }
    }

    public void Click<TWindow>(string path) where TWindow : class, IWindowController
    {
        // The window is only waited for; the path is then looked up by the host and not within
        // that window.
        Host.WaitFor<TWindow>();
        Host.Tap(path);
    }

    /// <summary>Waits for the deal that was asked for, and plays its last moves.</summary>
    public void Finish(string[] endgame)
    {
        WaitForCards();
        Host.Do(() => Endgame.SkipTo(game.Get<GamesManager>(), endgame));
        // The skip changes the table, so the cards must come to rest again before the first move.
        WaitForCards();
        PlayToTheEnd();
    }

    void PlayToTheEnd()
    {
        // Held in a variable because a win may start the next stage; reading Deal in the loop
        // could go on into that new deal.
        var deal = Deal;
        for (var moves = 0; deal.State != GameState.Finished; moves++)
        {
            // Fails when there is no advice to follow or after 200 moves, so that a deal that goes
            // round in circles doesn't hang the test.
            Assert.True(moves < 200 && Host.FollowAdvice(), "The advice leads nowhere.");
            Host.Until(() => !game.Get<GameController>().AreCardsMoving);
            Host.Advance(0.3);
        }
    }

    public void WaitForCards()
    {
        // The table shown must belong to the current deal, or the resting cards of the one before
        // would end the wait too early.
        Host.Until(() => game.Find<CoreGameController>() is { } shown && shown.Game == Deal && !game.Get<GameController>().AreCardsMoving);
        Host.WaitFor<GameScreen>();
    }

    static bool HasPostcards(DateTimeOffset time) => EventWeeks.LookAt(time).HasPostcards;
}
