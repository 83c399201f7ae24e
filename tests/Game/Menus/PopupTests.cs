/*
 * Opens the popups and sheets over a running deal or the main screen, presses their buttons and
 * checks the deal that follows, the events reported and the record that is stored. MenuGame
 * supplies the game, DealFlow forces wins, losses and the want of moves, and DoubleClickForDeal
 * shows that an impatient player gets only one deal. The tests of the second chance share the
 * helpers at the end: GetStuck scores through Score and ends the stage, and Record reads the best
 * score to compare with the total.
 */
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>Plays the popups and action sheets.</summary>
public sealed class PopupTests
{
    /// <summary>
    /// The offer of a second chance depends on this test group, so the tests that expect it have to
    /// pass these options.
    /// </summary>
    static StartOptions WithSecondChance => new() { DeviceClass = "tablet", TestGroups = new Dictionary<string, string> { ["ab_second_new"] = "ab_second_new_on" } };

    [Theory]
    [InlineData("no_moves_popup_restart", "restart_this_game", "nomoremoves_restart", true)]
    [InlineData("game_newgame", "start_new_game", "nomoremoves_new", false)]
    public void A_random_deal_without_moves_is_played_again_or_given_up(string button, string action, string placement, bool isSameDeal)
    {
        using var game = MenuGame.InDeal(GameMode.Random);
        var lost = game.Deal;
        game.Open<NoMovesVc>();
        // The window is opened directly, so the loss that belongs to it is forced separately.
        game.Host.Do(game.Get<DealFlow>().ForceLost);

        var deal = Assert.Single(game.DoubleClickForDeal("Buttons/" + button));

        // Playing again keeps the level number and so the same cards; giving up deals another
        // level.
        Assert.Equal((isSameDeal, placement), (deal.LevelNumber == lost.LevelNumber, deal.GameStartPlacement));
        Assert.Equal([action + " no_more_moves"], game.Reported("g_alert_action"));
        Assert.Equal(1, lost.Stats.NoMoreMovesShowCount);
    }

    [Fact]
    public void A_daily_deal_without_moves_is_reported_at_once_and_leads_to_the_menu()
    {
        using var game = MenuGame.InDeal(GameMode.DailyChallenge);
        var losses = 0;
        game.Get<DealReports>().Lost += _ => losses++;
        game.Open<NoMovesVc>();
        // The date is the day that MenuGame selects before it starts a daily deal.
        Assert.StartsWith("Daily challenge · 5 March", game.Read("NoMovesVc"));
        // The loss is already counted here, before any button is pressed.
        Assert.Equal(1, losses);

        game.Host.Tap("Buttons/main_screen_tab_challenges");

        game.Host.Until(() => CorvaneSceneManager.IsCurrentScene(CorvaneSceneManager.MenuScene));
        // The deal remains the current one after the change to the menu, but as finished.
        Assert.Equal((GameMode.DailyChallenge, GameState.Finished), (game.Deal.GameMode, game.Deal.State));
    }

    [Fact]
    public void A_joker_is_explained_for_four_seconds_waits_for_a_network_and_saves_the_deal()
    {
        using var game = MenuGame.InDeal(GameMode.Random);
        var web = game.Host.Stage.Get<WebAccess>();
        var cards = game.Deal.CardProvider.CardsCount;
        game.Deal.Stats.JokersCount = -1;
        web.IsReachable = false;
        game.Open<NoMovesVc>();
        game.Host.Do(game.Get<DealFlow>().ForceLost);

        // The second tap comes after three seconds and starts the four seconds anew: six seconds
        // after the first tap the tooltip is still there.
        foreach (var _ in Enumerable.Range(0, 2))
        {
            game.Host.Tap("info");
            game.Host.Advance(3);
            Assert.True(game.Shows("Tooltip"));
        }
        // Now 4.5 seconds have passed since the second tap, and the tooltip must be gone.
        game.Host.Advance(1.5);
        Assert.False(game.Shows("Tooltip"));

        // Without a network the popup stays open, and the deal gets no joker.
        game.Click<NoMovesVc>("no_moves_popup_joker");
        web.IsReachable = true;
        game.Host.Advance(1.1);
        game.Host.Tap("no_moves_popup_joker");
        game.Host.WaitForDeal();

        // The joker is one card more, and the forced loss is taken back so that play can go on.
        Assert.Equal((cards + 1, GameResult.NoResult), (game.Deal.CardProvider.CardsCount, game.Deal.Result));
        // Only the attempt that succeeded is reported, not the one without a network.
        Assert.Equal(["play_with_joker no_more_moves"], game.Reported("g_alert_action"));
    }

    [Fact]
    public void A_restart_can_be_called_off_and_otherwise_counts_as_a_loss_and_deals_once()
    {
        using var game = MenuGame.InDeal(GameMode.DailyChallenge);
        var (first, losses) = (game.Deal, 0);
        game.Get<DealReports>().Lost += _ =>
        {
            losses++;
            // Fixes the order: the loss of the old deal is announced before the restart is
            // reported.
            Assert.DoesNotContain("restart restart", game.Reported("g_alert_action"));
        };
        game.Open<RestartPopupVc>();
        game.Host.Type(Key.Escape);
        game.Host.WaitForDeal();
        game.Open<RestartPopupVc>();
        game.Host.Tap("common_cancel");
        game.Host.WaitForDeal();
        // Neither Escape nor the cancel button may replace the deal or count as a loss.
        Assert.Equal((first, 0), (game.Deal, losses));

        game.Open<RestartPopupVc>();
        var deal = Assert.Single(game.DoubleClickForDeal("Buttons/game_screen_restart"));

        Assert.Equal((first.LevelNumber, "popup_restart", 1), (deal.LevelNumber, deal.GameStartPlacement, losses));
        // Two ways out were taken above, but a single cancel is reported.
        Assert.Equal(["cancel restart", "restart restart"], game.Reported("g_alert_action"));
    }

    [Fact]
    public void The_bonus_for_a_quick_win_waits_while_a_restart_is_considered()
    {
        using var game = MenuGame.InDeal(GameMode.DailyChallenge);
        game.Open<RestartPopupVc>();
        // Had these sixty seconds counted, the bonus could be 1,000 at most. The lower bound of
        // 6,000 leaves room for ten seconds of play.
        game.Host.Rest(60);
        game.Host.Tap("common_cancel");
        game.Host.WaitForDeal();
        game.Host.Do(game.Get<DealFlow>().ForceWin);
        // It is 60,000 through the seconds played.
        Assert.InRange(game.Deal.Stats.Score, 6000, 60000);
    }

    [Fact]
    public void A_second_chance_deals_the_stage_anew_without_its_points_and_only_once_in_a_run()
    {
        using var game = MenuGame.InDeal(options: WithSecondChance);
        var (run, lost) = (game.Get<HighScoreProvider>(), game.Deal);
        GetStuck(game);
        game.Host.WaitFor<SecondChancePopupVc>();

        var deal = Assert.Single(game.DoubleClickForDeal("common_try_again"));
        // Apart from the display of the popup, the press of its button must be the first event
        // that names the second chance, ahead of those about the new deal.
        Assert.Equal("g_alert_action", game.Events.First(sent => sent.Values.ContainsValue("second_chance") && sent.Name != "g_alert_display").Name);
        Assert.NotEqual(lost.LevelNumber, deal.LevelNumber);
        // The run is still at stage 1 and open. Its total is just the score of the new deal, so
        // the 700 points are gone, and no record has been stored yet.
        Assert.Equal((1, false, deal.Stats.Score, 0), (run.CurrentStage, run.Finished, run.TotalScore, Record(game)));

        // Getting stuck a second time ends the run with the result screen in place of another
        // offer.
        var total = GetStuck(game);
        game.Host.Until(() => game.Windows.GetTop() is IWonScreen);
        Assert.Equal((true, total), (run.Finished, Record(game)));
    }

    [Theory]
    [InlineData("declined")]
    [InlineData("left")]
    [InlineData("given up")]
    public void The_record_of_a_run_is_stored_however_it_ends_without_its_second_chance(string ending)
    {
        using var game = MenuGame.InDeal(options: WithSecondChance);
        // A run that is given up never gets stuck, so it has a score but no offer to wait for.
        var total = ending == "given up" ? Score(game) : GetStuck(game);
        if (ending != "given up") game.Host.WaitFor<SecondChancePopupVc>();

        if (ending == "declined") game.Host.Tap("second_chance_popup_results");
        else if (ending == "left") game.Host.Do(() => game.Get<DealFlow>().GoToMenu());
        else game.Host.Do(() => game.Get<GamesManager>().StartNewHighScoreGame("test"));
        game.Host.Advance(3);

        // The record is the same in all three cases, but only a declined offer leads to the result
        // screen.
        Assert.Equal((total, ending == "declined"), (Record(game), game.Windows.GetTop() is IWonScreen));
    }

    [Fact]
    public void The_record_of_a_run_survives_a_kill_during_the_offer_of_a_second_chance()
    {
        using var killed = MenuGame.InDeal(options: WithSecondChance);
        var total = GetStuck(killed);
        killed.Host.WaitFor<SecondChancePopupVc>();
        killed.Host.Advance(2);
        using var folder = new TempFolder();
        // The copy is made while the offer is still open, so it holds nothing that an answer or an
        // orderly end would have written.
        File.Copy(Path.Combine(killed.Host.UserFolder, "preferences.json"), folder.File("preferences.json"));

        using var game = MenuGame.AtMenu(options: WithSecondChance, folder: folder.Path);
        // The kill left the run undecided; its record is looked for once another run has begun.
        game.DoubleClickForDeal("game_newgame");
        Assert.Equal(total, Record(game));
    }

    [Theory]
    [InlineData(1, "extra_hints_popup_button_newgame", "new_game")]
    [InlineData(2, "extra_hints_popup_button_continue", "continue")]
    [InlineData(2, "common_close", "close")]
    public void The_gift_of_hints_closes_and_leaves_no_lock(int stage, string button, string action)
    {
        using var game = MenuGame.AtMenu(() =>
        {
            // Wins a stage before the menu loads, so that the popup finds a run at stage 2, where
            // it offers to continue instead of a new game.
            if (stage == 2) ProjectContext.Require<HighScoreProvider>().OnStageFinished(won: true);
        });
        game.Open<ExtraHintsPopupVc>();

        // Each button only closes the popup here, and the main screen must be on top again
        // afterwards.
        game.Click<MainScreenViewController>(button);

        Assert.Equal([action + " hint_gift"], game.Reported("g_alert_action"));
    }

    [Theory]
    [InlineData("game_newgame", "start_new_game", "winscreen_new")]
    [InlineData("no_moves_popup_restart", "restart_this_game", "winscreen_restart")]
    [InlineData("dc_banner_title", "daily_challenge", null)]
    public void The_sheet_after_a_deal_is_cancelled_or_leads_on(string button, string action, string? placement)
    {
        using var game = MenuGame.InDeal(GameMode.Random);
        var exits = 0;
        // The handler is put on the first sheet, which Escape closes, and that exit is the one
        // counted below.
        game.Open<ActionSheetWinScreenVc>().ExitButtonClicked += () => exits++;
        game.Host.Type(Key.Escape);
        game.Host.WaitForDeal();
        game.Open<ActionSheetWinScreenVc>();

        // The button for the daily challenge has no placement because it starts no deal; it leads
        // to the menu.
        if (placement != null)
        {
            Assert.Equal(placement, Assert.Single(game.DoubleClickForDeal("Sheet/" + button)).GameStartPlacement);
        }
        else
        {
            game.Host.Tap("Sheet/" + button);
            game.Host.Until(() => CorvaneSceneManager.IsCurrentScene(CorvaneSceneManager.MenuScene));
        }

        Assert.Equal(1, exits);
        Assert.Equal(["cancel action_sheet", action + " action_sheet"], game.Reported("g_alert_action"));
    }

    [Theory]
    [InlineData("common_continue", false)]
    [InlineData("game_screen_restart", true)]
    [InlineData("common_cancel", null)]
    public void The_sheet_of_an_event_level_follows_its_button_within_the_window_and_gives_its_colour_back(string button, bool? restart)
    {
        using var game = MenuGame.AtMenu();
        var play = game.Host.Do(() => game.Windows.Object.AddChild("Play").Add(new Panel("#808080")));
        var sheet = game.Open<ActionSheetLiveOpsVc>();
        // Stays null when the sheet is cancelled, as the event is raised only by a button that
        // chooses between going on and restarting.
        bool? answer = null;
        sheet.GameButtonClicked += chosen => answer = chosen;
        game.Host.Do(() => sheet.SetAnchor(play.Object));
        // The anchor is tinted while the sheet is open, so the last check of its colour shows a
        // real return.
        Assert.NotEqual("#808080", play.Color);

        game.Host.Do(() => play.Object.Position = new(200, -100));
        game.Host.Advance();
        // The sheet has moved with its button and is centred on it.
        Assert.Equal(game.Host.PlaceOf(play.Object).X, game.Host.PlaceOf(game.Host.Find("Content/Sheet")).X);
        // This far out the sheet can't stay centred without leaving the window; the click below
        // works only if its buttons are still in reach.
        game.Host.Do(() => play.Object.Position = new(600, 380));
        game.Host.Advance();
        game.Click<MainScreenViewController>("Sheet/" + button);

        Assert.Equal((restart, (Color)"#808080"), (answer, play.Color));
    }

    [Theory]
    [InlineData("restart", true)]
    [InlineData("no_more_moves", true)]
    [InlineData("action_sheet", true)]
    [InlineData("settings", false)]
    [InlineData("dialog", false)]
    public void The_popups_of_a_deal_count_as_alerts_and_give_way_to_the_menu_after_a_long_absence(string window, bool isListed)
    {
        using var folder = new TempFolder();
        // The limit for an absence comes from this remote file, which has to exist before the game
        // starts.
        File.WriteAllText(folder.File("remote.json"), """{"force_quit":5}""");
        using var game = MenuGame.InDeal(GameMode.Random, new() { DeviceClass = "tablet", RemoteFile = folder.File("remote.json") });
        game.Host.Do(() => _ = window switch
        {
            "restart" => game.Windows.Open<RestartPopupVc, string>("", isPopup: true),
            "no_more_moves" => game.Windows.Open<NoMovesVc, string>("", isPopup: true),
            "action_sheet" => game.Windows.Open<ActionSheetWinScreenVc, string>("", isPopup: true),
            "settings" => SettingsScreenVc.OpenOver(game.Windows, ""),
            _ => (IWindowController)DialogNewGameVc.Ask(game.Windows, new("")),
        });
        game.Host.Advance(1);
        game.Host.Minimise();
        game.Host.Advance();
        // Ten seconds away are more than the limit of 5 set above.
        game.Host.Sleep(TimeSpan.FromSeconds(10));
        game.Host.Restore();
        game.Host.Advance(1);

        // A popup of the deal is reported with its name; the settings and the dialog report
        // nothing.
        Assert.Equal(isListed ? ["open_app " + window] : [], game.Reported("g_alert_display"));
        Assert.Equal(isListed, game.Windows.GetTop() is MainScreenViewController);
        // The deal must be stored in each case, whether or not the menu has taken its place.
        Assert.NotNull(game.Host.Do(() => game.Get<GameSaveProvider>().GetSave(game.Deal.SaveKey!)));
    }

    /// <summary>
    /// Returns the total of the run and not a fixed 700, so callers needn't know what the deal held
    /// before.
    /// </summary>
    static int Score(MenuGame game)
    {
        game.Host.Do(() => game.Get<IScoreProvider>().ChangeScore(700, undoable: false));
        return game.Get<HighScoreProvider>().TotalScore;
    }

    /// <summary>Ends the stage for want of moves, and returns the run's total.</summary>
    static int GetStuck(MenuGame game)
    {
        // The total is read before the stage ends, because the end may change the run.
        var total = Score(game);
        game.Host.Do(game.Get<DealFlow>().OnNoMovesHinted);
        return total;
    }

    static int Record(MenuGame game) => game.Get<HighScoreProvider>().GetHighScoreForPeriod(HighScorePeriod.AllTime);
}
