using System.Numerics;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>Runs a stage without a window: a test advances the clock, simulates input and takes screenshots.</summary>
public sealed partial class HeadlessHost : Host, IDisposable
{
    const double FrameSeconds = 1 / 60.0;
    static readonly TimeSpan LongestWork = TimeSpan.FromSeconds(30);

    readonly List<Action> events = [];
    readonly List<string> expected = [];
    readonly List<LogEntry> errors = [];
    readonly bool ownsFolder;
    Vector2 size;
    float density = 1;
    MemoryReclaimer? reclaimer;
    bool workIsEndless;
    DateTimeOffset now;
    double secondsAway;

    /// <summary>Starts a stage with a size in pixels at a fixed date. It gets an empty temporary folder, or continues with what an earlier host left in <paramref name="userFolder"/>.</summary>
    public HeadlessHost(int width = 1024, int height = 768, Action<Stage>? start = null, string? userFolder = null)
    {
        ownsFolder = userFolder == null;
        UserFolder = userFolder ?? Directory.CreateTempSubdirectory("corvane-").FullName;
        Device = new(UserFolder);
        size = new(width, height);
        now = new(2026, 3, 14, 9, 30, 0, TimeSpan.Zero);
        Stage = new(this) { Random = new(1) };
        if (start != null) Do(() => start(Stage));
    }

    public Stage Stage { get; }

    public override Vector2 PixelSize => size;
    public override float Density => density;
    public override Box SafeArea => new(new(0, Covered.Bottom), size - new Vector2(0, Covered.Top));
    public override DateTimeOffset Now => now;
    public override string UserFolder { get; }
    public override Device Device { get; }
    public override bool FullScreen { get; set; }
    public override bool KeepsDisplayOn { get; set; }
    public override string Clipboard { get; set; } = "";

    /// <summary>The addresses that were opened outside the program.</summary>
    public List<Uri> Shown { get; } = [];

    /// <summary>The reminders that fell due and are shown.</summary>
    public List<Reminder> Notified { get; } = [];

    /// <summary>The file that the player chooses when asked for one.</summary>
    public string? ChosenFile { get; set; }

    /// <summary>Whether the program has ended itself.</summary>
    public bool IsClosed { get; private set; }

    /// <summary>Whether the window is in the background, where a test or the program itself has sent it.</summary>
    public bool IsMinimised { get; private set; }

    /// <summary>Where frames are drawn as in a window; without one they are only counted.</summary>
    public SKCanvas? Canvas { get; set; }

    /// <summary>Pixels that the device covers at the upper and the lower edge, as phones do.</summary>
    public (float Top, float Bottom) Covered { get; set; }

    /// <summary>Whether worker threads run beside the frames, as in a window. Otherwise each frame first waits for them, which makes tests repeatable.</summary>
    public bool IsRealTime { get; init; }

    /// <summary>How many frames were drawn because something had changed.</summary>
    public int FramesDrawn { get; private set; }

    /// <summary>How many of those a window would not have shown, because a picture was still being painted.</summary>
    public int FramesHeldBack { get; private set; }

    public override bool FlushesToDisk => IsRealTime;

    /// <summary>Returns memory to the system from now on, as a window does. No other stage may be drawing in this process.</summary>
    public void ReclaimMemory() => reclaimer ??= new(Stage);

    /// <summary>Runs something as if inside a frame.</summary>
    public void Do(Action action)
    {
        using (Stage.Enter()) action();
    }

    /// <summary>Reads something as if inside a frame.</summary>
    public T Do<T>(Func<T> read)
    {
        using (Stage.Enter()) return read();
    }

    /// <summary>Runs frames for this many seconds, at least one frame.</summary>
    public void Advance(double seconds = FrameSeconds)
    {
        for (var left = seconds; left > 1e-6 || left == seconds; left -= FrameSeconds) Frame(Math.Min(FrameSeconds, left));
    }

    /// <summary>Lets seconds pass as a window does: while the stage rests, it sleeps until something is due.</summary>
    public void Rest(double seconds)
    {
        for (var left = seconds; left > 1e-6;)
        {
            var step = Math.Min(left, Math.Max(FrameSeconds, Stage.RestingSeconds));
            Frame(step);
            left -= step;
        }
    }

    /// <summary>Runs frames until a condition holds; fails when it takes too long.</summary>
    public void Until(Func<bool> condition, double seconds = 20)
    {
        for (var left = seconds; !Do(condition); left -= FrameSeconds)
        {
            if (left < 0) throw new TimeoutException($"Nothing came in {seconds} seconds. {SavePicture()} shows the window.\n{Describe()}");
            Frame(FrameSeconds);
        }
    }

    /// <summary>Jumps the clock forward, as when the machine slept.</summary>
    public void Sleep(TimeSpan time) => Frame(time.TotalSeconds);

    /// <summary>Sets the date and time, which go on from there.</summary>
    public void SetNow(DateTimeOffset date) => now = date;

    /// <summary>Gives the window another size in pixels, and perhaps the density of another display.</summary>
    public void Resize(int width, int height, float density = 1)
    {
        size = new(width, height);
        this.density = density;
    }

    public void Focus(bool focused) => events.Add(() => Stage.TellFocus(focused));

    /// <summary>Sends the window to the background: no frame runs until it is restored.</summary>
    public override void Minimise() => events.Add(() => Stage.TellPause(IsMinimised = true));

    public void Restore() => events.Add(() => Stage.TellPause(IsMinimised = false));

    public override void Close() => IsClosed |= Closes;

    public override Task<string?> ChooseFile(string title, string confirmText) => Task.FromResult(ChosenFile);

    /// <summary>Expects a logged error that contains this text. Any unexpected error fails the test when the host is disposed of.</summary>
    public void Expect(string text) => expected.Add(text);

    /// <summary>What the window would show now.</summary>
    public SKImage Picture() => Do(Stage.Screen.Capture);

    public void SavePicture(string path)
    {
        using var image = Picture();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        data.SaveTo(file);
    }

    string SavePicture()
    {
        var path = Path.Combine(Path.GetTempPath(), $"corvane-{Guid.NewGuid():N}.png");
        SavePicture(path);
        return path;
    }

    /// <summary>The tree of objects as text.</summary>
    public string Describe()
    {
        var text = new System.Text.StringBuilder();
        foreach (var scene in Stage.Scenes.All()) Add(scene.Root, 0);
        return text.ToString();

        void Add(SceneObject at, int depth)
        {
            text.Append(' ', depth * 2).Append(at.Active ? "" : "(off) ").Append(at.Name).Append(" [")
                .AppendJoin(", ", at.Components.Select(c => c.GetType().Name)).Append("]\n");
            foreach (var child in at.Children) Add(child, depth + 1);
        }
    }

    /// <summary>Deletes the folder of an ended stage. Its worker threads may still add a file, or have one open, which Windows won't delete.</summary>
    public static void DeleteFolder(string folder)
    {
        if (!SpinWait.SpinUntil(TryDelete, LongestWork)) Directory.Delete(folder, recursive: true);

        bool TryDelete()
        {
            try
            {
                Directory.Delete(folder, recursive: true);
                return true;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                return !Directory.Exists(folder);
            }
        }
    }

    public void Dispose()
    {
        Do(Stage.TellQuit);
        reclaimer?.Dispose();
        // A worker thread may still be writing into the folder.
        SpinWait.SpinUntil(() => !Stage.Routines.AwaitWork, TimeSpan.FromSeconds(3));
        // Taken before the folder goes: a worker thread that then misses its file is not at fault.
        List<LogEntry> unexpected;
        lock (errors) unexpected = errors.FindAll(error => !expected.Exists(error.ToString().Contains));
        if (ownsFolder) DeleteFolder(UserFolder);
        if (unexpected.Count > 0) throw new InvalidOperationException("Errors that the test did not expect:\n" + string.Join("\n", unexpected));
    }

    internal override bool Show(Uri address)
    {
        Shown.Add(address);
        return true;
    }

    internal override Action Notify(Reminder reminder)
    {
        Notified.Add(reminder);
        return () => Notified.Remove(reminder);
    }

    internal override void DeliverEvents()
    {
        var releases = Input.Releases;
        for (var left = events.Count; left > 0 && Input.Releases == releases; left--)
        {
            var next = events[0];
            events.RemoveAt(0);
            Stage.NoteEvent();
            next();
        }
    }

    public override bool PaintsFrames => Canvas != null;

    internal override void Draw()
    {
        if (!Stage.Changes.PictureChanged) return;
        Stage.Changes.PictureChanged = false;
        if (Canvas != null && !Stage.Screen.Draw(Canvas)) FramesHeldBack++;
        FramesDrawn++;
    }

    internal override void Written(LogEntry entry)
    {
        if (entry.Level != LogLevel.Error) return;
        lock (errors) errors.Add(entry);
    }

    void Frame(double seconds)
    {
        // Work on other threads takes no simulated time, unless it never ends.
        if (IsRealTime || !Stage.AwaitsWork) workIsEndless = false;
        else if (!workIsEndless) workIsEndless = !SpinWait.SpinUntil(() => !Stage.AwaitsWork, LongestWork);
        now += TimeSpan.FromSeconds(seconds);
        secondsAway += seconds;
        Reminders.ShowDue(this);
        if (IsMinimised) Do(DeliverEvents);
        if (IsMinimised) return;
        Stage.Frame(secondsAway);
        secondsAway = 0;
        reclaimer?.Step();
    }
}
