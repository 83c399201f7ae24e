namespace Corvane.Workshop.Bench;

/// <summary>Prints how fast each part of the game is. Run it in Release.</summary>
static class BenchCommand
{
    static readonly (string Name, Action<TextWriter> Run)[] Sections =
    [
        ("Drawing", DrawingBench.Run),
        ("Patience engine", EngineBench.Run),
    ];

    public static int Run()
    {
        foreach (var (name, run) in Sections)
        {
            Console.WriteLine(name);
            run(Console.Out);
        }
        return 0;
    }
}
