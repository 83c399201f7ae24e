using Corvane.Awards;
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

/// <summary>February 2027 of one player, from an empty folder to a full cabinet. Only the middle of each deal is skipped; all else is done with the mouse.</summary>
public sealed class OnePlayersMonthTests : IDisposable
{
    /// <summary>A Monday on which a map event begins; the next week has postcards.</summary>
    static readonly DateTimeOffset FirstEvening = new(2027, 2, 1, 19, 0, 0, TimeSpan.FromHours(1));

    readonly InstalledGame game = new(FirstEvening);

    HeadlessHost Host => game.Host;

    CorvaneGame Deal => game.Get<GamesManager>().Game!;

    public void Dispose() => game.Dispose();

    [Fact]
    public void All_that_a_month_brings_ends_up_in_the_cabinet()
    {
        game.Start();
        PlayTutorial();
        var record = PlayRun();
        for (var day = 1; day <= 28; day++)
        {
            PlayDailyDeal(day);
            if (day <= 3) PlayEventStage<LiveOpsMapScreenVc>(day);
            if (day is >= 8 and <= 10) PlayEventStage<PostcardScreenVc>(day - 7);
            if (day == 14) AssertCabinet("14 of 28");
            ComeBackTomorrow(day);
            // The third and the fourth event pass by unplayed.
            if (day is 21 or 28) ConfirmEventEnd("nothing");
        }

        AssertCabinet(progress: null);
        Assert.Contains(TextsOf(Host.WaitFor<MainScreenViewController>()), text => text.Contains(record));
        Assert.Equal(1 + 28 + 2 * 12, game.Get<WinCountProvider>().Count);
        Assert.Empty(game.Complaints);
    }

    static List<string> TextsOf(Component shown) => shown.Object.GetAllBelow<Caption>().ConvertAll(caption => caption.Text);

    void PlayTutorial()
    {
        WaitForCards();
        Host.Tap("Welcome/Frame/Room/Sheet/Buttons/common_continue");
        var panel = Host.Find<TutorialVc>()!;
        Host.Until(() => !panel.StartPopup.IsActive);
        PlayToTheEnd();
        Host.Until(() => panel.CompletePopup.IsActive && panel.CompletePopup.Sheet.Scale.X == 1);
        Host.Tap("Complete/Frame/Room/Sheet/common_continue");
    }

    /// <summary>Wins a stage, goes on after a restart, and loses the second; returns the score as the results show it.</summary>
    string PlayRun()
    {
        Click<MainScreenViewController>("game_newgame");
        Finish(Endgame.NearlyWon);
        Host.Until(() => Deal.State != GameState.Finished);
        WaitForCards();
        Host.FollowAdvice();
        var left = (string.Join(',', Deal.Cards), game.Get<HighScoreProvider>().TotalScore, 2);

        game.Start(TimeSpan.FromMinutes(10));
        Host.Tap(Host.WaitFor<MainScreenViewController>().View.Continue.Object);
        WaitForCards();
        var run = game.Get<HighScoreProvider>();
        Assert.Equal(left, (string.Join(',', Deal.Cards), run.TotalScore, run.CurrentStage));
        Finish(Endgame.NearlyStuck);
        var score = FormattableString.Invariant($"{run.TotalScore:N0}");
        Assert.Contains(score, TextsOf(Host.WaitFor<EndlessModeWinScreenVcBase>()));
        Click<EndlessModeWinScreenVcBase>("win_screen_main_menu");
        return score;
    }

    void PlayDailyDeal(int day)
    {
        Assert.Contains($"{day} February", TextsOf(Host.WaitFor<MainScreenViewController>()));
        Host.Tap("DailyBanner");
        Finish(Endgame.NearlyWon);
        Click<DailyWInScreenVc>("common_continue");
        if (day == 1) ReadPages<DailyChallengeTutorialWindow>(window => window.ActiveButton);
        if (day == 28) Click<DailyChallengeCupWindow>("common_continue");
        Assert.Contains($"{day} of 28 days", TextsOf(Host.WaitFor<DailyChallengeCalendarWindow>()));
        Host.Type(Key.Escape);
        Assert.Contains("Solved", TextsOf(Host.WaitFor<MainScreenViewController>()));
    }

    /// <summary>Wins the four levels of a stage, counted from 1, and claims its reward.</summary>
    void PlayEventStage<TScreen>(int stage) where TScreen : LiveOpsEventScreenBase
    {
        Host.Tap(Host.Find<LiveOpsBannerView>()!.Object);
        if (stage == 1) ReadPages<LiveOpsEventTutorialPopUpVc>(window => window.ActiveButton);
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
        if (stage == 3) ConfirmEventEnd("all");
        Host.WaitFor<MainScreenViewController>();
    }

    void ConfirmEventEnd(string won)
    {
        var popup = Host.WaitFor<EventFinishedPopUpVc>();
        Assert.StartsWith(won, popup.ScreenId);
        Host.Tap(popup.ActiveButton.Object);
        Host.Until(() => !popup.IsShown && !popup.IsHiding);
    }

    /// <summary>The night passes with the program closed, killed, minimised or left open, in turn.</summary>
    void ComeBackTomorrow(int day)
    {
        Host.Advance(1);
        var night = FirstEvening.AddDays(day) - Host.Now;
        switch (day % 4)
        {
            case 1:
                game.Start(night);
                break;
            case 2:
                game.Kill(night);
                break;
            case 3:
                Host.Minimise();
                Host.Advance();
                Host.Sleep(night);
                Host.Restore();
                break;
            default:
                Host.Sleep(night);
                break;
        }
        Host.Advance(2);
    }

    /// <param name="progress">What stands under February's cup; null when it is won.</param>
    void AssertCabinet(string? progress)
    {
        Click<MainScreenViewController>("cup");
        var cabinet = Host.WaitFor<AwardsScreenVc>();
        Host.Advance(0.5);
        var cup = Assert.Single(Host.Stage.Scenes.FindAll<AwardCell>(), cell => cell.Title.Text == "February");
        Assert.Equal((progress, progress != null), (cup.Bar.IsActive ? cup.Note.Text : null, cup.Picture.Icon.Grey));

        Host.Tap(cabinet.Selector.Items.Children[1]);
        Host.Advance(1);
        var trophies = Host.Find<AwardsTabEvents>()!.Object.GetAllBelow<AwardCell>();
        Assert.Equivalent(((int[])[1, 2, 3, 8, 9, 10]).Select(day => $"{day}/2/2027"), trophies.Select(trophy => trophy.Note.Text), strict: true);
        Assert.Equal(6, trophies.Select(trophy => trophy.Picture.Icon.Picture).OfType<Picture>().Distinct().Count());
        Host.Tap("Done");
        Host.Until(() => Host.Find<AwardsScreenVc>() == null);
    }

    void ReadPages<TWindow>(Func<TWindow, Button> next) where TWindow : class, IWindowController
    {
        var window = Host.WaitFor<TWindow>();
        for (var page = 0; page < 5 && window.IsSubscribed; page++)
        {
            Host.Tap(next(window).Object);
            Host.Advance(0.4);
        }
    }

    void Click<TWindow>(string path) where TWindow : class, IWindowController
    {
        Host.WaitFor<TWindow>();
        Host.Tap(path);
    }

    /// <summary>Waits for the deal that was asked for, and plays its last moves.</summary>
    void Finish(string[] endgame)
    {
        WaitForCards();
        Host.Do(() => Endgame.SkipTo(game.Get<GamesManager>(), endgame));
        WaitForCards();
        PlayToTheEnd();
    }

    void PlayToTheEnd()
    {
        var deal = Deal;
        for (var moves = 0; deal.State != GameState.Finished; moves++)
        {
            Assert.True(moves < 200 && Host.FollowAdvice(), "The advice leads nowhere.");
            Host.Until(() => !game.Get<GameController>().AreCardsMoving);
            Host.Advance(0.3);
        }
    }

    void WaitForCards()
    {
        Host.Until(() => game.Find<CoreGameController>() is { } shown && shown.Game == Deal && !game.Get<GameController>().AreCardsMoving);
        Host.WaitFor<GameScreen>();
    }
}
