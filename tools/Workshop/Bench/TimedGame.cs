using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using System.Runtime;
using Corvane.Game.App;
using Corvane.Stages;
using Corvane.Ui;
using SkiaSharp;

namespace Corvane.Workshop.Bench;

/// <summary>Plays the game headless at the pace of a display, drawn on the processor, and prints how long its frames take.</summary>
sealed class TimedGame : IDisposable
{
    const int Width = 1920, Height = 1080;
    const double FrameMilliseconds = 1000 / 60.0, LongestMilliseconds = 50;
    const string SchedulerStatistics = "/proc/thread-self/schedstat";

    readonly SKSurface surface = SKSurface.Create(new SKImageInfo(Width, Height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque));
    readonly List<TimedFrame> frames = [];
    readonly TextWriter output;
    bool isMeasuring;
    int heldInRow, mostHeldInRow;

    public TimedGame(TextWriter output, Action<Stage> start)
    {
        this.output = output;
        // A player needs longer to find a button than this takes.
        WarmUp.Start().Wait();
        Host = new(Width, Height, start) { Canvas = surface.Canvas, IsRealTime = true };
        Host.ReclaimMemory();
    }

    public HeadlessHost Host { get; }

    /// <summary>Prints the times of the frames that <paramref name="play"/> runs. Frames with nothing to draw count only when they are late.</summary>
    public void Measure(string what, Action play)
    {
        var (first, heldBefore) = (frames.Count, Host.FramesHeldBack);
        isMeasuring = true;
        play();
        isMeasuring = false;
        var sorted = frames.Skip(first).OrderBy(frame => frame.Milliseconds).ToList();
        var worst = sorted[^1];
        output.WriteLine($"  {what,-36}{sorted.Count(frame => frame.IsLate),3} of {sorted.Count,3} frames late, {Host.FramesHeldBack - heldBefore,2} waiting for a picture; "
            + $"median {sorted[sorted.Count / 2].Milliseconds,4:0.0} ms, worst {worst.Milliseconds,5:0.0} ms, of which {worst.Compiling:0.0} compiling");
    }

    /// <summary>Prints all measured frames beside the goal.</summary>
    public void PrintTotal()
    {
        var sorted = frames.Select(frame => frame.Milliseconds).Order().ToList();
        var most = sorted[(int)Math.Ceiling(sorted.Count * 0.99) - 1];
        output.WriteGoal($"99 of 100 frames, of {sorted.Count} in all, within", most, FrameMilliseconds, "ms");
        output.WriteGoal("the longest frame", sorted[^1], LongestMilliseconds, "ms");
        output.WriteGoal("the longest that a frame stays while a new picture is painted", mostHeldInRow * FrameMilliseconds, LongestMilliseconds, "ms");
    }

    public void Run(double seconds)
    {
        for (var frame = 0; frame < seconds * 1000 / FrameMilliseconds; frame++) Frame();
    }

    public void RunUntil(Func<bool> condition)
    {
        const int mostFrames = 30 * 60;
        for (var frame = 0; !Host.Do(condition); frame++)
        {
            // Fails, and says what the window shows.
            if (frame == mostFrames) Host.Until(condition, seconds: 0);
            Frame();
        }
    }

    /// <summary>Runs until a window is on top and takes input, and then for as long as its animations take.</summary>
    public TWindow WaitFor<TWindow>(double seconds = 0.8) where TWindow : class, IWindowController
    {
        TWindow? Find() => Host.Stage.Scenes.FindAll<WindowsManager>().Select(windows => windows.GetTop()).OfType<TWindow>().FirstOrDefault();
        RunUntil(() => Find() is { IsSubscribed: true });
        var window = Host.Do(Find)!;
        Run(seconds);
        return window;
    }

    /// <summary>Runs something as a part of the next frame.</summary>
    public void Do(Action action)
    {
        Host.Stage.Post(action);
        Frame();
    }

    public void Click(string path) => Click(Host.Find(path));

    public void Click(SceneObject target) => Click(Host.PlaceOf(target));

    public void Click(Vector2 place) => Drag(place, default, steps: 0);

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

    /// <summary>Does something several times, with a pause after each.</summary>
    public void Repeat(int count, Action action, double pause)
    {
        for (var step = 0; step < count; step++)
        {
            action();
            Run(pause);
        }
    }

    public void Dispose()
    {
        Host.Dispose();
        surface.Dispose();
    }

    /// <summary>Returns how long this thread has waited for a free processor. Linux counts that, so that a busy machine spoils the times less.</summary>
    static TimeSpan GetTimeQueued() => File.Exists(SchedulerStatistics)
        ? TimeSpan.FromMicroseconds(long.Parse(File.ReadAllText(SchedulerStatistics).Split(' ')[1], CultureInfo.InvariantCulture) / 1000)
        : TimeSpan.Zero;

    void Frame() => Frame(() => Host.Advance());

    void Frame(Action run)
    {
        var (drawn, held) = (Host.FramesDrawn, Host.FramesHeldBack);
        var compiled = JitInfo.GetCompilationTime(currentThread: true);
        var start = Stopwatch.GetTimestamp();
        var queued = GetTimeQueued();
        run();
        queued = GetTimeQueued() - queued;
        var taken = Stopwatch.GetElapsedTime(start);
        var frame = new TimedFrame((taken - queued).TotalMilliseconds, (JitInfo.GetCompilationTime(currentThread: true) - compiled).TotalMilliseconds);
        heldInRow = isMeasuring && Host.FramesHeldBack > held ? heldInRow + 1 : 0;
        mostHeldInRow = Math.Max(mostHeldInRow, heldInRow);
        if (isMeasuring && (Host.FramesDrawn > drawn || frame.IsLate)) frames.Add(frame);
        if (taken.TotalMilliseconds < FrameMilliseconds) Thread.Sleep(TimeSpan.FromMilliseconds(FrameMilliseconds) - taken);
    }

    readonly record struct TimedFrame(double Milliseconds, double Compiling)
    {
        public bool IsLate => Milliseconds > FrameMilliseconds;
    }
}
