using System.Diagnostics;

namespace Corvane.Workshop.Bench;

/// <summary>The published game in its real window: how soon it is there, and what it costs while nobody plays.</summary>
static class WindowBench
{
    public static void Run(TextWriter output)
    {
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") is null or "")
        {
            output.WriteLine("  needs a display: xvfb-run -a dotnet run …");
            return;
        }
        var folder = Directory.CreateTempSubdirectory("corvane-bench-").FullName;
        try
        {
            var empty = Path.Combine(folder, "Empty");
            Directory.CreateDirectory(empty);
            File.WriteAllText(Path.Combine(empty, "Program.cs"), "return 0;");
            File.WriteAllText(Path.Combine(empty, "Empty.csproj"),
                """<Project Sdk="Microsoft.NET.Sdk"><PropertyGroup><OutputType>Exe</OutputType><TargetFramework>net10.0</TargetFramework></PropertyGroup></Project>""");
            var nothing = Publish(empty, Path.Combine(folder, "nothing"), "Empty");
            var game = Publish("src/Game", Path.Combine(folder, "game"), "Corvane.Game");

            var data = Path.Combine(folder, "data");
            var least = Median(() => Run(nothing));
            var first = Median(() => Open(game, data));
            output.WriteLine($"  first picture after {first:0} ms, {first - least:0} more than an empty program takes; the goal is 500");
            output.WriteLine($"  at rest it takes {Rest(game, data):0.00} % of one core; the goal is 1");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    static string Publish(string project, string folder, string name)
    {
        using var publish = Process.Start(new ProcessStartInfo("dotnet",
            ["publish", project, "-c", "Release", "--use-current-runtime", "--self-contained", "false", "-p:PublishReadyToRun=true", "-v", "q", "-o", folder]))!;
        publish.WaitForExit();
        if (publish.ExitCode != 0) throw new InvalidOperationException($"{project} can't be published.");
        return Path.Combine(folder, OperatingSystem.IsWindows() ? name + ".exe" : name);
    }

    /// <summary>The usual milliseconds that a start takes.</summary>
    static double Median(Func<Process> start) => Enumerable.Range(0, 7).Select(_ =>
    {
        var watch = Stopwatch.StartNew();
        var process = start();
        var taken = watch.Elapsed.TotalMilliseconds;
        Close(process);
        return taken;
    }).Order().ElementAt(3);

    static Process Run(string program)
    {
        var process = Process.Start(program);
        process.WaitForExit();
        return process;
    }

    /// <summary>Starts the game and waits until its window is drawn, which it says.</summary>
    static Process Open(string game, string data)
    {
        var start = new ProcessStartInfo(game, ["--data", data]) { RedirectStandardError = true };
        // A desktop has a message bus; without one, the start would wait until one is launched.
        start.Environment.TryAdd("DBUS_SESSION_BUS_ADDRESS", "disabled:");
        var process = Process.Start(start)!;
        while (process.StandardError.ReadLine() is { } line && !line.StartsWith("The window is drawn", StringComparison.Ordinal)) { }
        return process;
    }

    static void Close(Process process)
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
    }

    /// <summary>Percent of one core that the game takes while nobody touches it.</summary>
    static double Rest(string game, string data)
    {
        var time = TimeSpan.FromSeconds(30);
        var process = Open(game, data);
        // First the pictures are painted, and the compiler improves what ran often: that takes a minute.
        Thread.Sleep(time * 2);
        var before = ProcessorTime(process);
        Thread.Sleep(time);
        var spent = ProcessorTime(process) - before;
        Close(process);
        return spent / time * 100;
    }

    /// <summary>For a process, Linux counts a whole hundredth of a second whenever its clock meets a short step; for threads it knows better.</summary>
    static TimeSpan ProcessorTime(Process process)
    {
        process.Refresh();
        return OperatingSystem.IsLinux()
            ? TimeSpan.FromMicroseconds(Directory.GetDirectories($"/proc/{process.Id}/task").Sum(thread => long.Parse(File.ReadAllText(thread + "/schedstat").Split(' ')[0])) / 1000.0)
            : process.TotalProcessorTime;
    }
}
