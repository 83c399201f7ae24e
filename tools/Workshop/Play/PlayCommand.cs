/*
 * Plays the seeds from 0 up to the given number for each suits mode, one after another, and prints
 * one line of totals per mode.
 */
using System.Diagnostics;
using Corvane.Game.Engine;

namespace Corvane.Workshop.Play;

/// <summary>Plays shuffled deals to their end and back, and says how they went.</summary>
static class PlayCommand
{
    public static int Run(int deals)
    {
        foreach (var suitsMode in Enum.GetValues<SuitsMode>())
        {
            var watch = Stopwatch.StartNew();
            // ToList plays the deals once, inside the measured time; without it each total below
            // would play them again.
            var results = Enumerable.Range(0, deals).Select(seed => CheckedDeal.Play(suitsMode, seed)).ToList();
            Console.WriteLine($"{suitsMode}: {deals} deals, {results.Count(result => result.IsWon)} won, "
                + $"{results.Average(result => result.Progress):P0} of the cards home, {results.Average(result => result.Moves):F0} moves each, "
                + $"{watch.Elapsed.TotalSeconds:F1} s");
        }
        return 0;
    }
}
