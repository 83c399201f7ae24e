using System.Runtime.InteropServices;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>
/// Returns memory to the system: that of large pictures which have not been in view for a while, and that of pictures painted for earlier
/// window sizes. A resting stage allocates nothing, so the garbage collector would never run by itself.
/// Pictures are shared, so this is only for a stage that has the process to itself.
/// </summary>
sealed unsafe class MemoryReclaimer : IDisposable
{
    const double KeptSeconds = 10, RestSeconds = 3;
    const long GarbageBytes = 16 << 20;

    /// <summary>A picture that covers more of the window than this is large. Smaller ones, such as cards, may be needed at any moment.</summary>
    const float LargeShare = 0.04f;

    static readonly TimeSpan Delay = TimeSpan.FromSeconds(2);

    readonly Timer timer = new(_ => Reclaim());
    readonly List<WeakReference<Raster>> large = [];
    readonly Stage stage;
    long allocatedAtCollection;

    public MemoryReclaimer(Stage stage)
    {
        this.stage = stage;
        // By default glibc soon allocates whole pictures from the worker threads' heaps, which never shrink.
        const int mmapThreshold = -3, bytes = 128 << 10;
        if (TryFind("mallopt", out var setOption)) ((delegate* unmanaged<int, int, int>)setOption)(mmapThreshold, bytes);
        // Skia would keep up to 32 MB of blurred edges and halved pictures, most of them used once.
        SKGraphics.SetResourceCacheTotalByteLimit(3 << 20);
        stage.Screen.Resized += () => timer.Change(Delay, Timeout.InfiniteTimeSpan);
        stage.Screen.OnOrdered = raster =>
        {
            if (raster.Pixels > stage.Screen.Size.X * stage.Screen.Size.Y * LargeShare) large.Add(new(raster));
        };
    }

    /// <summary>The host calls it between frames.</summary>
    public void Step()
    {
        ReleaseOnePicture();
        // A full collection takes longer than a frame, so it waits until nothing moves.
        if (stage.Time.Real - stage.Screen.DrawnAt < RestSeconds || GC.GetTotalAllocatedBytes() - allocatedAtCollection < GarbageBytes) return;
        allocatedAtCollection = GC.GetTotalAllocatedBytes();
        timer.Change(TimeSpan.Zero, Timeout.InfiniteTimeSpan);
    }

    public void Dispose() => timer.Dispose();

    void ReleaseOnePicture()
    {
        var neededSince = Math.Min(stage.Screen.DrawnAt, stage.Time.Real - KeptSeconds);
        for (var i = 0; i < large.Count; i++)
        {
            if (large[i].TryGetTarget(out var raster) && (!raster.IsReady || raster.WantedAt >= neededSince)) continue;
            large.RemoveAt(i);
            raster?.Release();
            if (raster != null) Task.Run(Trim);
            return;
        }
    }

    static void Reclaim()
    {
        // Skia's objects free their pixels in finalizers; the second collection takes the objects themselves.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        SKGraphics.PurgeAllCaches();
        Trim();
    }

    static void Trim()
    {
        if (TryFind("malloc_trim", out var trim)) ((delegate* unmanaged<nuint, int>)trim)(0);
    }

    /// <summary>Finds a function of the GNU C library, on systems that have it.</summary>
    static bool TryFind(string name, out nint function) => NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), name, out function);
}
