using System.Diagnostics;
using Corvane.Game.Engine;
using Corvane.Workshop.Play;

namespace Corvane.Workshop.Bench;

/// <summary>How long the patience engine keeps a frame waiting.</summary>
static class EngineBench
{
    const int CrowdedTableaux = 90;
    const int Tries = 3;

    public static void Run(TextWriter output)
    {
        MeasureHints(deals: 50);
        var hints = MeasureHints(deals: 500);
        hints.Times.Sort();
        output.WriteLine($"hint, four suits, {CrowdedTableaux} cards or more on the tableaux, {hints.Times.Count} positions: "
            + $"median {hints.Times[hints.Times.Count / 2]:F3} ms, worst {hints.Times[^1]:F3} ms, {hints.Bytes / hints.Times.Count} bytes");

        MeasureSearches(deals: 50);
        var (atOnce, inAll) = MeasureSearches(deals: 500);
        output.WriteLine($"hint without a stock, two suits, {atOnce.Count} positions: worst {atOnce.Max():F3} ms; the longest search ended after {inAll:F0} ms, on another thread");

        MeasureMove(rounds: 10_000);
        var (microseconds, bytes) = MeasureMove(rounds: 100_000);
        output.WriteLine($"move applied and undone: {microseconds:F2} µs, {bytes} bytes");
    }

    /// <summary>Asks for a hint wherever a deal leads, and keeps the times of the crowded positions that still have a stock.</summary>
    static (List<double> Times, long Bytes) MeasureHints(int deals)
    {
        var (times, bytes) = (new List<double>(), 0L);
        for (var seed = 0; seed < deals; seed++)
        {
            var deal = HeadlessDeal.Shuffled(SuitsMode.Suits4, seed);
            do
            {
                if (!HasStock(deal) || deal.Game.ColumnProvider.GetColumns(ColumnType.Tableau).Sum(column => column.CardsCount) < CrowdedTableaux) continue;
                var before = GC.GetAllocatedBytesForCurrentThread();
                times.Add(MeasureHint(deal.Controller));
                bytes += (GC.GetAllocatedBytesForCurrentThread() - before) / Tries;
            } while (deal.PlayHint());
        }
        return (times, bytes);
    }

    /// <summary>
    /// Asks for a hint wherever the stock is empty and the useful moves may be used up. Returns how long each answer took,
    /// and how long the slowest search needed for its final one.
    /// </summary>
    static (List<double> AtOnce, double InAll) MeasureSearches(int deals)
    {
        var (atOnce, inAll) = (new List<double>(), 0.0);
        for (var seed = 0; seed < deals; seed++)
        {
            var deal = HeadlessDeal.Shuffled(SuitsMode.Suits2, seed);
            do
            {
                if (HasStock(deal)) continue;
                var start = Stopwatch.GetTimestamp();
                deal.Hints.GetHint();
                atOnce.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                deal.Hints.Search?.Wait();
                inAll = Math.Max(inAll, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            } while (deal.PlayHint());
        }
        return (atOnce, inAll);
    }

    /// <summary>The shortest of a few tries: the others tell what else the machine was doing.</summary>
    static double MeasureHint(CoreGameController controller)
    {
        var shortest = double.MaxValue;
        for (var i = 0; i < Tries; i++)
        {
            var hints = new SpiderHintProvider(controller);
            var start = Stopwatch.GetTimestamp();
            hints.GetHint();
            shortest = Math.Min(shortest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return shortest;
    }

    static bool HasStock(HeadlessDeal deal) => deal.Game.ColumnProvider.GetColumns(ColumnType.Waste)[0].CardsCount > 0;

    static (double Microseconds, long Bytes) MeasureMove(int rounds)
    {
        var deal = HeadlessDeal.Shuffled(SuitsMode.Suits4, 0);
        var move = deal.Hints.GetHint().Hints[0].Move;
        var before = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < rounds; i++)
        {
            deal.Controller.ApplyMove(move);
            deal.Controller.MoveExecutor.ApplyUndo(deal.Controller.GetUndoMove()!);
        }
        return (Stopwatch.GetElapsedTime(start).TotalMicroseconds / rounds, (GC.GetAllocatedBytesForCurrentThread() - before) / rounds);
    }
}
