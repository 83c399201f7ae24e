/*
 * Plays whole deals in a headless host and checks what the player sees, what is stored and which
 * events are sent. Each test makes its own SeenDeal, most often by continuing a prepared layout
 * such as NearlyStuck or NearlyWon, and disposes it at the end. Input (Tap, Drag, Type) alternates
 * with passing time (Advance, Until, WaitFor, Rest), because animations and screen changes need
 * frames before their outcome can be read. In these layouts the tableaux are columns 8 to 17, in
 * the order of the strings, and the stock is column 18.
 */
using System.Numerics;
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

/// <summary>Plays with the buttons around the table.</summary>
public class GameScreenTests
{
    /// <summary>
    /// The names are joined in the order in which the HUD holds them, so a missing part, an extra
    /// one and a changed order all fail.
    /// </summary>
    [Theory]
    [InlineData(GameMode.HighScore, "Stage Score", "Hint Undo")]
    [InlineData(GameMode.Random, "Score Time Moves", "Hint Undo")]
    [InlineData(GameMode.DailyChallenge, "Score Time Moves", "Restart Hint Undo")]
    [InlineData(GameMode.LiveOps, "Score Time Moves", "Restart Hint Undo")]
    public void Each_mode_has_its_numbers_and_buttons(GameMode mode, string numbers, string buttons)
    {
        using var deal = new SeenDeal(Continuing(NearlyStuck, mode));
        // Inactive stats are left out, so "Stage Score" also proves that the time and the moves
        // are switched off in a high score run.
        Assert.Equal(numbers, string.Join(' ', deal.Hud.Stats.All.Where(stat => stat.IsActive).Select(stat => stat.Label.Text)));
        Assert.Equal(buttons, string.Join(' ', deal.Hud.Bar.Object.GetAllBelow<HudButton>().Select(button => button.Text.Text)));
        // These modes are left through Back. The button for a new game takes part only where there
        // is no menu, as tested further down.
        Assert.Equal((true, false), (deal.Hud.Back.IsActive, deal.Hud.NewGame.IsActive));
    }

    /// <summary>
    /// One click on the button shows both options in turn and counts as one used hint. The second
    /// text is waited for without any further input, so the hint must go on by itself.
    /// </summary>
    [Fact]
    public void A_hint_counts_through_its_moves_and_a_click_on_the_felt_ends_it()
    {
        using var deal = new SeenDeal(Continuing(NearlyStuck));
        deal.Host.Tap("Bar/Hint");
        Assert.Equal(("Option 1 of 2", 1), (deal.Hud.Message.Text.Text, deal.Game.Stats.UsedHintsCount));
        deal.Host.Until(() => deal.Hud.Message.Text.Text == "Option 2 of 2");
        // This place is bare felt. The animation has to be off as soon as the tap returns, while
        // the message gets up to half a second to go.
        deal.Host.Tap(new Vector2(20, 200));
        Assert.False(deal.Host.Get<VisualHintController>().IsAnimating);
        deal.Host.Until(() => deal.Hud.Message.State == HintMessage.States.None, 0.5);
        // The single event shows that passing from option 1 to option 2 does not report a second
        // hint.
        Assert.Equal(["1"], deal.Sent("g_hint_use", "result"));
    }

    [Fact]
    public void A_refused_move_is_explained_for_a_while()
    {
        using var deal = new SeenDeal(Continuing(NearlyWon));
        var message = deal.Hud.Message;
        // The card is dropped 60 pixels from where it was taken, not on another column. Such a
        // drop counts as no attempt, so the message stays invisible.
        deal.Host.Drag(deal.Pixel(10), deal.Pixel(10) + new Vector2(0, -60));
        deal.Host.Advance(0.5);
        Assert.Equal(0, message.Group.Alpha);

        // This drop aims at a real column that refuses the card, so the reason is fully visible
        // after half a second and gone three seconds later.
        deal.Host.Drag(deal.Pixel(10), deal.Pixel(8));
        deal.Host.Advance(0.5);
        Assert.Equal(("A card goes on the next higher one", 1f), (message.Text.Text, message.Group.Alpha));
        deal.Host.Advance(3);
        Assert.Equal(0, message.Group.Alpha);
    }

    /// <summary>
    /// Three moves are undone by three clicks with no rest between them, so the count falls from 3
    /// to 2 and then to 0. The stock of undos is compared with its value at the start to show that
    /// nothing was paid.
    /// </summary>
    [Fact]
    public void Undoing_quickly_loses_no_click_and_costs_nothing()
    {
        using var deal = new SeenDeal();
        var undo = deal.Hud.Bar.Undo;
        var stock = deal.Host.Get<UndoCountProvider>().Count;
        Assert.False(undo.IsReady);
        for (var i = 0; i < 3; i++) deal.Move();
        Assert.True(undo.IsReady);

        // This one comes and goes within a frame.
        var place = deal.Host.PlaceOf(undo.Object);
        // Nothing advances between press and release, so the button meets both in the same frame.
        // A button that only looked at the state once a frame would miss this click.
        deal.Host.Press(place);
        deal.Host.Release(place);
        deal.Host.Advance();
        Assert.Equal(2, deal.Game.Moves.Count);
        deal.Host.Tap(place);
        deal.Host.Tap(place);
        Assert.Equal((0, false, stock), (deal.Game.Moves.Count, undo.IsReady, deal.Host.Get<UndoCountProvider>().Count));
    }

    /// <summary>
    /// Runs once with the mouse and once with finger 0, since the undo click is sent through the
    /// given pointer.
    /// </summary>
    [Theory]
    [InlineData(HeadlessHost.Mouse)]
    [InlineData(0)]
    public void An_undo_clicked_in_any_frame_after_a_run_is_complete_takes_back_the_last_move_alone(int finger)
    {
        using var deal = new SeenDeal(Continuing(["KS QS JS TS 9S 8S 7S", "6S 5S 4S 3S 2S AS", "4S", "3S", "AS 2S 5S 6S 7S 8S 9S TS JS QS KS"]));
        // This first move, 3S onto 4S, is the one that must survive. If an undo took back too
        // much, the count of moves below would be 0 and not 1.
        deal.Host.Drag(deal.Pixel(11), deal.Pixel(10));
        deal.Rest();
        for (var frame = 1; frame <= 40; frame++)
        {
            // The six cards from 6S to AS join KS to 7S in column 8 and complete the run. The undo
            // of the previous pass has put them back, so each pass starts from the same table.
            deal.Host.Drag(deal.Pixel(9, fromTop: 6), deal.Pixel(8));
            // Lets frame - 1 extra frames pass, so the click falls one frame later in each pass
            // and meets the removal of the run at another point.
            for (var passed = 1; passed < frame; passed++) deal.Host.Advance();
            deal.Host.Tap(deal.Host.PlaceOf(deal.Hud.Bar.Undo.Object), finger);
            deal.Host.Advance(1);
            // One move is left, and column 8 holds KS to 7S again, which is 7 cards. Each pass
            // uses one undo, so the used undos equal the frame number. The frame stands on both
            // sides only so that a failure names it.
            Assert.Equal((frame, 1, frame, 7), (frame, deal.Game.Moves.Count, deal.Game.Stats.UsedUndoCount, deal.Column(8).CardsCount));
        }
    }

    /// <summary>
    /// The second tap comes while the first is still being dealt with. It must neither start
    /// another refill nor take back another move, so of two moves one is left, the stock stands at
    /// 3 and the table is unlocked.
    /// </summary>
    [Fact]
    public void An_empty_stock_of_undos_is_refilled_once_and_the_move_taken_back()
    {
        using var deal = new SeenDeal();
        deal.Move();
        deal.Move();
        var stock = deal.Host.Get<UndoCountProvider>();
        deal.Host.Do(() => stock.Count = 0);
        deal.Host.Tap("Bar/Undo");
        deal.Host.Tap("Bar/Undo");
        deal.Host.Advance(3);
        Assert.Equal((1, 3, false), (deal.Game.Moves.Count, stock.Count, deal.IsLocked));
    }

    [Theory]
    [InlineData("undo_reward", "undo reward <= 0 value = 0")]
    [InlineData("hints_reward", "hint reward <= 0 value = 0")]
    public void A_bad_reward_in_the_remote_config_is_reported_when_the_screen_opens(string key, string message)
    {
        // The folder is declared before the deal and is therefore disposed after it, so the file
        // exists for as long as the deal runs.
        using var folder = new TempFolder();
        // With two dollar signs only double braces are filled in and single ones stay, which gives
        // for example { "undo_reward": 0 }.
        File.WriteAllText(folder.File("remote.json"), $$"""{ "{{key}}": 0 }""");
        using var deal = new SeenDeal(options: ["--remote", folder.File("remote.json")]);
        Assert.Single(deal.Sent("game_data_error", "error_message"), message);
    }

    [Fact]
    public void The_undo_flag_is_stored_until_the_deal_is_finished()
    {
        using var deal = new SeenDeal(Continuing(NearlyWon));
        var store = deal.Host.Get<IDataProvider>();
        deal.Move();
        // The fallback is false, so true can only come from a stored value.
        Assert.True(deal.Host.Do(() => store.GetValue("Random_undo_can_be_clicked", false)));
        deal.Move();
        // The second move finishes the deal. The key itself has to be gone, since a stored false
        // would also read as false but would stay behind.
        Assert.False(deal.Host.Do(() => store.HasKey<bool>("Random_undo_can_be_clicked")));
    }

    [Fact]
    public void Under_the_settings_the_clock_stands_and_the_table_can_be_turned_round()
    {
        using var deal = new SeenDeal();
        // Taken before the settings are opened, to compare with the place of the stock after the
        // table is turned round.
        var stock = deal.Pixel(18);
        deal.Host.Tap("Hud/Settings");
        deal.Host.WaitFor<SettingsScreenVc>();
        // Read only once the settings are open, because the clock may still run while they appear.
        var time = deal.Game.Stats.TimeInSeconds;
        deal.Host.Tap(deal.Host.Find("settings_left_hand").GetBelow<SettingsToggle>()!.Object);
        deal.Host.Advance(3);
        Assert.Equal(time, deal.Game.Stats.TimeInSeconds);
        deal.Host.Type(Key.Escape);
        deal.Host.WaitFor<GameScreenVc>();
        // The stock must have gone more than 500 pixels to the left, which a small shift of the
        // layout could not cause.
        Assert.True(deal.Pixel(18).X < stock.X - 500);
        var action = deal.Events.FindIndex(sent => sent.Name == "g_screen_action");
        Assert.Equal(("settings", "game_screen"), (deal.Events[action].Values["action"], deal.Events[action].Values["placement"]));
        // The range ends before the action itself, so these are the two events sent just before
        // it. Their order is checked too.
        Assert.Equal(["g_screen", "g_settings_display"], deal.Events[(action - 2)..action].Select(sent => sent.Name));
    }

    /// <summary>
    /// The second Escape arrives while the first is already leading to the menu, so it must not
    /// quit the deal a second time.
    /// </summary>
    [Fact]
    public void Two_quick_escapes_leave_once()
    {
        using var deal = new SeenDeal();
        deal.Host.Type(Key.Escape);
        deal.Host.Type(Key.Escape);
        deal.Host.WaitFor<MainScreenViewController>();
        Assert.Single(deal.Events, sent => sent.Name == "g_game_quit");
    }

    [Fact]
    public void Minimised_on_the_way_to_the_menu_a_deal_is_not_left_again()
    {
        using var deal = new SeenDeal();
        deal.Host.Type(Key.Escape);
        // A tenth of a second is too short to reach the menu, so the window is minimised in the
        // middle of the change of screens.
        deal.Host.Advance(0.1);
        deal.Host.Minimise();
        deal.Host.Advance(0.1);
        deal.Host.Restore();
        deal.Host.WaitFor<MainScreenViewController>();
        // Only the two names that matter are kept. Neither a second quit nor a continue may be
        // sent by minimising or restoring.
        Assert.Equal(["g_game_quit"], deal.Events.Select(sent => sent.Name).Where(name => name is "g_game_quit" or "g_game_continue"));
    }

    [Fact]
    public void Minimised_before_its_first_card_lies_a_deal_is_not_left()
    {
        using var deal = new SeenDeal();
        deal.Host.Do(() => deal.Host.Get<GamesManager>().StartNewHighScoreGame("test"));
        // Waits until the controller belongs to the deal that was just started. The wait stops
        // there and not at WaitForDeal, because the window must be minimised before the dealing is
        // over.
        deal.Host.Until(() => deal.Host.Get<CoreGameController>()?.Game == deal.Game);
        deal.Host.Minimise();
        deal.Host.Advance();
        deal.Host.Restore();
        deal.WaitForDeal();
        Assert.DoesNotContain(deal.Events, sent => sent.Name is "g_game_quit" or "g_game_continue");
    }

    /// <summary>
    /// A phone with this group has no menu, so Hud/New asks before it drops the run. The first
    /// round declines with Escape and must keep the same game object, and the second accepts and
    /// must get another one.
    /// </summary>
    [Fact]
    public void Where_there_is_no_menu_a_run_is_not_lost_by_one_click()
    {
        using var deal = new SeenDeal(null, 390, 844, "--device", "phone", "--ab", "ab_landscape_new=ab_landscape_new_off");
        var game = deal.Game;
        deal.Host.Get<CurrentUIPlacementProvider>().CurrentUIPlacement = "win_screen";
        deal.Host.Tap("Hud/New");
        // Escape does nothing while the question appears, and can be pressed again.
        deal.Host.Type(Key.Escape);
        deal.Host.WaitFor<DialogNewGameVc>();
        deal.Host.Type(Key.Escape);
        deal.Host.WaitFor<GameScreenVc>();
        Assert.Same(game, deal.Game);
        // The answer comes before the screen that it leads to.
        Assert.Equal(["g_alert_action", "g_screen"], deal.Events.TakeLast(2).Select(sent => sent.Name));

        deal.Host.Tap("Hud/New");
        deal.Host.WaitFor<DialogNewGameVc>();
        deal.Host.Tap("game_newgame");
        deal.WaitForDeal();
        Assert.NotSame(game, deal.Game);
        // Closing the question with Escape is reported as "continue". The two entries also show
        // that the Escape pressed too early sent no answer.
        Assert.Equal(["continue", "new_game"], deal.Sent("g_alert_action", "action"));
    }

    [Fact]
    public void A_won_stage_announces_the_next_one_once()
    {
        using var deal = new SeenDeal(Continuing(NearlyWon));
        // One move brings the offer to finish, and Solve plays the rest.
        deal.Move();
        deal.Host.Tap("Hud/Solve");
        deal.Host.Until(() => deal.Game.Result == GameResult.Won);
        deal.Rest();
        // After the win the bar and the offer are gone, while Back and Settings can still be used.
        Assert.Equal([false, false, true, true], ((Component[])[deal.Hud.Bar, deal.Hud.Solve, deal.Hud.Back, deal.Hud.Settings]).Select(part => part.IsActive));

        deal.Host.Tap("Well done/Skip");
        deal.Host.Until(() => deal.Host.Find<NextStageView>() is { IsActive: true });
        Assert.Equal(("Stage 2", "2"), (deal.Screen.View.NextStage.Text.Text, deal.Hud.Stats.StageNumber.Value.Text));

        deal.Host.Until(() => !deal.Screen.View.NextStage.IsActive);
        deal.WaitForDeal();
        // Coming back from the settings shows the game screen again, which must not bring back the
        // announcement.
        deal.Host.Tap("Hud/Settings");
        deal.Host.WaitFor<SettingsScreenVc>();
        deal.Host.Type(Key.Escape);
        deal.Host.WaitFor<GameScreenVc>();
        Assert.False(deal.Screen.View.NextStage.IsActive);
        LeaveAndContinue(deal);
        // An empty text is stronger than an inactive view: on the continued deal the announcement
        // was not even filled in.
        Assert.Equal("", deal.Screen.View.NextStage.Text.Text);
    }

    /// <summary>
    /// The second move wins without Solve, so Back is tapped while the win is shown. The end of the
    /// animation would lead to the next stage, so it is skipped after that tap to prove that the
    /// way to the menu prevails.
    /// </summary>
    [Fact]
    public void Back_during_the_win_leads_to_the_menu_and_not_to_the_next_stage()
    {
        using var deal = new SeenDeal(Continuing(NearlyWon));
        deal.Move();
        deal.Move();
        deal.Host.Tap("Hud/Back");
        deal.Host.Do(deal.Table.WinAnimation.Skip);
        deal.Host.Advance(3);
        Assert.True(deal.IsInMenu);
    }

    [Fact]
    public void The_offer_to_finish_is_still_there_when_the_deal_is_continued_and_is_not_heard_again()
    {
        using var deal = new SeenDeal(Continuing(NearlyWon));
        // Does not wait for the cards to rest, because the sound is looked for right after the
        // move and could be over by then.
        deal.Move(rests: false);
        Assert.True(IsHeard());
        deal.Host.Advance(3);
        LeaveAndContinue(deal);
        Assert.Equal((true, false, false), (deal.Hud.Solve.IsActive, deal.Hud.Bar.IsActive, IsHeard()));

        bool IsHeard() => deal.Host.Do(() => PlaybackController.GetPlayingSounds(SoundType.AutoSolveReached)) > 0;
    }

    [Fact]
    public void There_is_no_dead_end_while_the_deal_offers_to_finish_itself()
    {
        using var deal = new SeenDeal(Continuing(NearlyWon));
        // Each possible move is made and dragged back, so that no hint is left.
        foreach (var (from, to) in ((int, int)[])[(10, 9), (9, 10), (9, 8), (8, 9)])
        {
            // Makes two round trips, from column 10 to 9 and back, then from 9 to 8 and back, so
            // the cards end where they began.
            deal.Host.Drag(deal.Pixel(from, fromTop: 3), deal.Pixel(to), 0.05);
            deal.Rest();
        }
        Assert.Equal((HintType.GeneralMoves, GameResult.NoResult), (deal.Host.Get<HintController>().HintType, deal.Game.Result));

        deal.Host.Tap("Hud/Solve");
        deal.Host.Until(() => deal.Game.Result == GameResult.Won);
    }

    [Fact]
    public void A_dead_end_that_takes_long_to_prove_is_told_when_no_card_is_in_the_air()
    {
        using var deal = new SeenDeal(Continuing(["QS JH TS 9H 8S 7H 6S", "QH JS TH 9S 8H 7S 6H", "2C", "AC", "KD", "KD", "KD", "KD", "KD", "KD"]));
        // Returning without a rest matters here: the next line needs the search to be still
        // running.
        deal.Move(rests: false);
        Assert.NotNull(deal.Host.Get<IHintProvider>().Search);
        var card = deal.Pixel(8);
        // Picks up a card and holds it for two seconds. As long as it is in the air the deal must
        // stay without a result, and only letting go may bring the loss.
        deal.Host.Press(card);
        deal.Host.Move(card - new Vector2(0, 60));
        deal.Host.Advance(2);
        Assert.Equal((true, GameResult.NoResult), (deal.Table.AreCardsMoving, deal.Game.Result));

        deal.Host.Release(card);
        deal.Host.WaitFor<EndlessModeWinScreenVcNHS>();
        Assert.Equal(GameResult.Lost, deal.Game.Result);
    }

    /// <summary>The last move begins a search that ends behind the white fade.</summary>
    [Theory]
    [InlineData(GameMode.HighScore, "ab_winscreen_new_out")]
    [InlineData(GameMode.HighScore, "ab_winscreen_new_toresult")]
    [InlineData(GameMode.DailyChallenge, "ab_winscreen_new_out")]
    public void A_dead_end_that_is_found_as_the_player_leaves_is_told_when_the_deal_goes_on(GameMode mode, string group)
    {
        string[] tableaux =
        [
            "QS JH TS 9H", "QH JS TH 9S 8H", "-5H -AS -8S 9H KH 6S", "-QS AH 2S 8H", "-KS -7H -KH 5S 2S JS",
            "-3S -JH -TH TS QH 6H", "-3H -AS -5H -2H 5S 2H 6S", "-3H -7H -4H -7S 9S 4H AH", "-3S -4S -7S KS 6H 4S", "8S",
        ];
        using var deal = new SeenDeal(Continuing(tableaux, mode), options: ["--ab", "ab_winscreen_new=" + group]);
        // Puts 8S on the 9H of column 8. Escape follows without waiting, so the search begun by
        // this move is overtaken by the way to the menu.
        deal.Host.Drag(deal.Pixel(17), deal.Pixel(8));
        deal.Host.Do(deal.Host.Find<MoveAdvice>()!.ShowHint);
        deal.Host.Type(Key.Escape);
        deal.Host.WaitFor<MainScreenViewController>();
        // In the menu the dead end must not have been booked yet, or the continued deal would have
        // nothing left to tell.
        Assert.Equal(GameResult.NoResult, deal.Game.Result);

        deal.Host.Do(() => deal.Host.Get<GamesManager>().ContinueGameFromSaveIfPossible(deal.Host.Get<GameSaveProvider>().GetSave(deal.Game.SaveKey!)));
        // A daily deal tells of a dead end only when a hint is asked for, while a high score run
        // does so by itself. That is also why the wait below accepts either screen.
        if (mode == GameMode.DailyChallenge)
        {
            deal.WaitForDeal();
            deal.Host.Tap("Bar/Hint");
        }
        deal.Host.Until(() => deal.Top is EndlessModeWinScreenVcNHS or NoMovesVc);
    }

    /// <summary>
    /// The move leaves no further one, and the window is minimised before the results appear. They
    /// must still come up after an hour away.
    /// </summary>
    [Fact]
    public void A_long_absence_takes_no_results_from_a_lost_run()
    {
        using var deal = new SeenDeal(Continuing(NearlyStuck));
        deal.Move();
        deal.Host.Minimise();
        deal.Host.Advance();
        deal.Host.Sleep(TimeSpan.FromHours(1));
        deal.Host.Restore();
        deal.Host.WaitFor<EndlessModeWinScreenVcNHS>();
    }

    [Fact]
    public void A_daily_deal_without_moves_opens_its_popup_on_a_hint_and_never_results()
    {
        using var deal = new SeenDeal(Continuing(NearlyStuck, GameMode.DailyChallenge));
        deal.Move();
        // Four seconds without any screen show that the dead end is not announced unasked in this
        // mode.
        deal.Host.Advance(4);
        Assert.IsType<GameScreenVc>(deal.Top);
        deal.Host.Tap("Bar/Hint");
        deal.Host.Advance(5);
        Assert.IsType<NoMovesVc>(deal.Top);
        Assert.Equal((GameResult.Lost, false), (deal.Game.Result, deal.IsLocked));
    }

    [Fact]
    public void After_a_joker_the_hint_shows_only_moves_that_are_allowed_and_undo_says_why_it_cannot()
    {
        using var deal = new SeenDeal(Continuing(NearlyStuck, GameMode.DailyChallenge));
        deal.Move();
        // The sounds of the last move must be over, or the next wait could take them for the sound
        // of the joker.
        deal.Host.Until(() => PlaybackController.GetPlayingSounds(SoundType.Cards) == 0);
        deal.Host.Do(deal.Host.Get<JokerProvider>().CreateJoker);
        deal.Host.Until(() => PlaybackController.GetPlayingSounds(SoundType.Cards) > 0, 1);
        deal.Rest();
        deal.Host.WaitFor<GameScreenVc>();
        deal.Host.Tap("Bar/Undo");
        // The refused undo sounds like a normal click and not like a failure.
        Assert.Equal((1, 0), deal.Host.Do(() => (PlaybackController.GetPlayingSounds(SoundType.ButtonClick), PlaybackController.GetPlayingSounds(SoundType.Fail))));
        deal.Host.Advance(0.2);
        // The reason is not shown at once: after 0.2 seconds the text is still empty, and it has
        // one more second to appear.
        Assert.Empty(deal.Hud.Message.Text.Text);
        deal.Host.Until(() => deal.Hud.Message.Text.Text == "Moves before the joker can’t be undone", 1);

        var hints = deal.Host.Get<IHintProvider>();
        // Plays on for at most 12 moves and stops earlier when the list of hints is empty, since
        // the pattern asks for at least one item.
        for (var moves = 0; moves < 12 && deal.Host.Do(hints.GetHint).Hints is [_, ..] items; moves++)
        {
            Assert.All(items, item => Assert.True(item.Move.Target!.CanMove(item.Move)));
            deal.Move();
        }
        Assert.NotEmpty(deal.Game.Moves);
    }

    [Fact]
    public void Nothing_is_said_about_a_lost_deal_once_the_next_one_has_begun()
    {
        using var deal = new SeenDeal(Continuing(NearlyStuck));
        // Leaves no rest, so the new run starts before the loss of the old one is told. A late
        // announcement would open over the new deal or lock it within the three seconds below.
        deal.Move(rests: false);
        deal.Host.Do(() => deal.Host.Get<GamesManager>().StartNewHighScoreGame("test"));
        deal.WaitForDeal();
        deal.Host.Advance(3);
        Assert.IsType<GameScreenVc>(deal.Top);
        Assert.False(deal.IsLocked);
    }

    /// <summary>Everything keeps clear of everything else, whatever the shape of the window.</summary>
    [Theory]
    [InlineData(320, 480)]
    [InlineData(390, 844)]
    [InlineData(667, 375)]
    [InlineData(800, 800)]
    [InlineData(1280, 500)]
    [InlineData(1020, 599)]
    [InlineData(2560, 1440)]
    [InlineData(667, 375, "ar")]
    [InlineData(844, 390, "en", true)]
    [InlineData(667, 375, "ar", true)]
    public void It_fits_every_window(int width, int height, string language = "en", bool isTurningPhone = false)
    {
        using var deal = isTurningPhone ? OnPhone(WithRecords([500])) : new SeenDeal(games => games.StartDaily(new(2026, 3, 5), "test"));
        var (host, hud) = (deal.Host, deal.Hud);
        host.Do(() => LocalizationController.Instance!.SetLanguage(language));
        // Takes 24 pixels from one end of the height and 16 from the other. In a window of 320 by
        // 480 the parts have to stay between y = 16 and y = 456.
        host.Covered = (24, 16);
        host.Resize(width, height);
        host.Advance(0.5);
        host.Do(() =>
        {
            var safe = new Box(new(0, 16), new(width, height - 24));
            Component[] parts = [.. hud.Stats.All, hud.Back, hud.NewGame, hud.Customize, hud.Settings, hud.Bar];
            var boxes = parts.Where(part => part.IsActive).Select(part => PixelsOf(part.Object)).ToList();
            Assert.All(boxes, box => Assert.True(safe.Contains(box), $"{box} leaves {safe}."));
            // The top cards of the ten tableaux and of the stock join only after the check against
            // the safe area, so they are tested for overlaps alone.
            boxes.AddRange(Enumerable.Range(8, 11).Select(id => PixelsOf(deal.Table.GetCardView(deal.Column(id).TopCard!).Object)));
            // The inner loop stops before i, so each pair is compared once and no box with itself.
            for (var i = 0; i < boxes.Count; i++)
                for (var j = 0; j < i; j++)
                    Assert.False(boxes[i].Overlaps(Box.At(boxes[j].Center, boxes[j].Size - new Vector2(2))), $"{boxes[i]} covers {boxes[j]}.");
        });

        // Turns two opposite corners from the object's own units into pixels and takes the box
        // around them, so parts with different parents can be compared.
        Box PixelsOf(SceneObject o) => Box.Around([host.Stage.Screen.FromLocal(o.Bounds.Min, o), host.Stage.Screen.FromLocal(o.Bounds.Max, o)]);
    }

    /// <summary>
    /// Works for high score runs only, as it continues the last one of those. The screen is built
    /// anew on the way, so read deal.Hud and deal.Screen again afterwards.
    /// </summary>
    static void LeaveAndContinue(SeenDeal deal)
    {
        deal.Host.Tap("Hud/Back");
        deal.Host.WaitFor<MainScreenViewController>();
        deal.Host.Do(() => Assert.True(deal.Host.Get<GamesManager>().ContinueLastHighScoreGame()));
        deal.WaitForDeal();
    }
}
