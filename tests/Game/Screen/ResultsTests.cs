/*
 * Plays deals to their end and checks the results that follow: their texts, reports, layout and
 * the ways out of them. Tests reach a result through Win, which plays the last move of a prepared
 * deal, or through LoseRun and EndRun, which set records and a total and then force the loss. The
 * game starts on the first use of Game or Host, so a test that needs other start options has to
 * fill played before that. The piles in tableaux are read when Continue is called and must
 * likewise be changed earlier. RunningTournament stands in for a tournament and records the calls
 * made to it.
 */
using System.Numerics;
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;
using Corvane.Workshop.Play;

namespace Corvane.Tests;

/// <summary>
/// Dispose ends the game that a test started, and does nothing if none was, because it looks at the
/// field and not at the property that would launch one.
/// </summary>
public sealed class ResultsTests : IDisposable
{
    /// <summary>
    /// Stays null until Game is first read or a test assigns its own launch.
    /// </summary>
    WholeGame? played;

    /// <summary>A deal that one move wins.</summary>
    string[] tableaux = ["KS QS JS TS 9S 8S 7S", "6S 5S 4S 3S 2S AS"];

    /// <summary>
    /// Launches with default options on first use and returns the same game from then on.
    /// </summary>
    WholeGame Game => played ??= Launch(new());

    HeadlessHost Host => Game.Host;

    public void Dispose() => played?.Dispose();

    /// <summary>
    /// A record has to be exceeded here, not just equalled: 500 against 500 gives Game over. With
    /// 650 the day gains 150 and the week 50, while 700 and 800 stand, and the title names the
    /// longest period that was beaten.
    /// </summary>
    [Theory]
    [InlineData(500, 600, 700, 800, 650, "Your best this week", "new_highscore", "+150 650|+50 650|700|800")]
    [InlineData(500, 600, 700, 800, 500, "Game over", "no_highscore", "500|600|700|800")]
    [InlineData(0, 600, 700, 800, 1, "Your best today", "new_highscore", "+1 1|600|700|800")]
    [InlineData(0, 0, 0, 0, 0, "Game over", "no_highscore", "0|0|0|0")]
    [InlineData(500, 600, 700, 800, 1800, "Your best score ever", "new_highscore", "+1,300 1,800|+1,200 1,800|+1,100 1,800|+1,000 1,800")]
    public void A_run_is_measured_against_the_records_as_they_stood_before_it(
        int day, int week, int month, int ever, int total, string title, string type, string rows)
    {
        var screen = EndRun<EndlessModeWinScreenVcNHS>(total, day, week, month, ever);

        Assert.Equal((title, type), (screen.Layout.Head.Title.Text, screen.ScreenId));
        Assert.Equal(rows, string.Join('|', screen.Layout.Details.Object.GetAllBelow<Row>().Select(GetNumbers)));
        Assert.Equal(type == "new_highscore", screen.Layout.Background.HasRays);
        var shown = Assert.Single(Game.Events, sent => sent.Name == "g_win_screen_shown").Values;
        Assert.Equal(($"{total}", type), (shown["score"], shown["type"]));

        // The first caption of a row is its name and is skipped. What remains is the gain and the
        // new score for a beaten record, or the old record alone.
        static string GetNumbers(Row row) => string.Join(' ', row.Object.GetAllBelow<Caption>().Skip(1).Select(caption => caption.Text));
    }

    /// <summary>
    /// Here equality is enough: 800 against 800 is a new record and 799 is not, unlike the
    /// comparison by periods.
    /// </summary>
    [Theory]
    [InlineData(800, "New record", "new_highscore_screen")]
    [InlineData(799, "Score", "no_highscore_screen")]
    public void Without_records_by_period_it_is_enough_to_equal_the_best_and_a_new_run_starts_from_nothing(int total, string title, string placement)
    {
        // Has to be set before the run ends, because it decides which of the two results screens
        // comes.
        Host.Do(() => Game.Get<HighScoreProvider>().NhsEnabled = false);
        var screen = EndRun<EndlessModeWinScreenVc>(total, 800, 800, 800, 800);
        Assert.Equal(title, screen.Layout.Head.Title.Text);

        Host.Advance(1.2);
        Host.Tap("Foot/Buttons/game_newgame");
        // The placement tells whether the run had set a record, and the total of 0 proves that the
        // ended run's points are not carried into the new one.
        Assert.Equal((placement, 0), (Game.Deal.GameStartPlacement, Game.Get<HighScoreProvider>().TotalScore));
    }

    /// <summary>
    /// Each mode leads to its own place: the daily deal to the calendar, a live event to its
    /// results. The daily screen is also the one without a picture of the board.
    /// </summary>
    [Theory]
    [InlineData(GameMode.Random, "win_screen", "win_screen_main_menu", "main_screen", ScreenType.Tournaments)]
    [InlineData(GameMode.DailyChallenge, "daily_win_screen", "common_continue", "continue", ScreenType.Daily)]
    [InlineData(GameMode.LiveOps, "live_ops_win_screen", "common_continue", "continue", ScreenType.LiveOpsWin)]
    public void A_won_deal_is_reported_and_opens_the_results_of_its_mode_which_lead_to_its_place_in_the_menu(
        GameMode mode, string screenId, string button, string action, ScreenType next)
    {
        var won = new List<CorvaneGame>();
        Game.Get<DealReports>().Won += won.Add;
        var screen = Win(mode);
        Assert.Equal((screenId, mode != GameMode.DailyChallenge), (screen.ScreenId, screen.Layout.Board?.Picture != null));
        Assert.Equal([Game.Deal], won);

        // Escape must not leave these results; a single action is reported below, and it belongs
        // to the button.
        Host.Type(Key.Escape);
        // Gives the target a known value beforehand. For a random deal the expected value is this
        // same one, so leaving it untouched is enough, while the other modes have to replace it.
        Host.Do(() => CorvaneSceneManager.DefaultScreenType = ScreenType.Tournaments);
        Host.Tap(button);
        Assert.Equal(next, Host.Do(() => CorvaneSceneManager.DefaultScreenType));
        Assert.Equal(action, Assert.Single(Game.Events, sent => sent.Name == "g_win_screen_action").Values["action"]);
        Assert.Equal("win_screen", Game.Get<CurrentUIPlacementProvider>().CurrentUIPlacement);
        Host.Until(() => Host.Stage.Scenes.Active.Name == CorvaneSceneManager.MenuScene);
    }

    /// <summary>
    /// Set before the winning move, so that the time is part of the win. 412 seconds are 6 minutes
    /// and 52 seconds, and with no earlier win the best time must show the same and not an empty
    /// value.
    /// </summary>
    [Theory]
    [InlineData(GameMode.Random)]
    [InlineData(GameMode.DailyChallenge)]
    public void The_time_of_a_first_win_is_already_the_best_time(GameMode mode)
    {
        Continue(mode).Stats.TimeInSeconds = 412;
        Host.Do(() => Host.Get<GameController>().CardsMover.ApplyMove(Game.NextMove));
        var rows = Host.WaitFor<WinScreenVc>().Layout.Details.Object.GetAllBelow<Caption>();

        Assert.Equal(["Time", "06:52", "Best time", "06:52"], rows.TakeLast(4).Select(caption => caption.Text));
    }

    /// <summary>
    /// Cancelling the sheet has to bring back working results, so the same button is tapped again
    /// afterwards.
    /// </summary>
    [Fact]
    public void After_a_random_deal_a_new_game_is_chosen_on_a_sheet_which_can_be_cancelled()
    {
        Win(GameMode.Random);
        Host.Tap("Foot/Buttons/game_newgame");
        Host.WaitFor<ActionSheetWinScreenVc>();
        Host.Type(Key.Escape);
        Host.WaitFor<WinScreenVc>();

        Host.Tap("Foot/Buttons/game_newgame");
        Host.WaitFor<ActionSheetWinScreenVc>();
        Host.Tap("no_moves_popup_restart");
        Assert.Equal("winscreen_restart", Game.Deal.GameStartPlacement);
    }

    /// <summary>
    /// The date is chosen before the deal is started, since the results name the day that was
    /// played.
    /// </summary>
    [Fact]
    public void The_daily_results_name_the_day_that_was_played_and_hand_their_star_to_the_calendar()
    {
        Host.Do(() => Game.Get<DailyGameProvider>().LastSelectedDate = new(2020, 3, 5));
        var screen = Win(GameMode.DailyChallenge);
        Assert.Equal("Challenge for 5 March", screen.Layout.Head.Description.Text);

        // Read before the tap, while the results still exist. It is a fraction of the view, as the
        // corners are, so the bounds of 0.1 and 0.5 would reveal corners handed over in another
        // unit.
        var star = Host.Do(() => Host.Get<GameController>().Camera.Camera.ToFraction(screen.Layout.Frame.WorldPosition));
        Host.Tap("common_continue");
        var corners = Game.Get<ResultsFeatures>().StarCorners!.Value;
        Assert.True(corners.Contains(star) && corners.Width is > 0.1f and < 0.5f);
    }

    /// <summary>
    /// The aspect is height divided by width: 0.6 for a run in three different windows, so the
    /// picture depends on the cards and not on the window's shape.
    /// </summary>
    [Theory]
    [InlineData(1280, 800, GameMode.HighScore, 0.6f)]
    [InlineData(500, 900, GameMode.HighScore, 0.6f)]
    [InlineData(1900, 500, GameMode.HighScore, 0.6f)]
    [InlineData(1280, 800, GameMode.Random, 1.4f)]
    public void The_board_picture_follows_the_cards_in_any_window_and_the_buttons_answer_soon(int width, int height, GameMode mode, float aspect)
    {
        Host.Resize(width, height);
        if (mode == GameMode.HighScore) LoseRun(100);
        else Win(mode);
        // LoseRun returns without waiting for the results, so the wait is made here for both ways
        // of ending.
        Host.Until(() => Host.Find<WinScreenVcBase>() != null);
        Host.Advance(1.2);

        var board = Host.Find<WinScreenVcBase>()!.Layout.Board!;
        Assert.Equal(aspect, board.Picture!.Size.Y / board.Picture.Size.X, 0.01f);
        // The object on the screen must have the picture's own proportions, or the board would
        // look stretched.
        Assert.Equal(aspect, board.Object.Height / board.Object.Width, 0.01f);
        Assert.False(Host.Get<GameController>().Field.Active);
        Host.Tap("win_screen_main_menu");
        Host.Until(() => Host.Stage.Scenes.Active.Name == CorvaneSceneManager.MenuScene, 1);
    }

    /// <summary>
    /// French names in a small window force the text to shrink. Distinct leaves one size when the
    /// rows agree, so a row that was fitted by itself would make Single fail.
    /// </summary>
    [Fact]
    public void The_names_of_all_records_have_the_size_that_fits_the_longest()
    {
        Host.Resize(640, 480);
        Host.Do(() => LocalizationController.Instance!.SetLanguage("fr"));
        var screen = EndRun<EndlessModeWinScreenVcNHS>(9215, 6110, 7735, 8930, 12640);
        // The query is not run here but each time it is read, so the check after the second resize
        // measures the captions again.
        var sizes = screen.Layout.Details.Object.GetAllBelow<Row>().Select(row => row.Object.GetBelow<Caption>()!.ShownSize).Distinct();
        Assert.InRange(Assert.Single(sizes), 12, 15);

        Host.Resize(1280, 800);
        Host.Advance(0.1);
        // With room enough the size grows back to 16, so the shrinking is not permanent.
        Assert.Equal(16, Assert.Single(sizes));
    }

    /// <summary>
    /// Covers wide, nearly square and narrow windows, because the results must fit without
    /// scrolling in each of them.
    /// </summary>
    [Theory]
    [InlineData(1280, 800)]
    [InlineData(1280, 560)]
    [InlineData(720, 840)]
    [InlineData(768, 790)]
    [InlineData(683, 700)]
    [InlineData(455, 700)]
    public void Results_fit_also_half_a_screen_stay_in_place_when_they_are_dragged_and_count_as_seen(int width, int height)
    {
        Host.Resize(width, height);
        // A long pile makes the board's picture high.
        tableaux = ["KS QS JS TS 9S 8S 7S 6S 5S 4S 3S 2S AS KS QS JS TS 9S 8S 7S 6S 5S 4S 3S", "2S AS"];
        var results = EndRun<EndlessModeWinScreenVcNHS>(100).Layout.Scrolling;
        Host.Advance(1.2);
        var moves = 0;
        // Counts movements of the content. It must stay at 0 after a drag of 100 pixels, which
        // shows that there is nothing to scroll.
        results.Scroll.Scrolled += () => moves++;
        Assert.False(results.IsTargetRectShown);

        var middle = Host.PlaceOf(results.Object);
        Host.Drag(middle, middle + new Vector2(0, 100));
        // The drag moves nothing and still marks the target as seen, which it was not before.
        Assert.Equal((0, true), (moves, results.IsTargetRectShown));
    }

    /// <summary>
    /// The input is locked while the results open. Closing them after 0.1 cuts that short, and the
    /// lock has to be released by the removal, as the opening can no longer do it.
    /// </summary>
    [Fact]
    public void Results_that_are_destroyed_while_they_open_give_the_input_back()
    {
        LoseRun(100);
        Host.Until(() => Host.Find<WinScreenVcBase>() != null);
        Host.Advance(0.1);
        Assert.True(Game.Get<InputLocker>().IsLocked);

        Host.Do(() => Host.Get<WindowsManager>().CloseTopmost(withOpenPrevious: false));
        Host.Advance(0.1);
        Assert.False(Game.Get<InputLocker>().IsLocked);
    }

    /// <summary>
    /// Two quick turns replace the results twice, yet one layout may remain and one report may have
    /// been sent.
    /// </summary>
    [Fact]
    public void A_turned_phone_gets_the_other_results_at_once_and_they_are_reported_once()
    {
        // Assigned before anything reads Game, which would otherwise launch without the phone
        // options.
        played = Launch(StartOptions.Parse(["--device", "phone", "--ab", "ab_landscape_new=ab_landscape_new_on"]));
        Host.Resize(390, 844);
        EndRun<EndlessModeWinScreenVcNHS>(100);

        Host.Resize(844, 390);
        Host.WaitFor<SpiderLandscapeWinScreen>(0.5);
        Host.Resize(390, 844);
        var plain = Host.WaitFor<EndlessModeWinScreenVc>(0.5);
        Host.Advance(0.1);

        Assert.Single(Game.Events, sent => sent.Name == "g_win_screen_shown");
        Assert.Single(Host.Stage.Scenes.FindAll<ResultsLayout>());
        Assert.Null(plain.Layout.Buttons.Object.Find("Buttons/win_screen_main_menu"));
        Host.Tap("Foot/Buttons/game_newgame");
        Assert.True(Game.Deal.IsNewGame);
    }

    /// <summary>
    /// The tournament is put in place before the run ends. The popup comes last in the recorded
    /// calls, after the widget has been shown and subscribed.
    /// </summary>
    [Fact]
    public void A_running_tournament_has_its_widget_on_the_results_and_its_popup_after_them()
    {
        var tournament = new RunningTournament();
        Game.Get<ResultsFeatures>().Tournament = tournament;
        EndRun<EndlessModeWinScreenVcNHS>(100);
        Assert.Equal(["init", "show", "subscribe", "popup"], tournament.Calls);

        Host.Tap("Widgets/common_next");
        Assert.Equal(ScreenType.Tournaments, Host.Do(() => CorvaneSceneManager.DefaultScreenType));
        Assert.Equal("see_all", Game.Events.Last(sent => sent.Name == "g_win_screen_action").Values["action"]);
    }

    /// <summary>
    /// The stage is won, and leaving is asked for twice while its celebration runs.
    /// </summary>
    [Fact]
    public void Leaving_while_a_stage_is_celebrated_goes_to_the_menu_and_deals_no_next_stage()
    {
        var stage = Continue(GameMode.HighScore);
        var flow = Game.Get<DealFlow>();
        Host.Do(flow.ForceWin);
        // The three calls share one Do, so skipping the celebration happens after leaving was
        // requested but before the scene can change. The first request decides: the target is
        // Main, not Daily.
        Host.Do(() =>
        {
            flow.GoToMenu(uiPlacement: "game_screen");
            flow.GoToMenu(ScreenType.Daily, "elsewhere");
            Host.Get<GameController>().WinAnimation.Skip();
        });
        Assert.Equal(ScreenType.Main, Host.Do(() => CorvaneSceneManager.DefaultScreenType));
        Host.Advance(3);

        // The deal is still the same object, so no next stage was dealt, although the win counted
        // and the stage rose to 2.
        Assert.Equal((CorvaneSceneManager.MenuScene, stage), (Host.Stage.Scenes.Active.Name, Game.Deal));
        Assert.Equal(2, Game.Get<HighScoreProvider>().CurrentStage);
    }

    /// <summary>
    /// Here the deal is watched through its state and not through the results screen, so the report
    /// of the finished stage is checked independently of any window.
    /// </summary>
    [Fact]
    public void A_run_that_goes_home_is_reported_as_a_finished_stage()
    {
        Continue(GameMode.Random);
        Host.Do(() => Host.Get<GameController>().CardsMover.ApplyMove(Game.NextMove));
        Host.Until(() => Game.Deal.State == GameState.Finished);
        Assert.Equal(1, Assert.Single(Game.Events, sent => sent.Name == "g_stage_finish").Values["content_id"]);
    }

    /// <summary>
    /// Waits for the menu scene, so that a test finds a game that is ready to start a deal.
    /// </summary>
    static WholeGame Launch(StartOptions options)
    {
        var game = new WholeGame(options: options, gameScene: TableScene.Build);
        game.Host.Do(() => QuickStart.AtMenu(game.Root));
        game.Host.Until(() => game.Host.Stage.Scenes.Active.Name == CorvaneSceneManager.MenuScene);
        return game;
    }

    /// <summary>
    /// The pattern also fails on null, so the wait goes on until the table exists, its cards lie
    /// still and nothing covers the view.
    /// </summary>
    CorvaneGame Continue(GameMode mode)
    {
        var deal = Game.Continue(mode, tableaux);
        Host.Until(() => Host.Find<GameController>() is { AreCardsMoving: false } && !Host.IsCovered());
        return deal;
    }

    /// <summary>
    /// With the default piles the next move puts the six to ace onto the king to seven, which
    /// completes the suit and wins.
    /// </summary>
    WinScreenVc Win(GameMode mode)
    {
        Continue(mode);
        Host.Do(() => Host.Get<GameController>().CardsMover.ApplyMove(Game.NextMove));
        return Host.WaitFor<WinScreenVc>();
    }

    /// <summary>Loses a run with a total, after the records of the day, the week, the month and all time were set.</summary>
    void LoseRun(int total, params int[] records)
    {
        // Records are matched to periods by position, and Zip stops at the shorter list, so
        // passing none leaves the records alone. They are set before the total, and the loss is
        // forced last, when both are in place.
        Continue(GameMode.HighScore);
        Host.Do(() =>
        {
            var run = Game.Get<HighScoreProvider>();
            foreach (var (period, record) in Enum.GetValues<HighScorePeriod>().Zip(records))
                run.SetAndSaveHighScore(period, record);
            run.ChangeScore(total, undoable: false);
            Game.Get<DealFlow>().ForceLost();
        });
    }

    /// <summary>
    /// The type argument is an expectation too: the wait fails unless that kind of results screen
    /// appears.
    /// </summary>
    TScreen EndRun<TScreen>(int total, params int[] records) where TScreen : class, IWindowController
    {
        LoseRun(total, records);
        return Host.WaitFor<TScreen>();
    }

    /// <summary>
    /// Logs the calls in the order in which they come. Its events drop their subscribers, so it can
    /// never announce that it was shown or hidden.
    /// </summary>
    sealed class RunningTournament : AbstractWidgetController, IResultsTournament
    {
        public override event Action? OnShow { add { } remove { } }
        public override event Action? OnHide { add { } remove { } }

        public List<string> Calls { get; } = [];
        public bool HasActiveAndVisibleTournament => true;
        public override Group Group => Get<Group>()!;
        public override SceneObject ContentParent => Object;

        /// <summary>
        /// Adds itself to the new button's object, so Group and ContentParent resolve to that
        /// button, and a tap on it runs the action for seeing the tournament.
        /// </summary>
        public AbstractWidgetController AddWidget(SceneObject column, Action seeAllClicked) => column.AddSoftButton("common_next", seeAllClicked).Object.Add(this);

        public void ShowPendingPopUp() => Calls.Add("popup");

        public override void Init() => Calls.Add("init");

        public override void Subscribe() => Calls.Add("subscribe");

        public override void Unsubscribe() => Calls.Add("unsubscribe");

        public override void Show() => Calls.Add("show");

        public override void Hide() => Calls.Add("hide");
    }
}
