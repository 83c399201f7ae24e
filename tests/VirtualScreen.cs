using System.Buffers.Binary;
using System.Diagnostics;

namespace Corvane.Tests;

/// <summary>Runs real programs in processes of their own, on a virtual screen once that is switched on, and ends them all with the test.</summary>
sealed class VirtualScreen : IDisposable
{
    readonly List<Process> started = [];
    string display = "";

    /// <summary>The tools that this machine lacks for a virtual screen.</summary>
    public static IEnumerable<string> MissingTools
    {
        get
        {
            var paths = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator);
            return ((string[])["Xvfb", "openbox", "xdotool"]).Where(tool => !paths.Any(path => File.Exists(Path.Combine(path, tool))));
        }
    }

    public TempFolder Folder { get; } = new();

    /// <summary>The file of what the programs' sound device has played.</summary>
    public string Recording => Folder.File("sound.raw");

    public static async Task<string> Read(Process process) =>
        await process.StandardOutput.ReadLineAsync().WaitAsync(RealTime.Patience) ??
        throw new InvalidOperationException($"{process.StartInfo.FileName} has ended: {await process.StandardError.ReadToEndAsync()}");

    public static async Task<int> Exit(Process process)
    {
        await process.WaitForExitAsync().WaitAsync(RealTime.Patience);
        return process.ExitCode;
    }

    /// <summary>Starts the screen and its window manager.</summary>
    public async Task SwitchOn()
    {
        display = ":" + await Read(Start("Xvfb", "-displayfd", "1", "-screen", "0", "1600x1000x24", "-fbdir", Folder.Path));
        // A window that comes while the manager starts is never shown.
        await Read(Start("openbox", "--startup", "echo ready"));
    }

    public Process Start(string program, params string[] arguments)
    {
        var start = new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment["DISPLAY"] = display;
        start.Environment["SDL_AUDIO_DRIVER"] = "disk";
        start.Environment["SDL_AUDIO_DISK_OUTPUT_FILE"] = Recording;
        start.Environment.Remove("WAYLAND_DISPLAY");
        start.Environment.Remove("XDG_RUNTIME_DIR");
        var process = Process.Start(start)!;
        started.Add(process);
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
    public Task<string> FindWindow(string title) => Command("search", "--sync", "--onlyvisible", "--name", title);

    /// <summary>Waits until a point of a window has a colour on the screen itself.</summary>
    public async Task See(string window, int x, int y, uint color)
    {
        var watch = Stopwatch.StartNew();
        while (true)
        {
            // The mouse tells where that point is, whatever frame the window manager has drawn; its arrow hides what is right below.
            const int aside = 20;
            var place = await Command("mousemove", "--window", window, $"{x + aside}", $"{y + aside}", "getmouselocation", "--shell");
            var numbers = place.Split('\n').Select(line => line.Split('=')).ToDictionary(pair => pair[0], pair => int.Parse(pair[1]));
            var seen = Pixel(numbers["X"] - aside, numbers["Y"] - aside);
            if (seen == color) return;
            Assert.True(watch.Elapsed < RealTime.Patience, $"The window shows {seen:X6} at {x}, {y}, and never showed {color:X6}.");
        }
    }

    public void Dispose()
    {
        foreach (var process in Enumerable.Reverse(started))
        {
            if (!process.HasExited) process.Kill();
            process.WaitForExit();
            process.Dispose();
        }
        Folder.Dispose();
    }

    /// <summary>Reads a pixel of the screen, which lies in a file: a header of big-endian numbers, a table of colours, and the pixels.</summary>
    uint Pixel(int x, int y)
    {
        using var file = new FileStream(Folder.File("Xvfb_screen0"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        var header = new byte[100];
        file.ReadExactly(header);
        int Number(int index) => BinaryPrimitives.ReadInt32BigEndian(header.AsSpan(index * 4));
        file.Position = Number(0) + Number(19) * 12 + y * Number(12) + x * 4;
        var pixel = new byte[4];
        file.ReadExactly(pixel);
        return BinaryPrimitives.ReadUInt32LittleEndian(pixel) & 0xFFFFFF;
    }
}

/// <summary>A test that needs a <see cref="VirtualScreen"/>, and is skipped where there is none to be had.</summary>
sealed class ScreenFactAttribute : FactAttribute
{
    public ScreenFactAttribute()
    {
        if (VirtualScreen.MissingTools.Any()) Skip = $"There is no virtual screen without {string.Join(", ", VirtualScreen.MissingTools)}.";
    }
}
