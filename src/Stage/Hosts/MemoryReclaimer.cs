using System.Runtime.InteropServices;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>
/// Returns the memory of pictures painted for earlier window sizes to the system, once the resizing has ended.
/// A resting stage allocates nothing, so the garbage collector would never run by itself.
/// </summary>
sealed unsafe class MemoryReclaimer : IDisposable
{
    static readonly TimeSpan Delay = TimeSpan.FromSeconds(2);

    readonly Timer timer = new(_ => Reclaim());

    public MemoryReclaimer(Screen screen)
    {
        // By default glibc soon allocates whole pictures from the worker threads' heaps, which never shrink.
        const int mmapThreshold = -3, bytes = 1 << 20;
        if (TryFind("mallopt", out var setOption)) ((delegate* unmanaged<int, int, int>)setOption)(mmapThreshold, bytes);
        screen.Resized += () => timer.Change(Delay, Timeout.InfiniteTimeSpan);
    }

    public void Dispose() => timer.Dispose();

    static void Reclaim()
    {
        // Skia's objects free their pixels in finalizers; the second collection takes the objects themselves.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        SKGraphics.PurgeAllCaches();
        if (TryFind("malloc_trim", out var trim)) ((delegate* unmanaged<nuint, int>)trim)(0);
    }

    /// <summary>Finds a function of the GNU C library, on systems that have it.</summary>
    static bool TryFind(string name, out nint function) => NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), name, out function);
}
