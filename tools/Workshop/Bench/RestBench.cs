using Corvane.Stages;
using Corvane.Workshop.Sheets;
using SkiaSharp;

namespace Corvane.Workshop.Bench;

/// <summary>Counts the frames that screens draw while nobody touches them.</summary>
public static class RestBench
{
    const int Width = 1920, Height = 1080, Seconds = 120;

    static readonly string[] Screens =
    [
        "main", "daily-calendar", "daily-cup", "awards-cups", "results-run", "tutorial-first",
        "summer-map-tutorial", "summer-map-start", "summer-map-reward", "postcards-1-start",
    ];

    public static void Run(TextWriter output)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        foreach (var name in Screens)
        {
            using var host = new HeadlessHost(Width, Height, WindowSheets.All.Single(sheet => sheet.Name == name).Open) { Canvas = surface.Canvas };
            // After half a minute nothing moves for ever. Pictures are painted in real time, and each brings a frame.
            for (var step = 0; step < 15; step++)
            {
                host.Rest(3);
                Thread.Sleep(200);
            }
            output.WriteGoal($"\"{name}\" for {Seconds} seconds, with no text changed", CountNeedlessFrames(host, Seconds), 0, "frames");
        }
        var sheets = WindowSheets.All;
        output.WriteGoal($"all {sheets.Length} windows of the sheets, minimised as they open", sheets.Sum(sheet => CountMinimisedFrames(sheet.Open)), 0, "frames");
    }

    /// <summary>Lets the game rest as a window does, and returns how many frames it drew although no text had changed.</summary>
    public static int CountNeedlessFrames(HeadlessHost host, double seconds)
    {
        const double step = 0.25;
        var needless = 0;
        for (var left = seconds; left > 0; left -= step)
        {
            var (drawn, texts) = (host.FramesDrawn, GetTexts(host));
            host.Rest(step);
            // A caption that grows may move its neighbours, which takes a second frame.
            var needed = texts.SequenceEqual(GetTexts(host)) ? 0 : 2;
            needless += Math.Max(0, host.FramesDrawn - drawn - needed);
        }
        return needless;
    }

    static List<string> GetTexts(HeadlessHost host) => host.Do(() => host.Stage.Scenes.FindAll<Caption>().Select(caption => caption.Text).ToList());

    static int CountMinimisedFrames(Action<Stage> open)
    {
        using var host = new HeadlessHost(Width, Height, open);
        host.Advance(3);
        host.Minimise();
        host.Advance();
        var drawn = host.FramesDrawn;
        host.Advance(5);
        return host.FramesDrawn - drawn;
    }
}
