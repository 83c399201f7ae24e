/*
 * Plays the whole game on a simulated phone and checks what survives when its window changes
 * between 844 by 390 and 390 by 844. A test starts a deal through SeenDeal, acts by taps, keys or
 * direct calls inside Host.Do, turns the phone and reads the state afterwards. Turn waits for the
 * window type it is given, so that type argument is itself an expectation. OnPhone begins on its
 * side unless other sizes are passed, so a first Turn from there leads to the upright screen and a
 * second one back. SeenDeal looks up Screen, Hud and Top anew at each access, so a local taken
 * before a turn still refers to the object from before it.
 */
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Tests.SeenDeal;

namespace Corvane.Tests;

/// <summary>Plays on a phone that may be turned.</summary>
public class LandscapeTests
{
    /// <summary>
    /// Column 18 is the one SeenDeal.Move deals from, so its pixel gives the place of the stock.
    /// The bar may lie 4 pixels to either side of it, and 422 is half of the 844 pixel width, which
    /// tells the left side from the right.
    /// </summary>
    [Fact]
    public void The_bar_stands_below_the_stock_in_either_hand()
    {
        using var deal = OnPhone();
        Assert.IsType<SpiderLandscapeGameScreen>(deal.Screen);
        foreach (var isLeftHand in (bool[])[false, true])
        {
            // The hand mode changes on the running screen, so the layout has to follow without a
            // new deal; Rest then gives it a moment before places are measured.
            deal.Host.Do(() => deal.Host.Get<HandModeProvider>().SetLeftHandMode(isLeftHand));
            deal.Rest();
            var bar = deal.Host.PlaceOf(deal.Hud.Bar.Object).X;
            Assert.InRange(bar - deal.Pixel(18).X, -4, 4);
            Assert.Equal(isLeftHand, bar < 422);
            Assert.Equal(isLeftHand, deal.Host.PlaceOf(deal.Hud.Stats.Object).X < 422);
        }
    }

    /// <summary>
    /// The turn comes while the second option is showing, so a hint that starts over can be told
    /// from one that merely goes on: the text must fall back from 2 of 2 to 1 of 2.
    /// </summary>
    [Fact]
    public void Turned_during_a_hint_it_shows_the_hint_again_and_counts_nothing_twice()
    {
        using var deal = OnPhone(Continuing(NearlyStuck));
        var openings = deal.Host.Get<ScreenOpenedCountProvider>();
        var opened = deal.Host.Do(() => openings.GetOpeningsNumberForScreen("game_screen"));
        deal.Host.Tap("Bar/Hint");
        deal.Host.Until(() => deal.Hud.Message.Text.Text == "Option 2 of 2");

        Turn<GameScreenVc>(deal);
        deal.Host.Advance(0.4);
        // Hud now belongs to the upright screen. The alpha of 1 shows that the message is fully
        // visible, and the count of 1 that the repeated hint is not charged a second time.
        Assert.Equal(("Option 1 of 2", 1f, 1), (deal.Hud.Message.Text.Text, deal.Hud.Message.Group.Alpha, deal.Game.Stats.UsedHintsCount));
        Assert.Equal(opened, deal.Host.Do(() => openings.GetOpeningsNumberForScreen("game_screen")));
        // Inactive screens are searched too, so a hidden leftover of the sideways screen would
        // fail here.
        Assert.Single(deal.Host.Get<WindowsManager>().Object.GetAllBelow<GameScreen>(withInactive: true));
    }

    /// <summary>
    /// The first hint is still running when the phone turns. Whatever ends it must not reach the
    /// second hint, which is checked 0.2 after its own tap, while it should still be playing.
    /// </summary>
    [Fact]
    public void A_hint_that_is_asked_for_right_after_a_turn_is_not_stopped_by_the_one_before()
    {
        using var deal = OnPhone(Continuing(NearlyStuck));
        deal.Host.Tap("Bar/Hint");
        deal.Host.Advance(0.2);
        Turn<GameScreenVc>(deal);
        deal.Host.Tap("Bar/Hint");
        deal.Host.Advance(0.2);
        Assert.True(deal.Host.Get<VisualHintController>().IsAnimating);
    }

    /// <summary>
    /// NearlyWon needs one move to bring the offer, which takes the place of the bar; both states
    /// must be carried over to the upright screen.
    /// </summary>
    [Fact]
    public void The_offer_to_finish_outlasts_a_turn_and_so_does_finishing()
    {
        using var deal = OnPhone(Continuing(NearlyWon));
        deal.Move();
        Turn<GameScreenVc>(deal);
        Assert.Equal((true, false), (deal.Hud.Solve.IsActive, deal.Hud.Bar.IsActive));

        deal.Host.Tap("Hud/Solve");
        // Resizes directly instead of calling Turn, so that nothing waits between the tap and the
        // turn and the finishing is still under way. The stage number 2 then proves that the win
        // was counted once and led to the next stage.
        deal.Host.Resize(844, 390);
        deal.Host.Until(() => deal.Game.IsNewGame);
        deal.WaitForDeal();
        Assert.Equal("2", Assert.IsType<SpiderLandscapeGameScreen>(deal.Screen).Hud.Stats.StageNumber.Value.Text);
    }

    /// <summary>
    /// Four turns take the phone through 390 by 844, 844 by 390, 390 by 844 and back to 844 by 390.
    /// That is why the screen expected after closing a window alternates between the two types.
    /// </summary>
    [Fact]
    public void The_question_for_a_new_game_outlasts_a_turn_and_the_settings_put_one_off()
    {
        using var deal = OnPhone();
        deal.Host.Tap("Hud/New");
        deal.Host.WaitFor<DialogNewGameVc>();
        Turn<DialogNewGameVc>(deal);
        // The screen behind the open question has already been exchanged and is shown, while the
        // question stays on top. The single event below proves that bringing the question back is
        // not reported as a second one.
        Assert.True(deal.Screen is GameScreenVc { IsShown: true });
        Assert.Single(deal.Events, sent => sent.Name == "g_alert_display");
        deal.Host.Type(Key.Escape);
        deal.Host.WaitFor<GameScreenVc>();

        deal.Host.Tap("Hud/Settings");
        deal.Host.WaitFor<SettingsScreenVc>();
        Turn<SettingsScreenVc>(deal);
        deal.Host.Type(Key.Escape);
        deal.Host.WaitFor<SpiderLandscapeGameScreen>();

        deal.Host.Tap("Hud/Customize");
        deal.Host.WaitFor<CustomizationScreenVc>();
        Turn<CustomizationScreenVc>(deal);
        deal.Host.Type(Key.Escape);
        deal.Host.WaitFor<GameScreenVc>();

        deal.Host.Tap("Hud/New");
        deal.Host.WaitFor<DialogNewGameVc>();
        Turn<DialogNewGameVc>(deal);
        deal.Host.Tap("game_newgame");
        deal.WaitForDeal();
        // The placement is that of the game screen's own button, so the question still knew after
        // the turn where it had been asked.
        Assert.Equal("game_screen", deal.Game.GameStartPlacement);
    }

    /// <summary>
    /// Two moves win the NearlyWon deal. The question is opened after the win but before the next
    /// stage is dealt, so two flows compete for the screen.
    /// </summary>
    [Fact]
    public void A_question_that_is_open_when_a_won_deal_is_turned_waits_for_its_answer()
    {
        using var deal = OnPhone(Continuing(NearlyWon));
        deal.Move();
        deal.Move();
        deal.Host.Until(() => deal.Game.State == GameState.Finished);
        deal.Host.Tap("Hud/New");
        deal.Host.WaitFor<DialogNewGameVc>();
        Turn<DialogNewGameVc>(deal);
        // Leaves the won deal time to move on by itself. The question must still be on top and
        // subscribed, which means it can still take an answer.
        deal.Host.Advance(3);
        Assert.True(deal.Top is DialogNewGameVc { IsSubscribed: true });

        // Declining the question releases the waiting win: the next deal comes, and the stage goes
        // from 1 to 2.
        deal.Host.Type(Key.Escape);
        deal.Host.Until(() => deal.Game.IsNewGame);
        deal.WaitForDeal();
        Assert.Equal(2, deal.Host.Get<HighScoreProvider>().CurrentStage);
    }

    /// <summary>
    /// The question is opened three windows deep. After the turn its answer must still apply the
    /// two suits that were chosen and report settings_suits, not the game_screen placement that the
    /// game screen's own button gives.
    /// </summary>
    [Fact]
    public void The_settings_own_question_for_a_new_game_is_answered_as_asked_after_a_turn()
    {
        using var deal = OnPhone();
        deal.Host.Tap("Hud/Settings");
        deal.Host.WaitFor<SettingsScreenVc>();
        deal.Host.Tap("settings_suits");
        deal.Host.WaitFor<SuitsModeScreenVc>();
        deal.Host.Tap("settings_suitsmode_suits2");
        deal.Host.WaitFor<DialogNewGameVc>();
        Turn<DialogNewGameVc>(deal);
        deal.Host.Tap("game_newgame");
        deal.WaitForDeal();
        Assert.Equal((SuitsMode.Suits2, "settings_suits"), (deal.Game.SuitsMode, deal.Game.GameStartPlacement));
        Assert.IsType<GameScreenVc>(deal.Screen);
    }

    /// <summary>
    /// Starts upright, so the turn leads to the sideways screen.
    /// </summary>
    [Theory]
    [InlineData("Hud/Settings")]
    [InlineData("Hud/Customize")]
    public void A_sheet_that_is_sliding_out_when_the_phone_turns_does_not_stay(string button)
    {
        using var deal = OnPhone(width: 390, height: 844);
        deal.Host.Tap(button);
        // Waits until the sheet takes input, because Escape has to reach the sheet and not the
        // game screen below it.
        deal.Host.Until(() => deal.Top is { IsSubscribed: true } and not GameScreen);
        // Kept in a local because Top will name another window by the time the sheet is checked.
        var sheet = deal.Top!;

        // No time is advanced between Escape and the resize, so the turn meets the sheet while it
        // is leaving.
        deal.Host.Type(Key.Escape);
        deal.Host.Resize(844, 390);
        deal.Host.WaitFor<SpiderLandscapeGameScreen>();

        Assert.False(sheet.IsShown);
    }

    /// <summary>
    /// Passing a single record makes WithRecords switch NhsEnabled off, so the run is measured
    /// against one best score of 1000.
    /// </summary>
    [Fact]
    public void A_record_is_celebrated_taken_back_by_an_undo_and_celebrated_again()
    {
        using var deal = OnPhone(WithRecords([1000], Continuing(["KS QS JS TS 9S 8S 7S", "6S 5S", "4S", "AS 2S 3S"])));
        var (stats, celebration) = (deal.Hud.Stats, ((SpiderLandscapeGameScreen)deal.Screen).Animations.HighscoreBeaten);
        // One point below the record, so the next move decides it and its undo takes the run back
        // below.
        deal.SetScore(999);
        deal.Move();
        Assert.Equal((true, false), (celebration.IsPlaying, stats.Record.IsActive));
        deal.Host.Tap("Bar/Undo");
        // The undo interrupts the celebration. The record must be back in place and the crown
        // fully transparent, or traces of the broken animation would remain.
        Assert.Equal((false, true, 0f), (celebration.IsPlaying, stats.Record.IsActive, stats.Icon.Crown.Color.A));

        deal.Move();
        deal.Host.Until(() => stats.Icon.IsShown && !celebration.IsPlaying, 2);
        // The flyer must end at its origin even though an earlier flight was cut short, so that no
        // offset is carried from one celebration into the next.
        Assert.Equal(default, stats.Icon.Flyer.Position);
    }

    /// <summary>
    /// The requests arrive in the order text, in, out, out too, but the callbacks must run as out,
    /// out too, in, text. Hiding overtakes showing, and both overtake the text.
    /// </summary>
    [Fact]
    public void The_queue_plays_the_fade_first_and_runs_every_callback_once()
    {
        using var deal = OnPhone();
        var queue = ((SpiderLandscapeGameScreen)deal.Screen).Animations;
        var ended = new List<string>();
        // One Do holds the four requests, so that they are queued together and their order is
        // settled by the queue and not by the time at which they came.
        deal.Host.Do(() =>
        {
            queue.RequestAnimation(queue.NoMoreMoves, instant: false, () => ended.Add("text"));
            deal.Screen.ShowUI(instant: false, () => ended.Add("in"));
            deal.Screen.HideUI(instant: false, () => ended.Add("out"));
            deal.Screen.HideUI(instant: false, () => ended.Add("out too"));
        });
        deal.Host.Advance(0.1);
        Assert.True(deal.IsLocked);
        deal.Host.Advance(5);
        Assert.Equal(["out", "out too", "in", "text"], ended);
        Assert.False(deal.IsLocked);
    }

    /// <summary>
    /// Turn exchanges the sides, so the results have the other shape than the screen on which the
    /// run ended: a run that ends upright leads to SpiderLandscapeWinScreen, and one that ends
    /// sideways does not.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Turned_while_the_run_ends_it_goes_on_to_the_results_at_once(bool isOnItsSide)
    {
        using var deal = OnPhone(Continuing(NearlyStuck));
        if (!isOnItsSide) Turn<GameScreenVc>(deal);
        var screen = deal.Screen;
        deal.Move();
        Assert.True(screen.View.NoMoreMoves.IsActive);
        // Accepts whichever window comes, since the type differs between the two cases and is
        // checked below.
        Turn<IWindowController>(deal);
        // The game screen is not rebuilt for the new shape at this point; the results take over
        // directly and are reported once.
        Assert.Same(screen, deal.Screen);
        Assert.Equal(!isOnItsSide, deal.Top is SpiderLandscapeWinScreen);
        Assert.Single(deal.Events, sent => sent.Name == "g_win_screen_shown");
    }

    /// <summary>
    /// The run ends 0.2 after the tap on the settings, while they are still coming in. The message
    /// that nothing moves has to be held back until they are closed.
    /// </summary>
    [Theory]
    [InlineData(844, 390)]
    [InlineData(390, 844)]
    public void A_run_that_ends_while_the_settings_slide_in_tells_so_when_they_have_gone(int width, int height)
    {
        using var deal = OnPhone(Continuing(NearlyStuck), width, height);
        deal.Host.Tap("Hud/Settings");
        deal.Host.Advance(0.2);
        deal.Move();
        deal.Host.WaitFor<SettingsScreenVc>();
        deal.Host.Advance(5);
        // Even after a long wait behind the settings the input must not stay locked, or Escape
        // could not close them.
        Assert.Equal((GameState.Finished, false), (deal.Game.State, deal.IsLocked));

        deal.Host.Type(Key.Escape);
        deal.Host.WaitFor<GameScreen>();
        deal.Host.Until(() => deal.Hud.Object.IsActive && deal.Screen.View.NoMoreMoves.IsActive);
        deal.Host.Until(() => deal.Top is IWonScreen);
    }

    /// <summary>
    /// The losing move is made 0.1 after Escape and does not wait for the cards, so the press on
    /// column 14 falls between the end of the run and its message. The drag is left unreleased, and
    /// the results must come regardless.
    /// </summary>
    [Fact]
    public void A_lost_run_that_waits_for_the_settings_to_slide_out_lets_no_card_be_taken()
    {
        using var deal = OnPhone(Continuing(NearlyStuck), 390, 844);
        deal.Host.Tap("Hud/Settings");
        deal.Host.WaitFor<SettingsScreenVc>();
        deal.Host.Type(Key.Escape);
        deal.Host.Advance(0.1);
        deal.Move(rests: false);
        deal.Host.Press(deal.Pixel(14));
        deal.Host.Advance();
        deal.Host.Move(deal.Pixel(8));
        deal.Host.Until(() => deal.Top is IWonScreen);
    }

    /// <summary>
    /// The tip first comes and goes by itself, then is called up directly to try its close button,
    /// and finally must stay away in a new deal.
    /// </summary>
    [Fact]
    public void The_tip_comes_once_and_can_be_closed_while_it_locks_the_table()
    {
        using var deal = OnPhone(Continuing(NearlyStuck), 390, 844);
        var tip = ((GameScreenVc)deal.Screen).LandscapeTip;
        deal.Host.Until(() => tip.Group.Alpha == 1, 2);
        deal.Host.Until(() => !tip.IsActive, 4.1);

        deal.Host.Do(() => deal.Screen.ShowLandscapeTutorial(instant: false));
        Assert.True(deal.IsLocked);
        deal.Host.Tap("Tip/Close");
        // Both parts have to be false: closing must hide the tip and release the lock it held.
        Assert.False(deal.IsLocked || tip.IsActive);

        deal.Host.Do(() => deal.Host.Get<GamesManager>().StartNewHighScoreGame("test"));
        deal.WaitForDeal();
        Assert.False(((GameScreenVc)deal.Screen).LandscapeTip.IsActive);
    }

    /// <summary>
    /// The cases are a phone that already lies on its side, a phone in the group without the
    /// landscape screen, and a tablet. SeenDeal is built directly because OnPhone fixes the device
    /// and the group.
    /// </summary>
    [Theory]
    [InlineData("phone", "on", 844, 390)]
    [InlineData("phone", "off", 390, 844)]
    [InlineData("tablet", "on", 768, 1024)]
    public void The_tip_is_not_for_those_who_know_or_cannot_turn(string device, string group, int width, int height)
    {
        using var deal = new SeenDeal(null, width, height, "--device", device, "--ab", $"ab_landscape_new=ab_landscape_new_{group}");
        Assert.False(deal.Host.Do(() => deal.Host.Get<ChangeToLandscapeTutorialProvider>().ShouldShowTutorial));
        Assert.Equal(0, deal.Host.Do(() => deal.Host.Get<IDataProvider>().GetValue("landscape_tutor_showed_times", 0)));
    }

    /// <summary>
    /// The panel is fetched after the turn because it hangs on the new screen. It must continue
    /// with the bubble of the current step and not open the welcome popup again.
    /// </summary>
    [Fact]
    public void The_tutorial_goes_on_at_its_step_after_a_turn_and_skipping_it_begins_a_run()
    {
        using var deal = OnPhone(games => games.StartTutorial("test", fromSettings: false), 390, 844);
        deal.Host.Tap("Welcome/Frame/Room/Sheet/Buttons/common_continue");
        deal.Host.Advance(0.4);
        deal.Host.Tap(deal.Pixel(17));
        Turn<SpiderLandscapeGameScreen>(deal);
        var panel = deal.Screen.TutorialVc!.Get<TutorialVc>()!;
        Assert.Equal((false, "Cards of the same suit, in order, move together."), (panel.StartPopup.IsActive, panel.Bubble.Text.Text));

        deal.Host.Tap("Skip tutorial");
        deal.WaitForDeal();
        Assert.Equal((GameMode.HighScore, "tutorial"), (deal.Game.GameMode, deal.Game.GameStartPlacement));
    }

    /// <summary>
    /// The handlers are added while the phone lies on its side, and they must arrange for that at
    /// once without waiting for a first change.
    /// </summary>
    [Fact]
    public void Handlers_arrange_for_the_orientation_and_a_blocking_view_holds_it()
    {
        using var deal = OnPhone();
        var orientation = deal.Host.Get<OrientationProvider>();
        var (header, wide, line) = deal.Host.Do(() => (new SceneObject("Header"), new SceneObject("Wide"), new SceneObject("Line").Add(new Column())));
        deal.Host.Do(() =>
        {
            line.Object.Width = 812;
            line.Object.Add(new OrientationChangeHeaderSizeHandler(header, null) { Orientation = orientation });
            line.Object.Add(new OrientationChangeLayoutPaddingHandler(line) { Orientation = orientation });
            line.Object.Add(new OrientationChangeObjectsActiveHandler([], [wide]) { Orientation = orientation });
        });
        Assert.Equal((50, 150, true), (header.Height, line.Padding.Left, wide.Active));

        var block = deal.Host.Do(() => header.Add(new BlockRotationChangeWhenActive(orientation)));
        // The window is already upright here, yet the sideways screen is awaited, because the
        // blocking view holds the orientation and with it the header height of 50.
        Turn<SpiderLandscapeGameScreen>(deal);
        Assert.Equal(50, header.Height);
        // No further resize follows. Removing the block is enough to let the held turn through,
        // which brings the height to 44, the padding to 16 and hides the wide object.
        deal.Host.Do(block.Destroy);
        deal.Host.WaitFor<GameScreenVc>(0.2);
        Assert.Equal((44, 16, false), (header.Height, line.Padding.Left, wide.Active));
    }

    /// <summary>
    /// The two settings are opposites, so a turn that changed one edge and forgot the other would
    /// be noticed.
    /// </summary>
    [Fact]
    public void The_safe_area_ignores_other_edges_after_a_turn()
    {
        using var deal = OnPhone();
        var area = deal.Host.Do(() => deal.Host.Get<WindowsManager>().Object.AddChild("Area").Fill().Add(new CorvaneSafeArea()));
        deal.Host.Do(() => area.Object.Add(new OrientationChangeSafeAreaSettingsHandler(area)
        {
            Orientation = deal.Host.Get<OrientationProvider>(),
            IgnoredInPortrait = (Top: true, Bottom: false),
            IgnoredInLandscape = (Top: false, Bottom: true),
        }));
        Assert.Equal((false, true, true), (area.IgnoreTop, area.IgnoreBottom, area.IsApplied));
        Turn<GameScreenVc>(deal);
        Assert.Equal((true, false), (area.IgnoreTop, area.IgnoreBottom));
    }

    /// <summary>Turns the phone and waits for a window.</summary>
    static void Turn<TWindow>(SeenDeal deal) where TWindow : class, IWindowController
    {
        // Both sides are read before the resize takes place, so 844 by 390 becomes 390 by 844, and
        // a second call restores the first shape.
        deal.Host.Resize((int)deal.Host.PixelSize.Y, (int)deal.Host.PixelSize.X);
        deal.Host.Advance(0.05);
        deal.Host.WaitFor<TWindow>(2.5);
    }
}
