/*
 * Runs the whole game headless from its main screen and checks what the buttons start, what is
 * asked first, what is restored and which parts are shown. Most tests get a MenuGame, prepare
 * services or MainScreenFeatures before the menu loads, and then click through to a window or a
 * deal. Tests about a restart run two games one after the other on the same folder, or on a copy
 * of the preferences file, so that only what was stored passes from one to the other.
 */
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>Plays the main screen, with the modules' places taken by stand-ins.</summary>
public sealed class MainScreenTests
{
    [Theory]
    [InlineData("on")]
    [InlineData("off")]
    [InlineData("stopped")]
    public void A_double_click_on_new_game_starts_one_run_whatever_becomes_of_the_sound(string sound)
    {
        using var game = MenuGame.AtMenu();
        // A player without a saved deal or a record gets neither the button to continue nor the
        // line with the best score.
        Assert.False(game.Shows("common_continue"));
        Assert.False(game.Shows("Record"));
        var audio = game.Get<AudioManager>();
        game.Host.Do(() => audio.IsSoundsEnabled = sound != "off");
        // The stop is set before the clicks and comes 0.2 seconds later, so it falls into the time
        // in which the deal is being started. A start that waits for the click sound to end must
        // not hang on this.
        if (sound == "stopped") game.Host.Do(() => Moves.Later(0.2, audio.StopAllSounds));

        // The list holds each deal that began, so a second click that started another run would
        // make it two long.
        var deal = Assert.Single(game.DoubleClickForDeal("game_newgame"));

        Assert.Equal((GameMode.HighScore, "main_screen_new_game"), (deal.GameMode, deal.GameStartPlacement));
        Assert.Equal(["new_game main_screen"], game.Reported("g_screen_action"));
    }

    [Theory]
    [InlineData("nothing", false)]
    [InlineData("a move", true)]
    [InlineData("points", true)]
    [InlineData("a won stage", true)]
    public void New_game_asks_before_it_ends_more_than_a_fresh_deal(string progress, bool asks)
    {
        using var game = MenuGame.InDeal();
        if (progress == "a move") game.TapStock();
        // The points change neither the cards nor the count of moves, so the question has to
        // depend on the score too.
        if (progress == "points") game.Host.Do(() => game.Get<HighScoreProvider>().ChangeScore(20, undoable: false));
        if (progress == "a won stage")
        {
            var won = game.Deal;
            game.Host.Do(game.Get<DealFlow>().ForceWin);
            // Waits until the next stage has replaced the won deal. That stage is itself
            // untouched, so only the progress of the run can be the reason to ask.
            game.Host.Until(() => game.Deal != won);
        }
        game.Host.WaitForDeal();
        game.Host.Do(() => game.Get<DealFlow>().GoToMenu());
        game.Host.WaitFor<MainScreenViewController>();
        if (asks)
        {
            // Asked, called off with Escape and asked again: calling it off must leave the run and
            // the button as they were. The dialog is left open, so the double click below confirms
            // it.
            game.Click<DialogNewGameVc>("game_newgame");
            game.Escape<MainScreenViewController>();
            game.Click<DialogNewGameVc>("game_newgame");
        }

        var deal = Assert.Single(game.DoubleClickForDeal("game_newgame"));

        // Whichever way the run was begun, it starts at stage 1 without moves, even after a won
        // stage.
        Assert.Equal(("main_screen_new_game", 0, 1), (deal.GameStartPlacement, deal.Stats.MovesCount, game.Get<HighScoreProvider>().CurrentStage));
    }

    [Fact]
    public void Continue_restores_the_run_that_was_left_even_after_a_restart_of_the_program()
    {
        using var folder = new TempFolder();
        (int Level, int Score, int Time, int Moves) left;
        // The inner block disposes the first game before the second one opens the same folder.
        using (var first = MenuGame.AtMenu(folder: folder.Path))
        {
            first.DoubleClickForDeal("game_newgame");
            first.TapStock();
            first.Host.WaitForDeal();
            first.Host.Advance(20);
            first.Host.Do(() => first.Get<DealFlow>().GoToMenu());
            first.Host.WaitFor<MainScreenViewController>();
            // Taken after the return to the menu, so the values include the time up to the moment
            // of leaving.
            left = (first.Deal.LevelNumber, first.Deal.Stats.Score, first.Deal.Stats.TimeInSeconds, first.Deal.Stats.MovesCount);
        }

        using var game = MenuGame.AtMenu(folder: folder.Path);
        var deal = Assert.Single(game.DoubleClickForDeal("common_continue"));

        Assert.Equal((left.Level, left.Score, 1), (deal.LevelNumber, deal.Stats.Score, deal.Stats.MovesCount));
        // The clock may differ a little through rounding and the time until the table is ready. If
        // 21 seconds were left, 20 to 24 are accepted; less than the 20 seconds waited above is
        // refused.
        Assert.InRange(deal.Stats.TimeInSeconds, Math.Max(20, left.Time - 1), left.Time + 3);
    }

    [Fact]
    public void Closing_the_window_right_after_a_move_loses_nothing()
    {
        using var folder = new TempFolder();
        int[] cards;
        using (var first = MenuGame.AtMenu(folder: folder.Path))
        {
            first.DoubleClickForDeal("game_newgame");
            first.TapStock();
            // The cards are read while they are still in the air, and the game is disposed at
            // once. The move therefore has to be stored without the end of the animation or a
            // return to the menu.
            cards = first.Deal.Cards;
        }

        using var game = MenuGame.AtMenu(folder: folder.Path);
        var deal = Assert.Single(game.DoubleClickForDeal("common_continue"));
        Assert.Equal(1, deal.Stats.MovesCount);
        Assert.Equal(cards, deal.Cards);
    }

    [Theory]
    [InlineData(SuitsMode.Suits1, "Best 8,930 · 1 suit")]
    [InlineData(SuitsMode.Suits4, null)]
    public void The_record_is_shown_unless_the_saved_deal_has_other_suits(SuitsMode saved, string? expected)
    {
        using var game = MenuGame.AtMenu(() =>
        {
            // The save decides which suits the deal to be continued has, while the record below is
            // made for one suit. With a save of four suits the two don't belong together, and the
            // line is hidden.
            var save = WholeGame.GetSave(GameMode.HighScore, "KS QS JS TS 9S 8S 7S 6S 5S 4S 3S 2S", "AS");
            save.SuitsMode = saved;
            ProjectContext.Require<IDataProvider>().SetValue(save.SaveKey!, save);
            ProjectContext.Require<HighScoreProvider>().SetAndSaveHighScore(HighScorePeriod.AllTime, 8930);
            ProjectContext.Require<HighScoreProvider>().LoadHighScore();
        });

        // Null stands for a line that isn't shown, which keeps it apart from one that is shown
        // empty.
        Assert.Equal(expected, game.Shows("Record") ? game.Read("Record") : null);
    }

    [Theory]
    [InlineData("between stages", SuitsMode.Suits1)]
    [InlineData("between stages", SuitsMode.Suits4)]
    [InlineData("ahead of its save", SuitsMode.Suits1)]
    public void The_best_that_is_shown_for_a_killed_run_becomes_its_record_when_another_begins(string killed, SuitsMode next)
    {
        using var folder = new TempFolder();
        using (var first = MenuGame.InDeal())
        {
            first.Host.Do(() =>
            {
                first.Get<HighScoreProvider>().ChangeScore(300, undoable: false);
                first.Get<GameSaveProvider>().SaveGame(first.Deal);
                // These 20 points come after the save, so the run is ahead of it. In the other
                // case the stage is won on top, and the run is caught before its next stage has
                // been saved.
                first.Get<HighScoreProvider>().ChangeScore(20, undoable: true);
                if (killed == "between stages") first.Get<DealFlow>().ForceWin();
                first.Get<IDataProvider>().ForceSave();
            });
            // The file is copied while the first game is still running, so nothing that is written
            // on leaving or disposing can get into it, just as after a kill.
            File.Copy(Path.Combine(first.Host.UserFolder, "preferences.json"), folder.File("preferences.json"));
        }
        using var game = MenuGame.AtMenu(folder: folder.Path);
        // Keeps the digits before the dot, so that "Best 8,930 · 1 suit" would become "8930"
        // without the digit of the suits.
        var best = string.Concat(game.Read("Record").Split('·')[0].Where(char.IsDigit));

        if (next == SuitsMode.Suits1)
        {
            game.Click<DialogNewGameVc>("game_newgame");
        }
        else
        {
            // Another number of suits is chosen in the settings, which ask the same question
            // before the old run is ended.
            game.OpenSettings();
            game.Click<SuitsModeScreenVc>("settings_suits");
            game.Click<DialogNewGameVc>("settings_suitsmode_suits4");
        }
        game.DoubleClickForDeal("Buttons/game_newgame");

        // The record belongs to the suits of the killed run, so it is looked up under one suit for
        // each period, even when the new run has four.
        Assert.All(HighScoreProvider.Periods, period => Assert.Equal(best, game.Host.Stage.Preferences.GetText($"highscoreSuits1{period}")));
        // The provider now answers for the suits of the new run: the same best for one suit, but 0
        // for four, where nothing has been won yet.
        Assert.Equal(next == SuitsMode.Suits1 ? best : "0", $"{game.Get<HighScoreProvider>().GetHighScoreForPeriod(HighScorePeriod.AllTime)}");
    }

    [Fact]
    public void What_no_module_offers_is_not_shown_and_a_banner_that_fails_costs_only_itself()
    {
        var banner = new NotedBanner();
        using var game = MenuGame.AtMenu(() =>
        {
            var features = ProjectContext.Require<MainScreenFeatures>();
            features.OpenAwards = features.OpenCalendar = null;
            // The factory fails while the screen is being built; the event banner added after it
            // must still appear.
            features.AddBanner(BannerPlace.Daily, _ => throw new InvalidDataException("no pack"));
            features.AddBanner(BannerPlace.Event, _ => banner);
        });
        game.Host.Expect("no pack");
        Assert.Equal((false, false, false), (game.Shows("cup"), game.Shows("Tabs"), game.Shows("Daily banner")));

        game.Click<SettingsScreenVc>("settings");
        game.Escape<MainScreenViewController>();
        game.Host.Do(() => game.Get<MainScreenFeatures>().Screen!.Close());

        // The banner is shown and subscribed with the screen, pauses its subscription while the
        // settings cover it, and is hidden only when the screen closes.
        Assert.Equal(["show", "subscribe", "unsubscribe", "subscribe", "unsubscribe", "hide"], banner.Calls);
    }

    [Theory]
    [InlineData(1280, 800, false)]
    [InlineData(768, 1024, true)]
    public void Three_banners_are_centred_where_they_fit_and_scroll_from_the_first_where_they_do_not(int width, int height, bool scrolls)
    {
        using var game = MenuGame.AtMenu(() =>
        {
            foreach (var place in Enum.GetValues<BannerPlace>())
                ProjectContext.Require<MainScreenFeatures>().AddBanner(place, _ => new NotedBanner());
        });
        game.Host.Resize(width, height);
        game.Host.Advance(0.5);
        float Middle(string banner) => game.Host.PlaceOf(game.Host.Find(banner + " banner")).X;

        if (!scrolls)
        {
            // Event is the middle one of the three, so its centre lies at half the width, 640 of
            // 1280.
            Assert.Equal(width / 2f, Middle("Event"), 1f);
            return;
        }
        // In the narrow window the first banner starts near the left edge. After the wheel has
        // turned, the last one must lie as near to the right edge, which shows that the whole row
        // can be reached.
        Assert.InRange(Middle("Daily"), 160, 220);
        game.Host.Wheel(game.Host.PlaceOf(game.Host.Find("Daily banner")), -20);
        game.Host.Advance(1);
        Assert.InRange(width - Middle("Tournament"), 160, 220);
    }

    [Fact]
    public void The_daily_tab_opens_the_calendar_once_behind_the_white_overlay()
    {
        List<float> whiteness = [];
        // Notes how opaque the overlay is at the moment of the call. The single value 1 expected
        // below shows both that it covered the screen fully and that the second tap opened
        // nothing.
        using var game = MenuGame.AtMenu(() =>
            ProjectContext.Require<MainScreenFeatures>().OpenCalendar = () => whiteness.Add(WhiteUI.Instance!.Get<Panel>()!.Color.A));

        // Main is the tab already in view, so this tap neither leads away nor appears among the
        // reports.
        game.Click<MainScreenViewController>("Tabs/Main");
        game.Click<MainScreenViewController>("Tabs/DailyChallenge");
        game.Click<MainScreenViewController>("Tabs/DailyChallenge");

        Assert.Equal([1f], whiteness);
        Assert.Equal(["dc_tab main_screen"], game.Reported("g_screen_action"));
    }

    [Fact]
    public void The_screen_is_blocked_while_the_awards_load_but_not_after_they_failed()
    {
        var fails = true;
        using var game = MenuGame.AtMenu(() => ProjectContext.Require<MainScreenFeatures>().OpenAwards = () =>
        {
            if (fails) throw new InvalidDataException("no awards");
        });
        game.Host.Expect("no awards");
        game.Host.Tap("cup");

        fails = false;
        // This tap gets through only if the failed attempt has lifted its block.
        game.Host.Tap("cup");
        // The host refuses to tap what is covered, and the exception is the sign that the block is
        // in place.
        Assert.Throws<InvalidOperationException>(() => game.Host.Tap("game_newgame"));
        Assert.False(MinimisesOnEscape(game));

        // Takes the part of the awards module, which has to lift the block itself once it has
        // loaded.
        game.Host.Do(() => game.Get<MainScreenFeatures>().Screen!.SetTouchBlockerActive(false));
        Assert.True(MinimisesOnEscape(game));
    }

    /// <summary>
    /// Tells a minimised game by its clock: once the key has taken effect, another 0.1 seconds of
    /// the host must leave the real time of the stage unchanged.
    /// </summary>
    static bool MinimisesOnEscape(MenuGame game)
    {
        game.Host.Type(Key.Escape);
        game.Host.Advance(0.1);
        var before = game.Host.Stage.Time.Real;
        game.Host.Advance(0.1);
        return game.Host.Stage.Time.Real == before;
    }

    /// <summary>
    /// Notes the calls in the order in which they come, so a test can compare the whole life of a
    /// banner at once.
    /// </summary>
    sealed class NotedBanner : IBanner
    {
        public List<string> Calls { get; } = [];

        public void Show() => Calls.Add("show");

        public void Hide() => Calls.Add("hide");

        public void Subscribe() => Calls.Add("subscribe");

        public void Unsubscribe() => Calls.Add("unsubscribe");
    }
}
