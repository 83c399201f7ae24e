using System.Diagnostics;

namespace Corvane.Stages;

/// <summary>Outlasts other programs that have a file open for a moment, such as a virus scanner or a backup. Windows doesn't replace such a file, and may not even read it.</summary>
public static class BusyFile
{
    static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(20);

    /// <summary>Does something with a file, again and again while it fails. After a second, or as many as are given, the failure counts, and is thrown.</summary>
    public static void Outlast(Action work, double seconds = 1)
    {
        for (var watch = Stopwatch.StartNew(); ; Thread.Sleep(Pause))
        {
            try
            {
                work();
                return;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException && watch.Elapsed.TotalSeconds < seconds)
            {
                // The next try may find it free.
            }
        }
    }
}
