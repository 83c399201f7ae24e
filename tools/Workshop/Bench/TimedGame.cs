using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using System.Runtime;
using Corvane.Game.App;
using Corvane.Stages;
using SkiaSharp;

namespace Corvane.Workshop.Bench;

/// <summary>Plays the game headless at the pace of a display, drawn on the processor, and prints how long its frames take.</summary>
sealed class TimedGame : IDisposable
{
    const int Width = 1280, Height = 800;
    const string SchedulerStatistics = "/proc/thread-self/schedstat";

    static readonly TimeSpan FrameLength = TimeSpan.FromSeconds(1 / 60.0);

    readonly SKSurface surface = SKSurface.Create(new SKImageInfo(Width, Height));
    readonly List<(TimeSpan Taken, TimeSpan Compiling)> frames = [];
    readonly TextWriter output;

    public TimedGame(TextWriter output, Action<Stage> start)
    {
        this.output = output;
        // A player needs longer to find a button than this takes.
        Precompiler.Start(typeof(CorvaneApp).Assembly).Wait();
        Host = new(Width, Height, start) { Canvas = surface.Canvas, IsRealTime = true };
    }

    public HeadlessHost Host { get; }

    /// <summary>Prints the times of the frames that <paramref name="play"/> runs.</summary>
    public void Measure(string what, Action play)
    {
        frames.Clear();
        var heldBefore = Host.FramesHeldBack;
        play();
        var sorted = frames.OrderBy(frame => frame.Taken).ToList();
        var late = sorted.Count(frame => frame.Taken > FrameLength);
        output.WriteLine($"  {what}: {late} of {sorted.Count} frames late, {Host.FramesHeldBack - heldBefore} waiting for a picture; median {sorted[sorted.Count / 2].Taken.TotalMilliseconds:0.0} ms, "
            + $"worst {sorted[^1].Taken.TotalMilliseconds:0.0} ms, of which {sorted[^1].Compiling.TotalMilliseconds:0.0} ms compiling");
    }

    public void Run(double seconds)
    {
        for (var frame = 0; frame < seconds / FrameLength.TotalSeconds; frame++) Frame();
    }

    public void RunUntil(Func<bool> condition)
    {
        while (!Host.Do(condition)) Frame();
    }

    public void Click(string path)
    {
        var place = Host.PlaceOf(Host.Find(path));
        Host.Press(place);
        Frame();
        Host.Release(place);
        Frame();
    }

    public void Drag(Vector2 from, Vector2 way, int steps)
    {
        Host.Press(from);
        Frame();
        for (var step = 1; step <= steps; step++)
        {
            Host.Move(from + way * step / steps);
            Frame();
        }
        Host.Release(from + way);
        Frame();
    }

    public void Wheel(Vector2 place, float notches) => Frame(() => Host.Wheel(place, notches));

    public void Escape() => Frame(() => Host.Type(Key.Escape));

    public void Dispose()
    {
        Host.Dispose();
        surface.Dispose();
    }

    /// <summary>Returns how long this thread has waited for a free processor. Linux counts that, so that a busy machine doesn't spoil the times.</summary>
    static TimeSpan GetTimeQueued() => File.Exists(SchedulerStatistics)
        ? TimeSpan.FromMicroseconds(long.Parse(File.ReadAllText(SchedulerStatistics).Split(' ')[1], CultureInfo.InvariantCulture) / 1000)
        : TimeSpan.Zero;

    void Frame() => Frame(() => Host.Advance());

    void Frame(Action run)
    {
        var compiled = JitInfo.GetCompilationTime(currentThread: true);
        var start = Stopwatch.GetTimestamp();
        var queued = GetTimeQueued();
        run();
        queued = GetTimeQueued() - queued;
        var taken = Stopwatch.GetElapsedTime(start);
        frames.Add((taken - queued, JitInfo.GetCompilationTime(currentThread: true) - compiled));
        if (taken < FrameLength) Thread.Sleep(FrameLength - taken);
    }
}
