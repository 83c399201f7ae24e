using System.Collections.Concurrent;
using System.Diagnostics;

namespace Corvane.Workshop.Roaming;

/// <summary>Lets many random players loose on the whole game, and prints what they did and found.</summary>
static class RoamCommand
{
    const int StepsEach = 2000;

    /// <param name="numbers">How many players, the seed of the first, and how many play at once; each may be left out.</param>
    public static int Run(int[] numbers)
    {
        var seeds = Enumerable.Range(numbers.ElementAtOrDefault(1), numbers is [var players, ..] ? players : 500);
        var threads = numbers is [_, _, var count] ? count : Environment.ProcessorCount;
        var reports = new ConcurrentBag<RoamReport>();
        var watch = Stopwatch.StartNew();
        // A player holds a thread while the game works on others.
        ThreadPool.SetMinThreads(8 * threads, 8 * threads);
        Parallel.ForEach(Partitioner.Create(seeds, EnumerablePartitionerOptions.NoBuffering), new() { MaxDegreeOfParallelism = threads }, seed =>
        {
            var report = RandomPlayer.Roam(seed, StepsEach);
            reports.Add(report);
            Console.WriteLine(report.Finding == null
                ? $"Seed {seed}: {report.Steps} steps, {report.Counts["won: deals"]} deals, {report.Counts["won: cups"]} cups, {report.Counts["won: trophies"]} trophies"
                : $"Seed {seed}, step {report.Steps}: {report.Finding}\n");
        });
        return Summarise(reports, watch.Elapsed);
    }

    /// <summary>Plays one player again, and prints every step.</summary>
    public static int Replay(int seed)
    {
        var watch = Stopwatch.StartNew();
        var report = RandomPlayer.Roam(seed, StepsEach, Console.WriteLine);
        Console.WriteLine(report.Finding);
        return Summarise([report], watch.Elapsed);
    }

    static int Summarise(IReadOnlyCollection<RoamReport> reports, TimeSpan time)
    {
        foreach (var kind in reports.SelectMany(report => report.Counts).GroupBy(count => count.Key).OrderBy(kind => kind.Key, StringComparer.Ordinal))
            Console.WriteLine($"{kind.Sum(count => count.Value),9:N0}  {kind.Key}");
        var findings = reports.Count(report => report.Finding != null);
        Console.WriteLine($"{reports.Count} players took {reports.Sum(report => report.Steps):N0} steps in {time.TotalSeconds:F0} s; findings: {findings}");
        return findings == 0 ? 0 : 1;
    }
}
