using System.Diagnostics;
using System.Text;
using System.Text.Json;
using Corvane.Game.Engine;
using Microsoft.Data.Sqlite;

namespace Corvane.Workshop.Levels;

/// <summary>
/// Makes all levels of the game: shuffles that a search has won, each with the share of games that people would win.
/// The same levels come out on every machine, however many threads work on them.
/// </summary>
static class LevelsCommand
{
    /// <summary>A level on its way into the game.</summary>
    sealed record Level(Deal Deal, Step[] Solution)
    {
        public int Wins;

        /// <summary>The percentage of games won, in whole tens and at least 10; high is easy.</summary>
        public int Category => Math.Max(10, (Wins * 100 + Games / 2) / Games / 10 * 10);
    }

    const int GamesPerPlayer = 16;
    const int SolutionsKept = 40;

    /// <summary>The first shuffle tried in place of one too hard, far beyond all others.</summary>
    const int FirstReplacement = 100_000;

    // Tuned on some ten thousand shuffles of four suits. Following 200 positions at a time, the search wins four in five of them.
    static readonly Taste SearchTaste = new(74, 19, 6, 47, 16, 48, 152, 2074, [0, 47, 104, 171, 200, 224]);

    // Tuned for not knowing the face-down cards: turning one up is worth more than tidy runs.
    static readonly Taste PlayerTaste = new(40, 4, 5, 8, 4, 0, 24, 701, [0, 98, 200, 300, 400, 481]);

    static readonly int[] Widths = [40, 200, 1000, 5000];

    static int Games => GamesPerPlayer * 3;

    static Player[] NewPlayers() =>
        [new(15, 0.75, PlayerTaste), new(30, 0.85, PlayerTaste), new(80, 0.95, PlayerTaste)];

    /// <param name="threads">How many threads may work on it.</param>
    public static int Run(int threads)
    {
        var levels = new List<Level>();
        foreach (var (suits, count) in new[]
        {
            (1, SpiderLevelsConstants.NumOf1SuitsLevels),
            (2, SpiderLevelsConstants.NumOf2SuitsLevels),
            (4, SpiderLevelsConstants.NumOf4SuitsLevels),
        })
        {
            var watch = Stopwatch.StartNew();
            var shuffles = 0;
            var block = Solve(suits, count, ref shuffles, threads);
            var solved = watch.Elapsed;
            Measure(block, threads);
            levels.AddRange(block);
            Console.WriteLine($"{suits} suits: {block.Count} levels, {shuffles - count} shuffles given up on, {solved:m\\:ss} to solve, "
                + $"{watch.Elapsed - solved:m\\:ss} to measure; {block.Average(level => level.Wins * 100.0 / Games):0} % of games won");
            Console.WriteLine("  " + string.Join(", ", block.CountBy(level => level.Category).OrderBy(pair => pair.Key)
                .Select(pair => $"{pair.Value} in {pair.Key}")));
        }
        // Chosen first, so that no day gets another level.
        var daily = DailyLevels(levels);
        ReplaceTooHard(levels, suits: 1, tooHard: 20, easiest: 40, threads);
        ReplaceTooHard(levels, suits: 2, tooHard: 10, easiest: 50, threads);
        if (levels.FindIndex(level => !Referee.Approves(level.Deal.ToString(), level.Solution)) is >= 0 and var wrong)
        {
            Console.Error.WriteLine($"The solution of level {wrong + 1} breaks the rules.");
            return 1;
        }
        Write(levels, daily);
        return 0;
    }

    /// <summary>Wins shuffles one after another until there are enough; a shuffle that no search wins is left out.</summary>
    /// <param name="shuffle">The number of the first one, and then of the next after the last.</param>
    static List<Level> Solve(int suits, int count, ref int shuffle, int threads)
    {
        var levels = new List<Level>(count);
        while (levels.Count < count)
        {
            var solved = new Level?[count - levels.Count];
            var first = shuffle;
            Parallel.For(0, solved.Length, new ParallelOptions { MaxDegreeOfParallelism = threads },
                () => Widths.Select(width => new Solver(width, SearchTaste)).ToArray(),
                (i, _, solvers) =>
                {
                    var deal = Deal.Shuffle(suits, Seed(suits, first + i));
                    if (solvers.Select(solver => solver.Solve(deal)).FirstOrDefault(steps => steps != null) is { } solution)
                        solved[i] = new Level(deal, solution);
                    return solvers;
                }, _ => { });
            shuffle += solved.Length;
            levels.AddRange(solved.OfType<Level>());
        }
        return levels;
    }

    static void Measure(List<Level> levels, int threads) =>
        Parallel.For(0, levels.Count, new ParallelOptions { MaxDegreeOfParallelism = threads }, NewPlayers, (i, _, players) =>
        {
            var dice = new Dice(Seed(levels[i].Deal.Suits, i) + 1);
            levels[i].Wins = players.Sum(player => Enumerable.Range(0, GamesPerPlayer).Count(_ => player.Wins(levels[i].Deal, dice)));
            return players;
        }, _ => { });

    /// <summary>
    /// Many shuffles are too hard for every stage of a run, which would then deal the same few levels again and again. Others that a
    /// stage asks for take the places of those, and all the rest keep theirs: saved games refer to them.
    /// </summary>
    static void ReplaceTooHard(List<Level> levels, int suits, int tooHard, int easiest, int threads)
    {
        const int hardest = 30, batch = 1000;
        var places = new Queue<int>(Enumerable.Range(0, levels.Count).Where(i => levels[i].Deal.Suits == suits && levels[i].Category <= tooHard));
        Console.WriteLine($"{suits} suits: {places.Count} levels are too hard");
        for (var shuffle = FirstReplacement; places.Count > 0;)
        {
            var more = Solve(suits, batch, ref shuffle, threads);
            Measure(more, threads);
            foreach (var level in more.Where(level => level.Category >= hardest && level.Category <= easiest).Take(places.Count))
                levels[places.Dequeue()] = level;
        }
    }

    static ulong Seed(int suits, int number) => (ulong)suits * 1_000_000_000 + (ulong)number * 1_000;

    static void Write(List<Level> levels, int[] daily)
    {
        WriteDatabase(levels, "assets/levels/game_spider_data.db");
        var entries = levels.Select((level, i) =>
            $$"""{"Id":{{i + 1}},"LevelId":{{i + 1}},"Category":{{level.Category}},"CategoryDraw3":{{level.Category}}}""");
        File.WriteAllText("assets/Configs/winrate_spider.json", "{\"Levels\":[\n" + string.Join(",\n", entries) + "\n]}\n");
        File.WriteAllText("assets/Configs/SpiderDailyChallengeConfig.json",
            "{\"_levelsIds\":" + JsonSerializer.Serialize(daily) + "}\n");

        var solutions = new StringBuilder();
        foreach (var block in levels.Select((level, i) => (Id: i + 1, level.Deal.Suits, level.Solution)).GroupBy(level => level.Suits))
            foreach (var (id, _, steps) in block.Take(SolutionsKept))
                solutions.Append(id).Append(' ').AppendJoin(' ', steps).Append('\n');
        File.WriteAllText("tests/Game/Session/solutions.txt", solutions.ToString());
    }

    static void WriteDatabase(List<Level> levels, string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.Delete(path);
        using var connection = new SqliteConnection($"Data Source={path};Pooling=False");
        connection.Open();
        using var transaction = connection.BeginTransaction();
        using var command = connection.CreateCommand();
        command.CommandText = "CREATE TABLE SpiderRandomLevels (id INTEGER PRIMARY KEY AUTOINCREMENT, date TEXT, numOfSuits INTEGER)";
        command.ExecuteNonQuery();
        command.CommandText = "INSERT INTO SpiderRandomLevels (date, numOfSuits) VALUES ($date, $suits)";
        var date = command.Parameters.Add("$date", SqliteType.Text);
        var suits = command.Parameters.Add("$suits", SqliteType.Integer);
        foreach (var level in levels)
        {
            date.Value = level.Deal.ToString();
            suits.Value = level.Deal.Suits;
            command.ExecuteNonQuery();
        }
        transaction.Commit();
    }

    /// <summary>
    /// Chooses a level for each day of the year. A cup needs every day of its month, so they are easy: one suit, from easy to
    /// fair, and each third day two suits of the easier sort.
    /// </summary>
    static int[] DailyLevels(List<Level> levels)
    {
        var ids = levels.Select((level, i) => (Id: i + 1, level.Deal.Suits, level.Category)).ToList();
        var oneSuit = new Queue<int>(ids.Where(level => level.Suits == 1 && level.Category >= 60).Select(level => level.Id));
        var twoSuits = new Queue<int>(ids.Where(level => level.Suits == 2 && level.Category >= 40).Select(level => level.Id));
        return [.. Enumerable.Range(1, 366).Select(day => (day % 3 == 0 ? twoSuits : oneSuit).Dequeue())];
    }
}
