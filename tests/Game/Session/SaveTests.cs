/*
 * Checks that a deal in progress is saved in time, comes back intact after a kill, and is set
 * aside when its stored form can't be a real deal. A test plays in a WholeGame, reads or alters
 * the entry "Random" in the store, and then either asks GameSaveProvider for it or calls Kill,
 * which yields a new game over what had reached the disk. Later tests carry old save formats and
 * records through MigrationController. State is touched inside Host.Do, and time passes through
 * Host.Advance, so delays are counted in the host's seconds.
 */
using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Ui;

namespace Corvane.Tests;

public class SaveTests
{
    /// <summary>
    /// A card is one int: suit in the lowest four bits, rank from bit 4, column in the five bits
    /// from 17, place in the column from 22, and the sign bit set when it is face up. So ^ 3
    /// &lt;&lt; 4 turns a card into one of another rank, | 31 &lt;&lt; 17 names a column beyond the
    /// table, and &amp; int.MaxValue turns a card over. In moves, column 0 is a foundation, 8 and 9
    /// belong to the tableau and 18 is the stock. The entries expect a save with at least three
    /// moves.
    /// </summary>
    static readonly Dictionary<string, Action<GameSave>> Damages = new()
    {
        ["a card twice"] = save => save.Cards![7] ^= 3 << 4,
        ["a column that isn't there"] = save => save.Cards![7] |= 31 << 17,
        ["a suit that doesn't exist"] = save => save.Cards = [.. save.Cards!.Select(card => card | 3)],
        ["a rank that doesn't exist"] = save => save.Cards = [.. save.Cards!.Select(card => Card.GetCard(card).Rank == CardRank.A ? card | 3 << 4 : card)],
        ["an overfull foundation"] = save => save.Cards = [.. save.Cards!.Select(card => card & ~(31 << 17))],
        ["every card face down"] = save => (save.Cards, save.Moves) = ([.. save.Cards!.Select(card => card & int.MaxValue)], []),
        ["every card in the stock"] = save => (save.Cards, save.Moves) = ([.. save.Cards!.Select((card, place) => card & 0x1FFFF | 18 << 17 | place << 22)], []),
        ["a move of no cards"] = save => save.Moves[0] = new() { SourceId = 8, TargetId = 9, Cards = [] },
        ["a move from nowhere"] = save => save.Moves.Add(new() { SourceId = 40, TargetId = 8, Cards = save.Moves[^1].Cards }),
        ["a move from a foundation"] = save => save.Moves[^1] = new() { SourceId = 0, TargetId = save.Moves[^1].TargetId, Cards = save.Moves[^1].Cards },
        ["a tableau opened like a stock"] = save => save.Moves.Add(new() { SourceId = 8, TargetId = 8, MoveType = MoveType.Open, Cards = save.Moves[^1].Cards }),
        ["a move of no kind"] = save => save.Moves.Add(new() { SourceId = 8, TargetId = 9, MoveType = (MoveType)9, Cards = save.Moves[^1].Cards }),
        ["a run that never went home"] = save => save.Moves.Add(new() { SourceId = 8, TargetId = 0, MoveType = MoveType.AutoMove, Cards = save.Cards![..13] }),
        ["a deal that was never dealt"] = save => save.Moves.Add(new() { SourceId = 18, TargetId = 18, MoveType = MoveType.Distribute, Cards = save.Cards![..10] }),
        ["negative time"] = save => save.Stats!.TimeInSeconds = -1,
        ["moves that would overflow"] = save => save.Stats!.MovesCount = int.MaxValue,
        ["a joker that isn't there"] = save => save.Stats!.JokersCount = 1,
        ["an unknown mode"] = save => save.GameMode = (GameMode)9,
        ["a foreign key"] = save => save.SaveKey = "hints_count",
    };

    /// <summary>
    /// The two strings added at the end are no keys of Damages. They are stored as they stand in
    /// place of a save: one is no JSON, the other JSON of the wrong shape.
    /// </summary>
    public static TheoryData<string> DamageNames => [.. Damages.Keys, "no JSON at all", "{\"Cards\":\"none\"}"];

    [Theory]
    [MemberData(nameof(DamageNames))]
    public void A_damaged_save_is_set_aside_and_a_new_deal_begins(string damage)
    {
        using var game = new WholeGame();
        var deal = game.Start(games => games.StartNewHighScoreGame("test"));
        // Several entries change the first or the last move, so there must be some.
        game.Play(moves: 3);
        game.Host.Expect("JSON");
        game.Host.Do(() =>
        {
            var (saves, store) = (game.Get<GameSaveProvider>(), game.Get<IDataProvider>());
            saves.SaveGame(deal);
            var save = saves.GetSave("Random")!;
            // For the two raw strings the lookup gives null and nothing is invoked; the text
            // itself is stored below.
            Damages.GetValueOrDefault(damage)?.Invoke(save);
            if (Damages.ContainsKey(damage)) store.SetValue("Random", save);
            else store.SetValue("Random", damage);
            // The game can't write this null, nor would it write the space.
            var text = store.GetValue("Random", "").Replace("\"Cards\":[]", "\"Cards\": null");
            // The replacement matters for the move of no cards, whose empty array becomes null.
            // The odd space shows that the copy set aside is the stored text itself, since a save
            // that was read and written again would lose it.
            store.SetValue("Random", text);

            Assert.Null(saves.GetSave("Random")?.Cards);
            // A save that could be parsed but makes no sense goes to "Random_damaged", text that
            // could not be parsed to "Random.damaged".
            Assert.Equal(text, store.GetValue(Damages.ContainsKey(damage) ? "Random_damaged" : "Random.damaged", ""));
        });
        var next = game.Start(games => games.ContinueOrStartHighScoreGame("test"));
        // No moves and the state Start show that a new deal was begun, not the old one continued.
        Assert.Equal((GameState.Start, 0), (next.State, next.Moves.Count));
    }

    /// <summary>
    /// The first and third rows put null in place of a list and move the real content to an unknown
    /// property, "Lost". The second puts a null among the moves. Lost moves cost just the moves, a
    /// null among three leaves 3, and missing scores leave the moves alone.
    /// </summary>
    [Theory]
    [InlineData("\"Moves\":[", "\"Moves\":null,\"Lost\":[", 0)]
    [InlineData("\"Moves\":[", "\"Moves\":[null,", 3)]
    [InlineData("\"AppliedScores\":[", "\"AppliedScores\":null,\"Lost\":[", 3)]
    public void A_null_beside_sound_cards_does_not_cost_the_deal(string sound, string spoilt, int movesKept)
    {
        using var game = new WholeGame();
        var deal = game.Start(games => games.StartNewRandom("test"));
        game.Play(moves: 3);
        game.Host.Do(() =>
        {
            var store = game.Get<IDataProvider>();
            game.Get<GameSaveProvider>().SaveGame(deal);
            // The text is altered in the store itself, because the nulls can't be expected from
            // saving a GameSave.
            store.SetValue("Random", store.GetValue("Random", "").Replace(sound, spoilt));
        });
        var save = Saved(game)!;
        Assert.Equal(deal.Cards, save.Cards);
        Assert.Equal((GameMode.Random, movesKept), (save.GameMode, save.Moves.Count));
    }

    [Fact]
    public void No_save_of_a_deal_that_was_really_played_counts_as_damaged()
    {
        using var game = new WholeGame();
        var deal = game.Start(games => games.StartNewHighScoreGame("test"));
        // Play returns false once the deal is over, so each position with a move still to come is
        // saved and read back through the same checks that reject damaged saves.
        while (game.Play(moves: 1))
        {
            game.Host.Do(() => game.Get<GameSaveProvider>().SaveGame(deal));
            Assert.NotNull(Saved(game));
        }
        // Guards the test itself: without a deal from the stock and a finished run among the
        // moves, the loop would have left the hardest cases untried.
        Assert.Superset(new HashSet<MoveType> { MoveType.Distribute, MoveType.AutoMove }, deal.Moves.Select(move => move.MoveType).ToHashSet());
    }

    [Fact]
    public void A_deal_is_saved_though_its_cards_never_lie_still()
    {
        using var game = new WholeGame(gameScene: TableScene.Build);
        var deal = game.Start(games => games.StartNewHighScoreGame("test"));
        var table = game.Get<GameController>();
        // The opening deal has to come to rest, so that the movement at the end stems from the
        // steps below.
        game.Host.Until(() => !table.AreCardsMoving);
        for (var step = 0; step < 10; step++)
        {
            // Each step deals from the stock and takes it back 0.1 seconds later, so the next
            // movement starts before the last has ended. A save that waited for the cards to rest
            // would not be written here.
            game.Host.Do(() => table.CardsMover.ApplyMove(table.Stock!.Column.GetMove(null)!));
            game.Host.Advance(0.1);
            game.Host.Do(table.Undo);
            game.Host.Advance(0.1);
        }
        Assert.True(table.AreCardsMoving);
        // The saved count may trail by up to 11 and may not run ahead.
        Assert.InRange(Saved(game)!.Stats!.MovesCount, deal.Stats.MovesCount - 11, deal.Stats.MovesCount);
    }

    [Fact]
    public void Saves_keep_up_with_the_deal_and_are_never_older_than_seconds()
    {
        using var game = new WholeGame();
        game.Start(games => games.StartNewRandom("test"));
        game.Play(moves: 2);
        game.Host.Advance(0.2);
        // After a move the save follows within 0.2 seconds, well before the periodic one that
        // keeps the time up to date.
        Assert.Equal(2, Saved(game)!.Moves.Count);
        game.Host.Advance(20);
        // No move was made in these 20 seconds, yet the saved time may lag by 5 at most, so time
        // alone must lead to a save too.
        Assert.InRange(game.Deal.Stats.TimeInSeconds - Saved(game)!.Stats!.TimeInSeconds, 0, 5);

        game.Play(moves: 1);
        game.Host.Focus(false);
        // A lost focus has to bring the third move into the save by the next step of the host,
        // without the usual wait.
        game.Host.Advance();
        Assert.Equal(3, Saved(game)!.Moves.Count);

        // The next deal has taken the save's place while the old table still fades out.
        game.Host.Do(() => game.Get<GamesManager>().StartNewRandom("test"));
        game.Host.Focus(true);
        game.Host.Focus(false);
        game.Host.Advance();
        // Losing focus wrote the deal before; here it must write nothing, or the old table would
        // put its deal back under the key that the next deal now owns.
        Assert.Null(Saved(game));
    }

    [Fact]
    public void Whenever_the_program_is_killed_the_disk_holds_the_deal_as_it_was_seconds_ago()
    {
        using var game = new WholeGame(gameScene: TableScene.Build);
        var deal = game.Start(games => games.StartNewHighScoreGame("test"));
        // Sixty steps of 0.4 seconds make 24 seconds. Moves fall on the steps 9, 12 and so on to
        // 57, which is one each 1.2 seconds.
        for (var step = 0; step < 60; step++)
        {
            game.Host.Do(() =>
            {
                // At first the cards are still being dealt.
                if (step > 6 && step % 3 == 0 && deal.State != GameState.Finished)
                    game.Get<GameController>().CardsMover.ApplyMove(game.NextMove);
            });
            game.Host.Advance(0.4);
            // The first game plays on after Kill, so each step gets a separate game over the disk
            // as it stood at that moment.
            using var killed = game.Kill();
            var save = Saved(killed)!;
            Assert.InRange(deal.Stats.TimeInSeconds - save.Stats!.TimeInSeconds, 0, 6);
            Assert.InRange(deal.Moves.Count - save.Moves.Count, 0, 3);
        }
        // Guards against a deal that ended early, which would leave little to compare.
        Assert.True(deal.Moves.Count > 10);
    }

    /// <summary>It may have been closed while the last card was still flying.</summary>
    [Fact]
    public void A_deal_that_comes_back_without_moves_is_lost()
    {
        using var game = new WholeGame(gameScene: TableScene.Build);
        // This is the position after the one move in OneMoveToLose: the 4 lies on the 5, and no
        // last card fits on another.
        var deal = game.Continue(GameMode.HighScore,
            "QS TS KS", "QS TS KS", "8S 6S JS", "8S 6S JS", "5S 3S 9S", "4S 3S 9S", "2S AS 7S", "AS 7S", "2S", "5S 4S");
        game.Host.Advance(2);
        Assert.Equal((GameState.Finished, GameResult.Lost), (deal.State, deal.Result));
        // A lost deal is waited for on this screen too, although no move was made to bring it up.
        game.Host.WaitFor<WinScreenVcBase>();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(5000)]
    public void A_run_never_keeps_points_for_moves_that_a_crash_took_back_but_keeps_what_was_set_from_outside(int gift)
    {
        using var game = new WholeGame();
        game.Start(games => games.StartNewHighScoreGame("test"));
        game.Host.Do(() =>
        {
            var run = game.Get<HighScoreProvider>();
            run.InvokeOnTotalScoreChanged(gift);
            // The order makes the case: 30 points are in the saved deal, 5 more come after it, and
            // ForceSave then writes the store. The run's total must be brought back to what the
            // deal knows, so a gift of 5000 gives 5030 and not 5035, while the gift itself stays.
            run.ChangeScore(30, undoable: true);
            game.Get<GameSaveProvider>().SaveGame(game.Deal);
            run.ChangeScore(5, undoable: true);
            game.Get<IDataProvider>().ForceSave();
        });
        using var next = game.Kill();
        next.Start(games => games.ContinueLastHighScoreGame());
        Assert.Equal((30, gift + 30), (next.Deal.Stats.Score, next.Get<HighScoreProvider>().TotalScore));
    }

    [Fact]
    public void A_kill_in_the_moment_of_a_win_keeps_the_win()
    {
        using var game = new WholeGame();
        game.Start(games => games.StartNewHighScoreGame("test"));
        game.Host.Do(game.Get<DealFlow>().ForceWin);

        // No time passes between the win and the kill, so the win must be on disk by the time
        // ForceWin returns.
        using var next = game.Kill();
        var run = next.Get<HighScoreProvider>();
        // A fresh provider has to be initialised before its stage and total can be compared with
        // those of the killed game.
        next.Host.Do(() => run.Init(next.Get<HighscoreSecondChanceProvider>()));
        Assert.Equal((1, 2, game.Get<HighScoreProvider>().TotalScore), (next.Get<WinCountProvider>().Count, run.CurrentStage, run.TotalScore));
    }

    [Fact]
    public void A_save_of_version_2_10_goes_on()
    {
        using var game = new WholeGame();
        var deal = game.Start(games => games.StartNewHighScoreGame("test"));
        game.Host.Do(() =>
        {
            // This format is given no mode, save key or suits, so the provider must supply them on
            // reading: the key comes out as "Random", the mode as HighScore and the suits as one.
            var old = new GameSave_v2_10 { GameName = "Random", Cards = deal.Cards, Stats = new GameStats { MovesCount = 4 }, LevelNumber = deal.LevelNumber };
            game.Get<IDataProvider>().SetValue("Random", old);
            var save = game.Get<GameSaveProvider>().GetSave("Random")!;
            Assert.Equal((GameMode.HighScore, true, "Random", SuitsMode.Suits1), (save.GameMode, save.GameWasStarted, save.SaveKey, save.SuitsMode));
        });
        Assert.Equal(4, game.Start(games => games.ContinueLastHighScoreGame()).Stats.MovesCount);
    }

    [Fact]
    public void Version_1_1_0_is_carried_over_once()
    {
        using var game = new WholeGame();
        var deal = game.Start(games => games.StartNewHighScoreGame("test"));
        game.Host.Do(() =>
        {
            var (store, saves, run) = (game.Get<IDataProvider>(), game.Get<GameSaveProvider>(), game.Get<HighScoreProvider>());
            // Without this flag the store counts as not yet migrated, so the first Migrate does
            // its work.
            store.Delete<bool>("migration_from_v110_to_v120_completed");
            game.Host.Stage.Preferences.SetNumber("sounds_enabled", 0);
            store.SetValue("highscoreSuits1", 700);
            store.SetValue("Random", new GameSave_v2_10 { Cards = deal.Cards, AppliedScores = [5], Stats = new GameStats { Score = 5 } });
            Migrate();
            // The default passed is the opposite of what is expected, so a missing key would fail
            // the test. The same holds for the check after the second run.
            Assert.False(store.GetValue("sounds_enabled", true));
            Assert.Equal(700, run.GetHighScoreForPeriod(HighScorePeriod.AllTime));
            var save = saves.GetSave("Random")!;
            Assert.Equal((GameMode.HighScore, "Random", 5), (save.GameMode, save.SaveKey, save.Stats!.Score));

            store.SetValue("sounds_enabled", true);
            // The old record now differs from the first time; were it read again, 900 would
            // replace 700.
            store.SetValue("highscoreSuits1", 900);
            Migrate();
            Assert.True(store.GetValue("sounds_enabled", false));
            Assert.Equal(700, run.GetHighScoreForPeriod(HighScorePeriod.AllTime));

            void Migrate()
            {
                // A new controller each time means that the fact of having migrated can come from
                // the store alone, not from a field.
                var migration = new MigrationController(store, game.Host.Stage.Preferences);
                migration.BeforeInitializationMigrate();
                migration.PostInitializationMigrate(saves, run);
            }
        });
    }

    /// <summary>
    /// With 700 the old record is lower than the present 900, and with 0 there is none to speak of;
    /// neither may replace it.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(700)]
    public void A_migration_that_runs_again_leaves_the_records_the_run_and_its_deal(int oldRecord)
    {
        using var game = new WholeGame();
        game.Host.Do(() => game.Get<ISuitsModeProvider>().SuitsMode = SuitsMode.Suits2);
        var deal = game.Start(games => games.StartNewHighScoreGame("test"));
        game.Host.Do(() =>
        {
            var (store, saves, run) = (game.Get<IDataProvider>(), game.Get<GameSaveProvider>(), game.Get<HighScoreProvider>());
            run.SetAndSaveHighScore(HighScorePeriod.AllTime, 900);
            run.ChangeScore(30, undoable: true);
            saves.SaveGame(deal);
            var save = store.GetValue("Random", "");
            store.SetValue("highscoreSuits2", oldRecord);
            // The stored suits mode is made to disagree with the run, which must keep its Suits2
            // instead of following the store.
            store.SetValue("suits_mode", SuitsMode.Suits4);

            new MigrationController(store, game.Host.Stage.Preferences).PostInitializationMigrate(saves, run);

            Assert.Equal((900, deal.Stats.Score, SuitsMode.Suits2), (run.GetHighScoreForPeriod(HighScorePeriod.AllTime), run.TotalScore, run.CurrentSuitsMode));
            // The raw text is compared, so even a save rewritten with equal meaning but other
            // wording would fail.
            Assert.Equal(save, store.GetValue("Random", ""));
        });
    }

    /// <summary>
    /// The limit lies at about 900 seconds away. It holds when the game screen was in front at
    /// departure; with a popup on top, even 901 seconds lead back to the game.
    /// </summary>
    [Theory]
    [InlineData(899, true, CorvaneSceneManager.GameScene)]
    [InlineData(901, true, CorvaneSceneManager.MenuScene)]
    [InlineData(901, false, CorvaneSceneManager.GameScene)]
    public void A_long_absence_from_the_game_screen_leads_to_the_menu(int seconds, bool fromGameScreen, string scene)
    {
        using var game = new WholeGame(gameScene: TableScene.Build);
        game.Start(games => games.StartNewHighScoreGame("test"));
        game.Host.Advance(1);
        var windows = game.Get<WindowsManager>();
        // The popup has to be open before the window is minimised, since that moment decides.
        if (!fromGameScreen) game.Host.Do(() => windows.Open<LumoPopupController, LumoPopupData>(new("common_ok", "common_ok", "message", new("common_ok", null)), isPopup: true));
        game.Host.Advance(1);
        game.Host.Minimise();
        game.Host.Advance();
        // What was not left in time can't be too late: the departure counts, not the window found on return.
        if (!fromGameScreen)
            game.Host.Do(() => windows.Back());
        game.Host.Sleep(TimeSpan.FromSeconds(seconds));
        game.Host.Restore();
        game.Host.Advance(1);
        Assert.True(game.Host.Do(() => CorvaneSceneManager.IsCurrentScene(scene)));
        // Leaving sends a quit and returning a continue. Being taken to the menu adds a second
        // quit, so three events are expected there and two otherwise.
        string[] expected = ["g_game_quit", "g_game_continue", "g_game_quit"];
        Assert.Equal(expected[..(scene == CorvaneSceneManager.MenuScene ? 3 : 2)], game.Events.Select(sent => sent.Name).Where(name => name is "g_game_quit" or "g_game_continue"));
    }

    /// <summary>
    /// The key "Random" serves both random deals and high score runs. Reading goes through GetSave,
    /// so null means that there is no usable save.
    /// </summary>
    static GameSave? Saved(WholeGame game) => game.Host.Do(() => game.Get<GameSaveProvider>().GetSave("Random"));
}
