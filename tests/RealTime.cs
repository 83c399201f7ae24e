using System.Diagnostics;
using Corvane.Stages;

namespace Corvane.Tests;

/// <summary>Waiting for what happens outside a stage: on other threads, in other programs.</summary>
static class RealTime
{
    /// <summary>After this, what is awaited counts as never coming. A machine that is busy with other things can take very long.</summary>
    public static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    /// <summary>Waits for a condition, and returns whether it came in time.</summary>
    public static async Task<bool> Comes(Func<bool> condition, TimeSpan patience)
    {
        for (var watch = Stopwatch.StartNew(); !condition(); await Task.Delay(50))
            if (watch.Elapsed > patience) return false;
        return true;
    }

    /// <summary>Runs frames until something outside the stage has happened; the stage's clock hardly moves meanwhile.</summary>
    public static void Await(this HeadlessHost host, Func<bool> condition)
    {
        var watch = Stopwatch.StartNew();
        var spin = new SpinWait();
        while (!host.Do(condition))
        {
            if (watch.Elapsed > Patience) throw new TimeoutException($"Nothing came.\n{host.Describe()}");
            host.Advance(1e-8);
            spin.SpinOnce();
        }
    }
}
