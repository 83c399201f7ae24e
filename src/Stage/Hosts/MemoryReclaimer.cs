using System.Runtime.InteropServices;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>
/// Returns the memory of pictures painted for earlier window sizes to the system, once the resizing has ended.
/// A resting stage allocates nothing, so the garbage collector would never run by itself.
/// </summary>
sealed class MemoryReclaimer : IDisposable
{
    static readonly TimeSpan Delay = TimeSpan.FromSeconds(2);

    readonly Timer timer = new(_ => Reclaim());

    public MemoryReclaimer(Screen screen) => screen.Resized += () => timer.Change(Delay, Timeout.InfiniteTimeSpan);

    public void Dispose() => timer.Dispose();

    static unsafe void Reclaim()
    {
        // Skia's objects free their pixels in finalizers; the second collection takes the objects themselves.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        SKGraphics.PurgeAllCaches();

        // The GNU C library keeps freed memory until it is asked; others have no such function.
        if (NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out var trim)) ((delegate* unmanaged<nuint, int>)trim)(0);
    }
}
