using System.Diagnostics;
using Corvane.Game.Engine;

namespace Corvane.Workshop.Play;

/// <summary>Plays shuffled deals to their end by the game's own hints, and says how they went.</summary>
static class PlayCommand
{
    public static int Run(int deals)
    {
        foreach (var suitsMode in Enum.GetValues<SuitsMode>())
        {
            var watch = Stopwatch.StartNew();
            var (won, moves, home) = (0, 0, 0f);
            for (var seed = 0; seed < deals; seed++)
            {
                var deal = HeadlessDeal.Shuffled(suitsMode, seed);
                while (!deal.IsWon && deal.PlayHint())
                    moves++;
                won += deal.IsWon ? 1 : 0;
                home += deal.Game.Progress;
            }
            Console.WriteLine($"{suitsMode}: {deals} deals, {won} won, {home / deals:P0} of the cards home, "
                + $"{moves / deals} moves each, {watch.Elapsed.TotalSeconds:F1} s");
        }
        return 0;
    }
}
