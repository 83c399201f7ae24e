using System.Buffers.Binary;
using System.Diagnostics;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Corvane.Tests;

/// <summary>Runs real programs in processes of their own, on a virtual screen once that is switched on, and ends them all with the test.</summary>
sealed partial class VirtualScreen : IDisposable
{
    /// <summary>Each program with what it prints as errors. That is read at once, since a driver may print more than a pipe holds.</summary>
    readonly OrderedDictionary<Process, Task<string>> started = [];

    /// <summary>The environment variables that programs are started with; null removes one.</summary>
    public Dictionary<string, string?> Variables { get; } = new()
    {
        ["DISPLAY"] = "",
        ["WAYLAND_DISPLAY"] = null,
        ["XDG_RUNTIME_DIR"] = null,
        // Reminders don't reach the desktop on which the tests run.
        ["DBUS_SESSION_BUS_ADDRESS"] = "disabled:",
        // SDL encodes the title of a message box by the locale, and xdotool finds only plain ones.
        ["LC_ALL"] = "C",
    };

    public TempFolder Folder { get; } = new();

    /// <summary>The file of what the programs' sound device has played.</summary>
    public string Recording => Folder.File("sound.raw");

    /// <summary>Finds the first warning or error of the game's own in a log that drivers and libraries write to as well.</summary>
    [GeneratedRegex(@"^\[(Warning|Error)\] .*", RegexOptions.Multiline)]
    public static partial Regex Complaint { get; }

    public static async Task<int> Exit(Process process)
    {
        await process.WaitForExitAsync().WaitAsync(RealTime.Patience);
        return process.ExitCode;
    }

    public async Task<string> Read(Process process) =>
        await process.StandardOutput.ReadLineAsync().WaitAsync(RealTime.Patience) ??
        throw new InvalidOperationException($"{process.StartInfo.FileName} has ended: {await ReadErrors(process)}");

    /// <summary>Waits until a program has ended, and returns what it has printed as errors.</summary>
    public Task<string> ReadErrors(Process process) => started[process].WaitAsync(RealTime.Patience);

    /// <summary>Checks that a program ends well and has complained of nothing, and returns its log.</summary>
    public async Task<string> ReadLog(Process process)
    {
        Assert.Equal(0, await Exit(process));
        var log = await ReadErrors(process);
        Assert.DoesNotMatch(Complaint, log);
        return log;
    }

    /// <summary>Starts the screen and its window manager, and returns the screen's server.</summary>
    public async Task<Process> SwitchOn()
    {
        var server = Start("Xvfb", "-displayfd", "1", "-screen", "0", "1600x1000x24", "-fbdir", Folder.Path);
        Variables["DISPLAY"] = ":" + await Read(server);
        // A window that comes while the manager starts is never shown.
        await Read(Start("openbox", "--startup", "echo ready"));
        return server;
    }

    /// <summary>
    /// Starts a Wayland compositor in a window of the screen, and returns it with that window's id. A program started after it fills the window,
    /// and stays there when it asks to be minimised, as on a tiling desktop.
    /// </summary>
    public async Task<(Process Compositor, string Window)> StartWayland(int width, int height)
    {
        // Weston may misplace its pointer for good if its window opens under the mouse.
        await Command("mousemove", "9999", "9999");
        Variables["XDG_RUNTIME_DIR"] = Folder.Path;
        var compositor = Start("weston", "--backend=x11-backend.so", "--shell=kiosk-shell.so", "--use-pixman", "--no-config", "--idle-time=0",
            $"--width={width}", $"--height={height}", "--socket=wayland", $"--log={Folder.File("weston.log")}");
        Variables["WAYLAND_DISPLAY"] = "wayland";
        // SDL would otherwise fall back on X11.
        Variables["SDL_VIDEO_DRIVER"] = "wayland";
        var window = await FindWindow("--class", "Weston Compositor");
        Assert.True(await RealTime.Comes(() => File.Exists(Folder.File("wayland")), RealTime.Patience), "The compositor opens no socket.");
        return (compositor, window);
    }

    public Process Start(string program, params string[] arguments)
    {
        var start = new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment["SDL_AUDIO_DRIVER"] = "disk";
        start.Environment["SDL_AUDIO_DISK_OUTPUT_FILE"] = Recording;
        foreach (var (name, value) in Variables) start.Environment[name] = value;
        var process = Process.Start(start)!;
        started.Add(process, process.StandardError.ReadToEndAsync());
        return process;
    }

    /// <summary>Has xdotool do something, as a person would, and returns what it prints.</summary>
    public async Task<string> Command(params string[] arguments)
    {
        var tool = Start("xdotool", arguments);
        var answer = await tool.StandardOutput.ReadToEndAsync().WaitAsync(RealTime.Patience);
        Assert.Equal(0, await Exit(tool));
        return answer.Trim();
    }

    /// <summary>Waits for the window with a title, and returns its id.</summary>
    public Task<string> FindWindow(string title) => FindWindow("--name", title);

    /// <summary>Waits for a window with a name or class, and returns its id.</summary>
    public async Task<string> FindWindow(string property, string value)
    {
        for (var watch = Stopwatch.StartNew(); ;)
        {
            var search = Start("xdotool", "search", "--sync", "--onlyvisible", property, value);
            var id = await search.StandardOutput.ReadToEndAsync().WaitAsync(RealTime.Patience);
            if (await Exit(search) == 0) return id.Trim();
            // Another window has closed while the search looked at it.
            Assert.True(watch.Elapsed < RealTime.Patience, await ReadErrors(search));
        }
    }

    /// <summary>Waits until a point of a window has a colour on the screen itself.</summary>
    public async Task See(string window, int x, int y, uint color)
    {
        var watch = Stopwatch.StartNew();
        while (true)
        {
            using var shot = await Screenshot(window, x + 1, y + 1);
            var seen = (uint)shot.GetPixel(x, y) & 0xFFFFFF;
            if (seen == color) return;
            Assert.True(watch.Elapsed < RealTime.Patience, $"The window shows {seen:X6} at {x}, {y}, and never showed {color:X6}.");
        }
    }

    /// <summary>Returns what the screen shows of a window, from its top left corner to a size.</summary>
    public async Task<SKBitmap> Screenshot(string window, int width, int height)
    {
        // The mouse tells where the window is, whatever frame the window manager has drawn. Its arrow hides a little of the top edge.
        const int aside = 100;
        var place = await Command("mousemove", "--window", window, $"{aside}", "0", "getmouselocation", "--shell");
        var numbers = place.Split('\n').Select(line => line.Split('=')).ToDictionary(pair => pair[0], pair => int.Parse(pair[1]));

        // The screen lies in a file: a header of big-endian numbers, a table of colours, and the pixels.
        using var file = new FileStream(Folder.File("Xvfb_screen0"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        var header = new byte[100];
        file.ReadExactly(header);
        int Number(int index) => BinaryPrimitives.ReadInt32BigEndian(header.AsSpan(index * 4));
        var shot = new SKBitmap(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque);
        for (var y = 0; y < height; y++)
        {
            file.Position = Number(0) + Number(19) * 12 + (numbers["Y"] + y) * Number(12) + (numbers["X"] - aside) * 4;
            file.ReadExactly(shot.GetPixelSpan().Slice(y * shot.RowBytes, width * 4));
        }
        return shot;
    }

    public void Dispose()
    {
        foreach (var process in started.Keys.Reverse())
        {
            if (!process.HasExited) process.Kill();
            process.WaitForExit();
            process.Dispose();
        }
        Folder.Dispose();
    }
}

/// <summary>A test that needs a <see cref="VirtualScreen"/> and perhaps further tools, and is skipped where one of them is missing.</summary>
sealed class ScreenFactAttribute : FactAttribute
{
    public ScreenFactAttribute(params string[] tools)
    {
        var paths = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator);
        var missing = ((string[])["Xvfb", "openbox", "xdotool", .. tools]).Where(tool => !paths.Any(path => File.Exists(Path.Combine(path, tool)))).ToList();
        if (missing.Count > 0) Skip = $"There is no virtual screen without {string.Join(", ", missing)}.";
    }
}
