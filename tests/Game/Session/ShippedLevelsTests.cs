/*
 * Holds the shipped Spider data to its own rules and to the game that uses it. The level table is
 * read once from the SQLite file into a shared list, which is then compared with the suit blocks
 * in SpiderLevelsConstants and with the JSON configs. A further test replays embedded solutions: a
 * nested level provider hands the listed cards to a HeadlessDeal, and each written step is turned
 * into a move, checked against the controller and played.
 */
using System.Text.Json;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Workshop.Play;
using Microsoft.Data.Sqlite;

namespace Corvane.Tests;

public class ShippedLevelsTests
{
    static readonly string Assets = Path.Combine(AppContext.BaseDirectory, "assets");
    /// <summary>
    /// Static fields are set in the order they are written, so this one must stay below Assets,
    /// which ReadLevels needs for its path.
    /// </summary>
    static readonly List<(int Id, string Text, int Suits)> Levels = ReadLevels();

    [Theory]
    [InlineData(SuitsMode.Suits1)]
    [InlineData(SuitsMode.Suits2)]
    [InlineData(SuitsMode.Suits4)]
    public void Levels_are_won_by_the_solutions_kept_for_them(SuitsMode suitsMode)
    {
        using var file = new StreamReader(typeof(ShippedLevelsTests).Assembly.GetManifestResourceStream("solutions")!);
        // A line holds a level number and then its steps, parted by single spaces. Only line feeds
        // part the lines, so a carriage return would stay in the text of the last step.
        var solutions = file.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split(' '))
            .Where(line => SpiderLevelsConstants.GetSuits(int.Parse(line[0])) == suitsMode).ToList();
        // Without a minimum, an empty resource or a filter that matches nothing would let the loop
        // below pass without playing a single deal.
        Assert.True(solutions.Count >= 24);
        foreach (var solution in solutions)
        {
            var level = new Level(int.Parse(solution[0]));
            var game = new GameBuilder().With(ETypeScore.SpiderHighScore).WithGameStartPlacement("test").WithSaveKey("test").Create();
            var deal = new HeadlessDeal(game, level);
            foreach (var step in solution[1..])
                Play(deal, step);
            Assert.True(deal.IsWon, $"Level {level.LevelNumber} is not won.");
        }
    }

    [Fact]
    public void Each_level_is_two_whole_packs_in_the_block_of_its_suits()
    {
        // The ids must run from 1 without gaps and in order, because Level.GetCards finds its row
        // at index id - 1.
        Assert.Equal(Enumerable.Range(1, SpiderLevelsConstants.NumOfLevels), Levels.Select(level => level.Id));
        Assert.All(Levels, level =>
        {
            Assert.Equal((int)SpiderLevelsConstants.GetSuits(level.Id), level.Suits);
            var kinds = DealText.ParseCards(level.Text).CountBy(card => card).ToList();
            // Both checks together give 104 cards: one suit means 13 kinds of 8 cards, two suits
            // 26 kinds of 4, four suits 52 kinds of 2.
            Assert.Equal(13 * level.Suits, kinds.Count);
            Assert.All(kinds, kind => Assert.Equal(8 / level.Suits, kind.Value));
        });
        Assert.Equal(Levels.Count, Levels.DistinctBy(level => level.Text).Count());
    }

    [Theory]
    [InlineData(SuitsMode.Suits1, 36)]
    [InlineData(SuitsMode.Suits2, 36)]
    [InlineData(SuitsMode.Suits4, 0)]
    public void Every_stage_draws_from_hundreds_of_levels_in_all_categories_that_it_asks_for(SuitsMode suitsMode, int leastInCategory)
    {
        var entries = ReadConfig("winrate_spider").GetProperty("Levels").EnumerateArray()
            .Select(entry => (Id: entry.GetProperty("LevelId").GetInt32(), Category: entry.GetProperty("Category").GetInt32())).ToList();
        // Compares sequences, so the config must list the same ids as the database, in the same
        // order and without repeats.
        Assert.Equal(Levels.Select(level => level.Id), entries.Select(entry => entry.Id));

        var counts = entries.Where(entry => SpiderLevelsConstants.GetSuits(entry.Id) == suitsMode).CountBy(entry => entry.Category).ToDictionary();
        for (var stage = 1; stage <= 10; stage++)
        {
            var categories = ReadConfig("RemoteValues").GetProperty($"winrate{(int)suitsMode}_stage{stage}").GetString()!.Split(';');
            // A category without levels is supplied as 0 instead of throwing. That fails where at
            // least 36 are asked for, but passes with four suits, where the least is 0 and only
            // the sum of 750 counts.
            var supply = categories.Select(category => counts.GetValueOrDefault(int.Parse(category))).ToList();
            Assert.True(supply.Sum() >= 750 && supply.Min() >= leastInCategory, $"Stage {stage} draws from {string.Join(" + ", supply)} levels.");
        }
    }

    [Fact]
    public void Each_day_of_a_leap_year_has_a_level_of_its_own()
    {
        var ids = ReadConfig("SpiderDailyChallengeConfig").GetProperty("_levelsIds").EnumerateArray().Select(id => id.GetInt32()).ToList();
        Assert.Equal(366, ids.Distinct().Count());
        Assert.All(ids, id => Assert.InRange(id, 1, SpiderLevelsConstants.NumOfLevels));
    }

    static void Play(HeadlessDeal deal, string step)
    {
        var move = WrittenStep.ToMove(step, deal.Game);
        // A move from the Waste skips both checks, since && binds tighter than || and the right
        // side is then not evaluated. The check has to come before the move is played, while the
        // table is still as the step found it.
        Assert.True(move.Source is Waste || deal.Controller.CanTakeCard(move.FirstCard!) && deal.Controller.CanMove(move, move.Target));
        deal.Play(move);
    }

    /// <summary>
    /// The returned element reads from its document, so disposing of the document here would make
    /// the element throw when it is used.
    /// </summary>
    static JsonElement ReadConfig(string name)
        => JsonDocument.Parse(File.ReadAllText(Path.Combine(Assets, "Configs", name + ".json"))).RootElement;

    static List<(int, string, int)> ReadLevels()
    {
        // Read-only mode makes a missing file an error instead of creating an empty database, and
        // without pooling the file is let go when the connection closes.
        using var connection = new SqliteConnection($"Data Source={Path.Combine(Assets, "levels", "game_spider_data.db")};Mode=ReadOnly;Pooling=False");
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = "SELECT id, date, numOfSuits FROM SpiderRandomLevels ORDER BY id";
        using var reader = command.ExecuteReader();
        var levels = new List<(int, string, int)>();
        while (reader.Read())
            levels.Add((reader.GetInt32(0), reader.GetString(1), reader.GetInt32(2)));
        return levels;
    }

    sealed class Level(int id) : ILevelDataProvider
    {
        public int LevelNumber => id;

        public List<CardDataModel> GetCards()
        {
            var cards = DealText.ParseCards(Levels[id - 1].Text);
            // The deal takes the cards in the opposite order to the text, so without this the
            // written solutions would meet a different table.
            cards.Reverse();
            return cards;
        }

        public void SelectRandomLevel() { }

        public void SetLevelNumber(int levelNum) { }
    }
}
