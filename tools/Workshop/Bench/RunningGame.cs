using System.Diagnostics;
using System.Numerics;

namespace Corvane.Workshop.Bench;

/// <summary>The published game in its real window, from its first picture on. It is clicked with xdotool, and followed through its analytics file.</summary>
sealed class RunningGame : IDisposable
{
    public const int Width = 1920, Height = 1080;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(30);

    readonly Process process;
    readonly string eventsFile;
    readonly Stopwatch clock;

    /// <summary>Starts the program on a copy of a player's files, and waits for its first picture.</summary>
    public RunningGame(string program, string playerFolder)
    {
        var data = Path.Combine(Path.GetDirectoryName(playerFolder)!, Path.GetRandomFileName());
        foreach (var file in Directory.GetFiles(playerFolder, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(data, Path.GetRelativePath(playerFolder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        eventsFile = Path.Combine(data, "events.jsonl");
        File.WriteAllText(eventsFile, "");
        var start = new ProcessStartInfo(program, ["--data", data, "--size", $"{Width}x{Height}", "--lang", "en"]) { RedirectStandardError = true };
        // A desktop has a message bus; without one, the start would wait until one is launched.
        start.Environment.TryAdd("DBUS_SESSION_BUS_ADDRESS", "disabled:");
        // The game looks for a sound device right after its first picture, and says so when there is none.
        start.Environment["SDL_AUDIO_DRIVER"] = "none";
        clock = Stopwatch.StartNew();
        process = Process.Start(start)!;
        while (!(process.StandardError.ReadLine() ?? throw new InvalidOperationException("The game has ended.")).Contains("There is no sound", StringComparison.Ordinal)) { }
        FirstPicture = clock.Elapsed;
    }

    /// <summary>Whether this machine lets a program click.</summary>
    public static bool CanClick => OperatingSystem.IsLinux() && File.Exists("/usr/bin/xdotool");

    /// <summary>The time from the start of the process to its first picture.</summary>
    public TimeSpan FirstPicture { get; }

    /// <summary>Clicks a place again and again until the game reports something, and returns the time since the start of the process.</summary>
    public TimeSpan ClickUntil(Vector2 place, string report, int millisecondsBetween = 1000)
    {
        Hand("search", "--sync", "--all", "--onlyvisible", "--pid", $"{process.Id}", "--name", ".", "mousemove", "--window", "%1", $"{place.X}", $"{Height - place.Y}");
        var (known, begun, nextClick) = (File.ReadAllText(eventsFile).Length, clock.Elapsed, clock.Elapsed);
        while (!File.ReadAllText(eventsFile).AsSpan(known).Contains(report, StringComparison.Ordinal))
        {
            if (clock.Elapsed - begun > Patience) throw new TimeoutException($"The game has not reported {report}.");
            if (clock.Elapsed >= nextClick)
            {
                Hand("click", "--delay", "0", "1");
                nextClick = clock.Elapsed + TimeSpan.FromMilliseconds(millisecondsBetween);
            }
            Thread.Sleep(2);
        }
        return clock.Elapsed;
    }

    /// <summary>Minimises the window; returns false where no window manager does that.</summary>
    public bool TryMinimise() => Hand("get_desktop") && Hand("search", "--all", "--onlyvisible", "--pid", $"{process.Id}", "--name", ".", "windowminimize", "--sync");

    /// <summary>Returns the percent of one core that the game takes over some time.</summary>
    public double MeasureLoad(TimeSpan time)
    {
        var before = GetThreadTimes();
        Thread.Sleep(time);
        return GetThreadTimes().Sum(thread => (thread.Value - before.GetValueOrDefault(thread.Key)) / time) * 100;
    }

    public long GetMegabytes()
    {
        process.Refresh();
        return process.WorkingSet64 >> 20;
    }

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
    }

    static bool Hand(params string[] command)
    {
        using var hand = Process.Start(new ProcessStartInfo("xdotool", command) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        if (hand.WaitForExit(Patience)) return hand.ExitCode == 0;
        hand.Kill();
        return false;
    }

    /// <summary>For a process, Linux counts a whole hundredth of a second whenever its clock meets a short step; for threads it knows better.</summary>
    Dictionary<string, TimeSpan> GetThreadTimes() => Directory.GetDirectories($"/proc/{process.Id}/task")
        .ToDictionary(thread => thread, thread => TimeSpan.FromMicroseconds(long.Parse(File.ReadAllText(thread + "/schedstat").Split(' ')[0]) / 1000.0));
}
