/*
 * Checks where Spider levels come from: the developer's test deals, the level database and the
 * choice by win rate in a high score run. Tests that need settings or a database write them into
 * the temporary folder before the code that reads them is built. The helper Deal reads one level
 * straight from a database path, while the tests of a run go through a WholeGame, with remote
 * settings narrowing the choice. Error events are compared exactly, so the event list is cleared
 * once preparation is done.
 */
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Workshop.Play;
using Microsoft.Data.Sqlite;

namespace Corvane.Tests;

public sealed class LevelTests : IDisposable
{
    /// <summary>
    /// The test class is built anew for each case, rows of a theory included, so files of one case
    /// can't be seen by another.
    /// </summary>
    readonly TempFolder folder = new();

    public void Dispose() => folder.Dispose();

    [Theory]
    [InlineData(SuitsMode.Suits1, CardSuit.Spades)]
    [InlineData(SuitsMode.Suits2, CardSuit.Spades | CardSuit.Diamonds)]
    [InlineData(SuitsMode.Suits4, CardSuit.Spades | CardSuit.Diamonds | CardSuit.Hearts | CardSuit.Clubs)]
    public void A_developers_deal_is_a_whole_deck_of_the_chosen_suits(SuitsMode suits, CardSuit signs)
    {
        // The suits mode is set before the provider deals, since the cards depend on it.
        var levels = new SpiderTestLevelsDataProvider(new SuitsModeProvider(new MemoryStore()) { SuitsMode = suits });
        var game = new HeadlessDeal(new GameBuilder().WithGameStartPlacement("test").WithSaveKey("test").Create(), levels).Game;

        Assert.True(DealText.IsWholeDeck(levels.GetCards()));
        // CardSuit values are flags, so folding them with | gives the set of suits that occur,
        // whatever their number and order.
        Assert.Equal(signs, levels.GetCards().Aggregate(CardSuit.None, (seen, card) => seen | card.CardSuit));
        // The mode is checked twice: as the game states it and as it is worked out from the
        // serialized cards alone.
        Assert.Equal((suits, suits), (game.SuitsMode, SpiderLevelsConstants.GetSuitsModeFromSerializedCards(game.Cards)));
    }

    [Fact]
    public void A_damaged_level_gives_way_to_another_and_is_reported()
    {
        using var game = new WholeGame();
        var path = folder.File("levels.db");
        // Both a file that is missing and one that holds plain text have to end in
        // InvalidDataException, not in a substitute level. The substitute is for a readable
        // database with one bad row.
        Assert.Throws<InvalidDataException>(() => Deal(game, path, 6001));
        File.WriteAllText(path, "This is no database.");
        Assert.Throws<InvalidDataException>(() => Deal(game, path, 6001));
        File.Delete(path);

        // Two suits of 13 codes are 26 cards, and four times that makes the 104 of a whole Spider
        // deck.
        var whole = string.Join(',', Enumerable.Repeat("a0,20,30,40,50,60,70,80,90,10,j0,d0,k0,a1,21,31,41,51,61,71,81,91,11,j1,d1,k1", 4));
        using (var connection = new SqliteConnection($"Data Source={path};Pooling=False"))
        {
            connection.Open();
            using var command = connection.CreateCommand();
            // The recursive query fills the ids 6002 to 7822 with the whole deck, so whichever
            // substitute is drawn can be dealt. The row 6001 holds three cards and is the one
            // asked for.
            command.CommandText = """
                CREATE TABLE SpiderRandomLevels (id INTEGER PRIMARY KEY, date TEXT, numOfSuits INTEGER);
                WITH RECURSIVE ids(id) AS (SELECT 6002 UNION ALL SELECT id + 1 FROM ids WHERE id < 7822)
                INSERT INTO SpiderRandomLevels SELECT id, $whole, 2 FROM ids;
                INSERT INTO SpiderRandomLevels VALUES (6001, 'a0,20,30', 2);
                """;
            command.Parameters.AddWithValue("$whole", whole);
            command.ExecuteNonQuery();
        }
        game.Events.Clear();
        var (level, cards) = Deal(game, path, 6001);
        Assert.InRange(level, 6002, 7822);
        // The last code of the text, k1, is dealt first, hence the king of diamonds in front.
        Assert.Equal((104, new CardDataModel(CardSuit.Diamonds, CardRank.K)), (cards.Count, cards[0]));
        // The error names the level that was asked for, while LevelNumber already tells the
        // substitute.
        Assert.Equal(["level not found id = 6001"], game.Events.Select(sent => sent.Values["error_message"]));
    }

    /// <summary>
    /// The last three rows hold settings that can't be used: 85, a trailing semicolon and no value.
    /// Each leads to a built-in category for that stage (80, 50 and 30) and to an error that quotes
    /// the setting.
    /// </summary>
    [Theory]
    [InlineData(1, "90;90", 90, null)]
    [InlineData(12, "100", 100, null)]
    [InlineData(1, "85", 80, "invalid winRate: 85")]
    [InlineData(3, "80;", 50, "invalid winRate: 80;")]
    [InlineData(4, null, 30, "invalid winRate: non-valid value")]
    public void A_stage_draws_levels_as_hard_as_it_asks_for(int stage, string? winRate, int leastCategory, string? error)
    {
        var remote = folder.File("remote.json");
        // Stages above 10 share the setting of stage 10, so stage 12 reads winrate1_stage10.
        File.WriteAllText(remote, winRate == null ? "{}" : $$"""{ "winrate1_stage{{Math.Min(stage, 10)}}": "{{winRate}}" }""");
        using var game = new WholeGame(options: new StartOptions { RemoteFile = remote });
        var categories = ResourcesLoader.LoadAsset<LevelsSequenceData>("Configs/winrate_spider")!.Levels.ToDictionary(level => level.LevelId, level => level.Category);
        game.Host.Do(() =>
        {
            // A stage can't be set directly; each win raises it until the wanted one is reached.
            // For stage 1 the loop does nothing.
            while (game.Get<HighScoreProvider>().CurrentStage < stage)
                game.Get<HighScoreProvider>().OnStageFinished(won: true);
            game.Events.Clear();
            var last = 0;
            for (var i = 0; i < 20; i++)
            {
                var level = game.Get<HighScoreLevelProvider>().ChooseLevel(game.Host.Stage.Random);
                Assert.NotEqual(last, level);
                // Both ends count: a win rate of 90 allows the categories 90 to 100.
                Assert.InRange(categories[level], leastCategory, leastCategory + 10);
                last = level;
            }
        });
        // Each of the 20 draws may report the same bad setting, so repeats are folded before
        // comparing.
        Assert.Equal(error == null ? [] : [error], game.Events.Select(sent => sent.Values["error_message"]).Distinct());
    }

    [Theory]
    [InlineData("win")]
    [InlineData("lose")]
    [InlineData("give up")]
    [InlineData("kill, continue, win")]
    [InlineData("win, kill")]
    [InlineData("lose, kill")]
    [InlineData("kill, give up")]
    public void A_run_never_deals_the_same_level_twice_running(string steps)
    {
        // Only two levels are as easy as that.
        var remote = folder.File("remote.json");
        // Six deals with at most one win each reach stage 6 at the latest when the last is dealt,
        // so six settings cover the run.
        File.WriteAllText(remote, $"{{ {string.Join(", ", Enumerable.Range(1, 6).Select(stage => $"\"winrate2_stage{stage}\": \"100\""))} }}");
        // No using here, because Take puts another game into this variable after a kill; the last
        // one is disposed by hand below.
        var game = new WholeGame(options: new StartOptions { RemoteFile = remote });
        game.Host.Do(() => game.Get<ISuitsModeProvider>().SuitsMode = SuitsMode.Suits2);
        var levels = new List<int>();
        for (var deal = 0; deal < 6; deal++)
        {
            levels.Add(game.Start(games => games.ContinueOrStartHighScoreGame("test")).LevelNumber);
            foreach (var step in steps.Split(", ")) Take(step);
        }
        game.Dispose();
        // Zip pairs each level with its successor: a, b, c gives (a, b) and (b, c).
        Assert.DoesNotContain(levels.Zip(levels.Skip(1)), pair => pair.First == pair.Second);

        void Take(string step)
        {
            switch (step)
            {
                case "win":
                    game.Host.Do(game.Get<DealFlow>().ForceWin);
                    break;
                case "lose":
                    game.Host.Do(game.Get<DealFlow>().ForceLost);
                    break;
                case "give up":
                    game.Start(games => games.StartNewHighScoreGame("test"));
                    break;
                case "continue":
                    game.Start(games => Assert.True(games.ContinueLastHighScoreGame()));
                    break;
                case "kill":
                    // Saves reach the disk with a delay of seconds, so time must pass for the kill
                    // to leave this deal behind.
                    game.Host.Advance(6);
                    // The successor is taken from the old game before that is disposed, and the
                    // captured variable then moves on to it.
                    var next = game.Kill();
                    game.Dispose();
                    game = next;
                    break;
            }
        }
    }

    static (int Level, List<CardDataModel> Cards) Deal(WholeGame game, string path, int level) => game.Host.Do(() =>
    {
        var levels = new LevelDataProvider(new DBSpiderRandomLevels(path), () => 1, game.Host.Stage.Random, game.Get<EventManagerCorvane>());
        levels.SetLevelNumber(level);
        var cards = levels.GetCards();
        // The number is read after the cards, so that it belongs to the deal really given when a
        // damaged level was replaced.
        return (levels.LevelNumber, cards);
    });
}
