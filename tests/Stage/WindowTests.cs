using System.Buffers.Binary;
using System.Diagnostics;

namespace Corvane.Tests;

/// <summary>The real window, in a process of its own: under a virtual screen with a window manager, or without any.</summary>
public sealed class WindowTests : IDisposable
{
    const uint Felt = 0x1C7A63, Red = 0xFF0000;

    readonly TempFolder folder = new();
    readonly List<Process> started = [];
    string display = "";

    /// <summary>What the window's sound device has played.</summary>
    string Recording => folder.File("sound.raw");

    public void Dispose()
    {
        foreach (var process in Enumerable.Reverse(started))
        {
            if (!process.HasExited) process.Kill();
            process.WaitForExit();
            process.Dispose();
        }
        folder.Dispose();
    }

    [ScreenFact]
    public async Task A_window_draws_sounds_takes_clicks_is_resized_hidden_shown_and_closed()
    {
        var screen = Start("Xvfb", "-displayfd", "1", "-screen", "0", "1280x800x24", "-fbdir", folder.Path);
        display = ":" + await Read(screen);
        // A window that comes while the manager starts is never shown.
        await Read(Start("openbox", "--startup", "echo ready"));
        var window = StartWindow();

        await Hear(window, "drawn 600x400");
        var id = await Command("search", "--sync", "--onlyvisible", "--name", Workshop.Windows.WindowCommand.Title);
        await See(id, 300, 200, Red);
        await See(id, 10, 10, Felt);

        await Command("mousemove", "--window", id, "290", "150", "click", "1");
        await Hear(window, "clicked 290,250");

        // The first key has the window manager read the keyboard anew, and while it does that it hears no other.
        await Command("key", "shift");

        await Command("windowsize", "--sync", id, "900", "500");
        await Hear(window, "drawn 900x500");
        await See(id, 890, 490, Felt);

        await Command("windowminimize", "--sync", id);
        await Hear(window, "paused");
        await Command("windowmap", "--sync", id, "windowactivate", "--sync", id);
        await Hear(window, "back");
        await See(id, 450, 250, Red);

        var second = StartWindow();
        Assert.Contains("it is running already", await second.StandardError.ReadLineAsync().WaitAsync(RealTime.Patience));
        Assert.Equal(1, await Exit(second));

        await Command("key", "alt+F4");
        await Hear(window, "quit");
        Assert.Equal(0, await Exit(window));
        var saved = File.ReadAllText(folder.File("preferences.json"));
        Assert.Contains("\"clicks\": 1", saved);
        Assert.Contains("\"end\": \"closed\"", saved);
        Assert.Contains(File.ReadAllBytes(Recording), b => b != 0);
    }

    [ScreenFact]
    public async Task Without_a_display_one_line_says_so()
    {
        var window = StartWindow();
        var errors = await window.StandardError.ReadToEndAsync().WaitAsync(RealTime.Patience);
        Assert.Contains("needs a display", Assert.Single(errors.Split('\n', StringSplitOptions.RemoveEmptyEntries)));
        Assert.Equal(1, await Exit(window));
    }

    [ScreenFact]
    public async Task A_terminal_that_hangs_up_ends_the_program_with_everything_saved()
    {
        display = ":" + await Read(Start("Xvfb", "-displayfd", "1"));
        var window = StartWindow();
        await Hear(window, "drawn 600x400");

        Start("sh", "-c", $"kill -HUP {window.Id}");

        Assert.Equal(0, await Exit(window));
        Assert.Contains("\"end\": \"closed\"", File.ReadAllText(folder.File("preferences.json")));
    }

    [ScreenFact]
    public async Task What_keeps_the_window_from_opening_is_named()
    {
        var file = folder.File("libfontconfig.so.1");
        File.WriteAllText(file, "no library");
        (string Variable, string[] Arguments, int Code, string Message)[] cases =
        [
            ("UNUSED=", ["--help"], 0, "--data FOLDER"),
            ("UNUSED=", ["--data", file], 1, $"can't write to {file}"),
            ($"XDG_DATA_HOME={file}", [], 1, "no folder for the player's files"),
            ($"LD_LIBRARY_PATH={folder.Path}", ["--data", folder.Path], 1, "needs libfontconfig.so.1"),
        ];
        foreach (var (variable, arguments, code, message) in cases)
        {
            var program = Start("env", [variable, "dotnet", Path.Combine(AppContext.BaseDirectory, "Corvane.Game.dll"), .. arguments]);
            Assert.Equal(code, await Exit(program));
            Assert.Contains(message, await (code == 0 ? program.StandardOutput : program.StandardError).ReadToEndAsync());
        }
    }

    Process StartWindow() => Start("dotnet", Path.Combine(AppContext.BaseDirectory, "Corvane.Workshop.dll"), "window", "--size", "600x400", "--data", folder.Path);

    Process Start(string program, params string[] arguments)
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

    /// <summary>Has xdotool do something to the window, as a person would.</summary>
    async Task<string> Command(params string[] arguments)
    {
        var tool = Start("xdotool", arguments);
        var answer = await tool.StandardOutput.ReadToEndAsync().WaitAsync(RealTime.Patience);
        Assert.Equal(0, await Exit(tool));
        return answer.Trim();
    }

    static async Task<string> Read(Process process) =>
        await process.StandardOutput.ReadLineAsync().WaitAsync(RealTime.Patience) ??
        throw new InvalidOperationException($"{process.StartInfo.FileName} has ended: {await process.StandardError.ReadToEndAsync()}");

    static async Task Hear(Process window, string line)
    {
        var heard = new List<string>();
        try
        {
            do heard.Add(await Read(window));
            while (heard[^1] != line);
        }
        catch (TimeoutException)
        {
            Assert.Fail($"The window never said \"{line}\", only: {string.Join("; ", heard)}");
        }
    }

    static async Task<int> Exit(Process process)
    {
        await process.WaitForExitAsync().WaitAsync(RealTime.Patience);
        return process.ExitCode;
    }

    /// <summary>Waits until a point of the window has a colour on the screen itself.</summary>
    async Task See(string id, int x, int y, uint color)
    {
        var watch = Stopwatch.StartNew();
        while (true)
        {
            // The mouse tells where that point is, whatever frame the window manager has drawn; its arrow hides what is right below.
            const int aside = 20;
            var place = await Command("mousemove", "--window", id, $"{x + aside}", $"{y + aside}", "getmouselocation", "--shell");
            var numbers = place.Split('\n').Select(l => l.Split('=')).ToDictionary(p => p[0], p => int.Parse(p[1]));
            var seen = Pixel(numbers["X"] - aside, numbers["Y"] - aside);
            if (seen == color) return;
            Assert.True(watch.Elapsed < RealTime.Patience, $"The window shows {seen:X6} at {x}, {y}, and never showed {color:X6}.");
        }
    }

    /// <summary>Reads a pixel of the virtual screen, which lies in a file: a header of big-endian numbers, a table of colours, and the pixels.</summary>
    uint Pixel(int x, int y)
    {
        using var file = new FileStream(folder.File("Xvfb_screen0"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        var header = new byte[100];
        file.ReadExactly(header);
        int Number(int index) => BinaryPrimitives.ReadInt32BigEndian(header.AsSpan(index * 4));
        file.Position = Number(0) + Number(19) * 12 + y * Number(12) + x * 4;
        var pixel = new byte[4];
        file.ReadExactly(pixel);
        return BinaryPrimitives.ReadUInt32LittleEndian(pixel) & 0xFFFFFF;
    }

    /// <summary>A test that needs a virtual screen, and is skipped where there is none to be had.</summary>
    sealed class ScreenFactAttribute : FactAttribute
    {
        public ScreenFactAttribute()
        {
            var paths = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator);
            var missing = new[] { "Xvfb", "openbox", "xdotool" }.Where(p => !paths.Any(d => File.Exists(Path.Combine(d, p)))).ToList();
            if (missing.Count > 0) Skip = $"There is no virtual screen without {string.Join(", ", missing)}.";
        }
    }
}
