using System.Diagnostics;

namespace Corvane.Workshop.Bench;

/// <summary>Prints how fast each part of the game is. Run it in Release.</summary>
static class BenchCommand
{
    static readonly (string Name, Action<TextWriter> Run)[] Sections =
    [
        ("Drawing", DrawingBench.Run),
        ("Engine", EngineBench.Run),
        ("Table", TableBench.Run),
        ("Screens", ScreensBench.Run),
        ("Calendar", CalendarBench.Run),
        ("Cabinet", CabinetBench.Run),
        ("Rest", RestBench.Run),
        ("Rounds", RoundsBench.Run),
        ("Window", WindowBench.Run),
    ];

    /// <summary>Measures all parts, or those whose names are given.</summary>
    public static int Run(string[] wanted)
    {
        var sections = Sections.Where(section => wanted.Length == 0 || wanted.Contains(section.Name, StringComparer.OrdinalIgnoreCase)).ToList();
        if (sections is not [var (name, run)]) return sections.Select(section => RunApart(section.Name)).DefaultIfEmpty(1).Max();
        Console.WriteLine(name);
        run(Console.Out);
        return 0;
    }

    /// <summary>Runs a part in a process of its own, where code and pictures are as cold as in a game that has just started.</summary>
    static int RunApart(string section)
    {
        using var process = Process.Start("dotnet", [typeof(BenchCommand).Assembly.Location, "bench", section]);
        process.WaitForExit();
        return process.ExitCode;
    }
}
