/*
 * Ends deals with the Win and Lose buttons of the Deal panel and checks the panel's texts, the
 * screen that follows and the results that are stored. The start action given to PlayedTools
 * chooses the kind of deal: a run, a daily deal, the tutorial or just the menu. A new deal
 * replaces the Game object, so tests wait for the change and then for the cards to lie still. The
 * remaining tests cover the choice of a random level, the card timing and the keys that the tools
 * react to.
 */
using Corvane.Game.Adapters;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.LiveOps;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public class DealPanelTests
{
    [Fact]
    public void The_open_panel_follows_a_run_through_a_won_stage_and_a_lost_one_to_the_menu()
    {
        using var tools = new PlayedTools();
        tools.Click("Tabs/Deal");
        Assert.Contains($"#{tools.Game.LevelNumber}", tools.Texts("Deal panel"));
        // The old game is kept to recognise the new one by reference. WaitForDeal alone could
        // return at once, because the won deal may still count as lying on the table.
        var first = tools.Game;

        // The second click falls into the ending of the same deal and must not win another stage:
        // the panel has to say stage 2 afterwards, not 3.
        tools.Click("Win", "Win");
        tools.Host.Until(() => tools.Game != first);
        tools.WaitForDeal();
        Assert.Contains($"#{tools.Game.LevelNumber}", tools.Texts("Deal panel"));
        Assert.Contains("stage = 2\nday = 0 week = 0 month = 0 allTime = 0\nnext = AllTime 0", tools.Texts("Deal panel"));

        tools.Write("Score/Field", "4321");
        // "12a" is no number, so the score typed before it has to stay.
        tools.Write("Score/Field", "12a");
        Assert.Equal(4321, tools.Host.Get<HighScoreProvider>().TotalScore);
        tools.Click("Lose");
        tools.Host.WaitFor<EndlessModeWinScreenVcNHS>();
        // The panel showed 0 for all time before, so 4321 here proves that losing the run stored
        // its total.
        Assert.Equal(4321, tools.Host.Get<HighScoreProvider>().GetHighScoreForPeriod(HighScorePeriod.AllTime));

        tools.Host.Do(() => tools.Host.Get<DealFlow>().GoToMenu());
        tools.Host.WaitFor<MainScreenViewController>();
        Assert.Contains("No deal on the table", tools.Texts("Deal panel"));
    }

    [Theory]
    [InlineData("Win", typeof(DailyWInScreenVc))]
    [InlineData("Lose", typeof(NoMovesVc))]
    public void A_daily_deal_is_named_by_its_day_and_ends_on_its_own_screens(string button, Type screen)
    {
        var day = new DateTime(2026, 3, 14);
        using var tools = new PlayedTools(games => games.StartDaily(day, "test"));
        // The deal is started directly and not from a calendar, so the test sets the selected day
        // itself before the deal ends.
        tools.Host.Do(() => tools.Host.Get<DailyGameProvider>().LastSelectedDate = day);
        tools.Click("Tabs/Deal");
        Assert.Contains("March 14", tools.Texts("Deal panel"));

        tools.Click(button);
        tools.Host.Until(() => screen.IsInstanceOfType(tools.Host.Get<WindowsManager>().GetTop()));
        var wonDays = tools.Host.Do(() => tools.Host.Get<CorvaneDailyChallengesManager>().DailyChallengeController.GetAllAvailableMonthsDates());
        // The values count the won days of each month. Their sum is 1 after a win and stays 0
        // after a loss.
        Assert.Equal(button == "Win" ? 1 : 0, wonDays.Values.Sum());
    }

    [Fact]
    public void Winning_an_event_level_completes_it()
    {
        using var tools = PlayedTools.AtMenu();
        var events = tools.Host.Get<LiveOpsController>();
        tools.Host.Until(() => events.CurrentEvent is { IsInitialized: true });
        var level = events.GetAllLevels()![0];
        tools.Host.Do(() => events.AppStateSender.RequestLevelStart(new(events.CurrentEvent!.LevelPackId, level.LevelId, level.LevelNum, level.Difficulty, 0, null)));
        // WaitForDeal reads the state of Game and would fail on null, so it may only be called
        // once the event has created its game.
        tools.Host.Until(() => tools.Game != null);
        tools.WaitForDeal();

        tools.Click("Tabs/Deal", "Win");
        tools.Host.WaitFor<LiveOpsWinScreenVc>();
        // The level was fetched before the deal began, so the win has to change this same object.
        Assert.Equal(LiveOpsLevelState.Complete, level.State);
    }

    [Fact]
    public void Winning_the_tutorial_leads_to_its_closing_popup()
    {
        using var tools = new PlayedTools(games => games.StartTutorial("test", fromSettings: true));
        var tutorial = tools.Host.Find<TutorialVc>()!;
        tools.Click("Tabs/Deal");
        Assert.Contains("Tutorial", tools.Texts("Deal panel"));
        // The second click on the tab folds the panel away before the popup is tapped.
        tools.Click("Win", "Tabs/Deal");
        tools.Host.Until(() => tutorial.CompletePopup.Sheet.IsActive);
        tools.Host.Advance(1);

        tools.Host.Tap(tutorial.CompletePopup.Sheet.GetBelow<Button>()!.Object);
        tools.Host.WaitFor<MainScreenViewController>();
    }

    [Theory]
    [InlineData("77", 77)]
    [InlineData("-5", 1)]
    [InlineData("20000", 8603)]
    [InlineData("12a", 1)]
    public void A_random_deal_takes_the_chosen_level(string typed, int level)
    {
        using var tools = PlayedTools.AtMenu();
        tools.Click("Tabs/Deal", "Always this level");
        // The number is kept between 1 and 8603: -5 becomes 1 and 20000 becomes 8603. "12a" is
        // refused and leaves the 1 that was there.
        tools.Write("Level/Field", typed);
        tools.Click("Start a random deal");
        tools.WaitForDeal();

        Assert.Equal(level, tools.Game.LevelNumber);
        // The panel has a "stage" line only for a run, so its absence shows that the random deal
        // does not belong to one.
        Assert.DoesNotContain(tools.Texts("Deal panel"), text => text.StartsWith("stage"));
    }

    [Fact]
    public void Card_timing_is_edited_within_its_bounds_and_cards_fly_though_the_bounds_cross()
    {
        using var tools = PlayedTools.AtMenu();
        var settings = tools.Host.Get<CardAnimationSettings>();
        // Both values are chosen for their limits. The speed of 999 is cut to 200 when the panel
        // opens, then + cannot raise it and − lowers it by 5 to 195. The shortest time rises from
        // 0.16 to 0.18 and so passes the longest one.
        settings.AutoMove = new() { AnimationSpeed = 999, MinAnimationDuration = 0.16f, MaxAnimationDuration = 0.16f };

        tools.Click("Tabs/Card motion");
        Assert.Equal(200, settings.AutoMove.AnimationSpeed);
        tools.Click("Speed/+", "Speed/−", "Shortest time/+");

        Assert.Equal(195, settings.AutoMove.AnimationSpeed);
        Assert.Contains("0.18", tools.Texts("Shortest time"));
        // Math.Clamp throws when the lower bound is above the upper one, so GetMoveTime has to get
        // by without that. Here the shortest time wins.
        Assert.Equal(0.18f, settings.GetMoveTime(MoveType.AutoMove, default, new(1, 0)));
    }

    [Theory]
    [InlineData(true, true, 0)]
    [InlineData(true, false, 3)]
    [InlineData(false, true, 3)]
    public void Q_held_while_Escape_leaves_the_table_takes_the_next_language_in_the_tools_only(bool inTools, bool holdsQ, int language)
    {
        // Disposing the host is enough in both cases, as PlayedTools.Dispose does nothing else.
        using var game = inTools ? new PlayedTools().Host : new SeenDeal().Host;
        var texts = game.Get<ILocalizationController>();
        // The test starts at index 3, from where the next language goes round to index 0. An
        // unchanged 3 means that the keys did nothing.
        game.Do(() => texts.SetLanguage(texts.GetLanguagesList()[3]));

        // Q goes down before Escape because it has to be held at the moment the table is left.
        if (holdsQ) game.Hold(Key.Q);
        game.Type(Key.Escape);
        game.WaitFor<MainScreenViewController>();

        Assert.Equal(texts.GetLanguagesList()[language], texts.GetActual());
    }

    [Fact]
    public void Letting_Z_go_replays_the_crown_on_a_phone_on_its_side()
    {
        using var tools = new PlayedTools(height: 590, options: ["--device", "phone", "--ab", "ab_landscape_new=ab_landscape_new_on"]);
        var flight = tools.Host.Find<SpiderLandscapeGameScreen>()!.Animations.HighscoreBeaten;

        // Holding Z for a while must not start the flight. It starts when the key is let go, and
        // the Advance after that gives the game a frame to notice.
        tools.Host.Hold(Key.Z);
        tools.Host.Advance(0.1);
        Assert.False(flight.IsPlaying);
        tools.Host.LetGo(Key.Z);
        tools.Host.Advance();
        Assert.True(flight.IsPlaying);
    }
}
