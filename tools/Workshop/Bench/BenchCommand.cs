namespace Corvane.Workshop.Bench;

/// <summary>Prints how fast each part of the game is. Run it in Release.</summary>
static class BenchCommand
{
    static readonly (string Name, Action<TextWriter> Run)[] Sections =
    [
        ("Drawing", DrawingBench.Run),
        ("Engine", EngineBench.Run),
        ("Table", TableBench.Run),
        ("Calendar", CalendarBench.Run),
        ("Cabinet", CabinetBench.Run),
        ("Window", WindowBench.Run),
    ];

    /// <summary>Measures all parts, or those whose names are given.</summary>
    public static int Run(string[] wanted)
    {
        foreach (var (name, run) in Sections)
        {
            if (wanted.Length > 0 && !wanted.Contains(name, StringComparer.OrdinalIgnoreCase)) continue;
            Console.WriteLine(name);
            run(Console.Out);
        }
        return 0;
    }
}
