/*
 * Plays the settings and the screens behind them as a user would, by tapping named objects and
 * typing keys, then compares what is shown with what the providers hold and what was reported. A
 * test starts its own MenuGame, either at the main menu or in a deal. The type given to Click,
 * Open or Escape is the screen that has to be on top afterwards, so a chain of calls also checks
 * the path through the screens. Tests of lasting choices start two programs in turn on one folder,
 * and the first must be closed before the second begins.
 */
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>Plays the settings and the screens behind them.</summary>
public sealed class SettingsTests
{
    /// <summary>
    /// A way is a list of steps parted by spaces: Escape is typed as a key, and other words name an
    /// object to tap. On the phone, "settings_suits Escape Escape" goes back screen by screen,
    /// while "settings_suits Done" leaves both screens with one tap.
    /// </summary>
    [Theory]
    [InlineData("tablet", "Done")]
    [InlineData("tablet", "Escape")]
    [InlineData("tablet", "settings_about Done")]
    [InlineData("tablet", "settings_about about_licenses Escape Left/Back Done")]
    [InlineData("phone", "Done")]
    [InlineData("phone", "settings_suits Done")]
    [InlineData("phone", "settings_suits Escape Escape")]
    public void The_clock_stands_in_the_settings_and_runs_again_whichever_way_they_are_left(string device, string way)
    {
        using var game = MenuGame.InDeal(options: new() { DeviceClass = device });
        // The deal is put in progress without a move, so that there is a running clock for the
        // settings to stop.
        game.Host.Do(() => game.Get<CoreGameController>().Game.ChangeState(GameState.InProgress));
        game.OpenSettings();
        var stopped = game.Deal.Stats.TimeInSeconds;

        foreach (var step in way.Split(' '))
        {
            // Two seconds pass before a step, so a clock that still ran would show. The check
            // stands before the step because the last one leads back to the deal, where the clock
            // may run again.
            game.Host.Advance(2);
            Assert.Equal(stopped, game.Deal.Stats.TimeInSeconds);
            if (step == "Escape") game.Host.Type(Key.Escape);
            else game.Host.Tap(step);
        }
        game.Host.WaitForDeal();
        game.Host.Advance(2);

        // The lower bound is the two seconds just advanced. Two more are allowed for the time that
        // WaitForDeal may take with the clock running: stopped at 5, the clock may now show 7 to
        // 9.
        Assert.InRange(game.Deal.Stats.TimeInSeconds, stopped + 2, stopped + 4);
    }

    [Fact]
    public void Switches_act_at_once_and_outlast_the_program()
    {
        // Both programs use this folder, so the second can know the choices of the first only from
        // what was stored there.
        using var folder = new TempFolder();
        using (var first = MenuGame.AtMenu(folder: folder.Path))
        {
            first.Click<SettingsScreenVc>("settings");
            Assert.True(first.Host.KeepsDisplayOn);
            Assert.False(first.Shows("settings_vibration"));
            foreach (var row in new[] { "settings_sound", "settings_left_hand", "settings_screen_on" })
                first.Click<SettingsScreenVc>(row);

            Assert.Equal((true, true, false), (first.Host.Do(() => PlaybackController.SoundMute), first.Get<HandModeProvider>().IsLeftHand, first.Host.KeepsDisplayOn));
            // The last event names the lock of the device and not the switch: turning "screen on"
            // off lets the display lock itself, hence autolock_on.
            Assert.Equal(["main_screen sound_effects_off", "main_screen lefthand_on", "main_screen autolock_on"], first.Reported("g_settings_action"));
            Assert.Equal(["main_screen"], first.Reported("g_settings_display"));
        }

        using var game = MenuGame.AtMenu(folder: folder.Path);
        var settings = game.Click<SettingsScreenVc>("settings");
        // The switches come in the order of the rows: sound, left hand, screen on. Muted sound
        // shows as a switch that is off, and a fourth switch would fail the comparison.
        Assert.Equal([false, true, false], settings.Object.GetAllBelow<SettingsToggle>().Select(toggle => toggle.IsOn));
        Assert.False(game.Host.KeepsDisplayOn);
        // Setting the switches from stored values must not be reported as if the user had moved
        // them.
        Assert.Empty(game.Reported("g_settings_action"));
    }

    [Fact]
    public void The_sound_stays_off_also_when_the_program_is_closed_before_the_switch_has_clicked()
    {
        using var folder = new TempFolder();
        using (var first = MenuGame.AtMenu(folder: folder.Path))
        {
            first.Click<SettingsScreenVc>("settings");
            // Tap, unlike Click, waits for no screen, and the end of the block closes the program
            // right after it. The mute therefore has to be stored by the tap itself, not at the
            // end of the switch's movement.
            first.Host.Tap("settings_sound");
        }
        using var game = MenuGame.AtMenu(folder: folder.Path);
        Assert.True(game.Host.Do(() => PlaybackController.SoundMute));
    }

    [Fact]
    public void A_device_with_a_vibrator_has_a_switch_that_lets_the_cards_be_felt()
    {
        List<object?> felt = [];
        // The wrapper goes around the plug-ins already in place, so calls other than HasVibrator
        // still reach them.
        using var game = MenuGame.InDeal(first: () => LumoNativeAndroid.Plugins = new WithVibrator(LumoNativeAndroid.Plugins, felt));
        game.OpenSettings();
        game.Click<SettingsScreenVc>("settings_vibration");
        game.Host.Tap("Done");
        game.Host.WaitForDeal();
        game.TapStock();

        // The list gathers the arguments of all Vibrate calls, so a single entry also shows that
        // neither the switch nor the way back to the deal was felt.
        Assert.Equal(["Success"], felt);
        // The first word tells how the settings were reached: "opener" through OpenSettings,
        // "main_screen" through the button in the menu.
        Assert.Equal(["opener vibration_on"], game.Reported("g_settings_action"));
    }

    [Fact]
    public void Four_suits_begin_a_run_only_after_a_yes_and_only_once()
    {
        using var game = MenuGame.InDeal();
        game.OpenSettings();
        game.Click<SuitsModeScreenVc>("settings_suits");
        // One suit is already the mode, so this click opens no dialog and adds nothing to the
        // events checked at the end.
        game.Click<SuitsModeScreenVc>("settings_suitsmode_suits1");

        game.Click<DialogNewGameVc>("settings_suitsmode_suits4");
        game.Click<SuitsModeScreenVc>("dialog_new_game_no");
        game.Click<DialogNewGameVc>("settings_suitsmode_suits2");
        // Space closes the dialog like a no: the screen of suits returns and the mode stays at one
        // suit.
        game.Host.Type(Key.Space);
        game.Host.WaitFor<SuitsModeScreenVc>();
        // The check lies in Mark, and Mark lies in the row, so two steps up give the name of the
        // marked row.
        Assert.Equal("settings_suitsmode_suits1", game.Host.Find("Mark/check").Parent!.Parent!.Name);
        Assert.Equal(SuitsMode.Suits1, game.Get<ISuitsModeProvider>().SuitsMode);

        game.Click<DialogNewGameVc>("settings_suitsmode_suits4");
        // The second click of the pair must not begin another deal, which Single would reject.
        var deal = Assert.Single(game.DoubleClickForDeal("Buttons/game_newgame"));
        Assert.Equal((SuitsMode.Suits4, "settings_suits"), (deal.SuitsMode, deal.GameStartPlacement));
        Assert.Equal(["opener suits_4_selected"], game.Reported("g_settings_action"));
    }

    [Fact]
    public void The_suits_that_a_row_shows_are_those_that_it_deals()
    {
        using var game = MenuGame.InDeal();
        game.OpenSettings();
        game.Click<SuitsModeScreenVc>("settings_suits");
        // The images carry the singular name of a suit and the enum the plural, so an "s" is added
        // before the two are compared.
        var shown = game.Host.Find("settings_suitsmode_suits2/Cards").GetAllBelow<Image>().ConvertAll(sign => sign.Object.Name + "s");

        game.Click<DialogNewGameVc>("settings_suitsmode_suits2");
        var deal = Assert.Single(game.DoubleClickForDeal("Buttons/game_newgame"));

        var dealt = deal.ColumnProvider.GetColumns().SelectMany(column => column.Cards).Select(card => card.Suit.ToString().ToLowerInvariant());
        // Distinct is applied to the dealt suits alone, since a suit has many cards. A sign that
        // the row showed twice would therefore fail.
        Assert.Equal(dealt.Distinct().Order(), shown.Order());
    }

    /// <summary>
    /// The modes have different rows, a daily deal having none for the suits, so the height of the
    /// sheet has to follow its content.
    /// </summary>
    [Theory]
    [InlineData(GameMode.HighScore)]
    [InlineData(GameMode.DailyChallenge)]
    public void The_sheet_ends_with_its_last_row(GameMode mode)
    {
        using var game = MenuGame.InDeal(mode);
        game.OpenSettings();

        var sheet = game.Host.Find("Room/Sheet");
        // The lower edge of the last row may lie 0 to 24 units above that of the sheet: less would
        // cut the row off, more would leave an empty strip.
        Assert.InRange(game.Host.Find("settings_about").BoundsIn(sheet).Min.Y - sheet.Bounds.Min.Y, 0, 24);
    }

    [Fact]
    public void A_daily_deal_has_no_suits_to_choose_and_is_saved_when_the_tutorial_takes_its_place()
    {
        using var game = MenuGame.InDeal(GameMode.DailyChallenge);
        // Kept here because game.Deal is the tutorial after the tap, while the save is looked up
        // by the key of the daily deal.
        var daily = game.Deal;
        game.OpenSettings();
        Assert.False(game.Shows("settings_suits"));

        game.Host.Tap("settings_how_to_play");

        Assert.Equal((GameMode.Tutorial, true), (game.Deal.GameMode, game.Get<TutorialProvider>().StartedFromSettings));
        Assert.Single(game.Reported("g_game_quit"));
        Assert.NotNull(game.Host.Do(() => game.Get<GameSaveProvider>().GetSave(daily.SaveKey!)));
    }

    [Fact]
    public void Only_pages_with_an_address_have_a_row_and_each_click_opens_its_page_once()
    {
        using var game = MenuGame.AtMenu(() => MakerLinks.Current = new()
        {
            Help = "https://example.org/help",
            Terms = "https://example.org/terms",
            PrivacySettings = "https://example.org/consent",
        });
        game.OpenSettings();
        game.Click<SettingsScreenVc>("settings_help");
        game.Click<AboutVc>("settings_about");
        game.Escape<SettingsScreenVc>();
        // The page is opened a second time so that a handler added on each opening would show up
        // below as a page opened twice.
        game.Click<AboutVc>("settings_about");
        // Splitting and joining evens out the spaces between the texts. The licences have a row
        // without an address because they are shown in the game itself.
        Assert.Equal("Terms of use Privacy settings Licences", string.Join(" ", game.Read("Rows").Split(' ', StringSplitOptions.RemoveEmptyEntries)));

        game.Click<AboutVc>("about_terms");
        game.Click<AboutVc>("about_privacy");
        game.Click<NoticesVc>("about_licenses");

        Assert.Equal(["/help", "/terms", "/consent"], game.Host.Shown.Select(page => page.AbsolutePath));
        Assert.Contains("SIL Open Font License", game.Read("NoticesVc"));
        game.Click<MainScreenViewController>("Done");
    }

    [Fact]
    public void The_row_of_messages_comes_with_the_first_answer_and_stays_when_it_is_read()
    {
        using var game = MenuGame.AtMenu(() => MakerLinks.Current = new() { Messages = "https://example.org/tickets" });
        // The count 0 stands here twice with different results: before any message there is no
        // row, but after the 3 it stays and merely loses its number.
        foreach (var (unread, row) in new[] { (0, null), (3, "Messages 3 "), (0, "Messages ") })
        {
            game.Host.Do(() => LumoDispatcherAndroid.OnMessage("OnUnreadMessagesCount", $"{unread}"));
            game.Host.Advance(0.1);
            game.OpenSettings();
            Assert.Equal(row, game.Shows("settings_messages") ? game.Read("settings_messages") : null);
            game.Escape<MainScreenViewController>();
        }
    }

    [Fact]
    public void The_draw_mode_is_stored_at_once_and_explained_once()
    {
        using var game = MenuGame.AtMenu();
        game.Open<DrawModeScreenVc>();
        game.Click<DrawModeScreenVc>("settings_drawmode_draw3");
        // The provider is asked while the explanation is still open, which shows that the choice
        // does not wait for it to be closed.
        Assert.Equal((DrawMode.Draw3, true), (game.Get<IDrawModeProvider>().SelectedDrawMode, game.Shows("Tooltip")));

        // This Escape closes the explanation and leaves the screen open; the one at the end leaves
        // the screen.
        game.Escape<DrawModeScreenVc>();
        game.Host.Until(() => !game.Shows("Tooltip"));
        game.Click<DrawModeScreenVc>("settings_drawmode_draw1");
        Assert.False(game.Shows("Tooltip"));

        game.Escape<MainScreenViewController>();
        Assert.Equal(["opener draw3_on", "opener draw3_off"], game.Reported("g_settings_action"));
    }

    [Fact]
    public void The_first_other_scoring_is_explained_and_a_reset_of_the_total_begins_anew()
    {
        using var game = MenuGame.AtMenu(() => ProjectContext.Require<IDataProvider>().SetValue("count_cumulative", 120));
        game.Open<ScoringModeVc>();
        game.Click<DialogChangeModeVC>("settings_scoring_prank");
        game.Click<ScoringModeVc>("common_ok");
        game.Click<ScoringModeVc>("settings_scoring_vegas");
        Assert.Equal(ETypeScore.Vegas, game.Get<ScoringModeProvider>().SelectedScoringMode);
        // A change reports both scorings, vegas first: choosing prank gives vegas_off and
        // prank_on, choosing vegas gives vegas_on and prank_off.
        Assert.Equal(["opener vegas_off", "opener prank_on", "opener vegas_on", "opener prank_off"], game.Reported("g_settings_action"));

        // The row that resets the total is there only once the cumulative count has been switched
        // on.
        Assert.False(game.Shows("settings_scoring_income"));
        game.Click<ScoringModeVc>("settings_scoring_cumulative");
        game.Click<DialogResetScoreVc>("settings_scoring_income");
        game.Escape<ScoringModeVc>();
        Assert.Equal(120, Total());

        game.Click<DialogResetScoreVc>("settings_scoring_income");
        Assert.Equal("vegas_reset_new", Assert.Single(game.DoubleClickForDeal("common_reset")).GameStartPlacement);
        Assert.Equal(0, Total());

        // The fallback of -1 keeps a missing value apart from a total that was really set to 0.
        int Total() => game.Host.Do(() => game.Get<IDataProvider>().GetValue("count_cumulative", -1));
    }

    [Fact]
    public void Statistics_round_halves_to_even_and_are_reset_for_the_shown_mode_only()
    {
        using var game = MenuGame.AtMenu(() =>
        {
            var stats = ProjectContext.Require<StatsController>();
            // 1 of 8 is 12.5% and 3 of 8 is 37.5%. Rounding to the even neighbour gives 12 and 38,
            // where rounding halves up would give 13 and 38, so the first case is the one that
            // tells. 125 seconds read as 02:05.
            stats.SetStats(DrawMode.Draw1, new() { TotalGames = 8, Wins = 1, BestTime = 125 });
            stats.SetStats(DrawMode.Draw3, new() { TotalGames = 8, Wins = 3 });
        });
        game.Open<StatisticsVc>(isPopup: false);
        Assert.Equal(("Won 12%", "Best time 02:05"), (game.Read("stats_wins"), game.Read("stats_best_time")));

        game.Click<StatisticsVc>("Items/Three cards");
        // The screen and its dialog both have a button named common_reset, so the path says which
        // is meant: Content for the screen, Buttons for the dialog.
        game.Click<DialogResetStatisticsVc>("Content/common_reset");
        game.Click<StatisticsVc>("common_cancel");
        Assert.Equal("Won 38%", game.Read("stats_wins"));

        game.Click<DialogResetStatisticsVc>("Content/common_reset");
        Assert.Contains("three cards", game.Read("DialogResetStatisticsVc"));
        game.Click<StatisticsVc>("Buttons/common_reset");
        Assert.Equal("Won 0", game.Read("stats_wins"));
        game.Click<StatisticsVc>("Items/One card");
        Assert.Equal("Won 12%", game.Read("stats_wins"));

        game.Click<MainScreenViewController>("Done");
        Assert.Equal(
            ["reset statistics_screen", "cancel statistics_reset", "reset statistics_screen", "confirm statistics_reset"], game.Reported("g_screen_action"));
    }

    /// <summary>The desktop's plug-ins, on a device that can vibrate.</summary>
    sealed record WithVibrator(IPlugins Desktop, List<object?> Felt, IPluginClass? Opened = null) : IPlugins, IPluginClass
    {
        /// <summary>
        /// The copy made by "with" shares the list Felt, so what any opened class records reaches
        /// the list of the test.
        /// </summary>
        public IPluginClass Open(string className) => this with { Opened = Desktop.Open(className) };

        /// <summary>
        /// Needs an instance that came from Open, as Opened is null before. Vibrate is recorded and
        /// then passed on as well; HasVibrator is answered here without asking the desktop.
        /// </summary>
        public object? Call(string method, params object?[] arguments)
        {
            if (method == "Vibrate") Felt.AddRange(arguments);
            return method == "HasVibrator" ? true : Opened!.Call(method, arguments);
        }
    }
}
