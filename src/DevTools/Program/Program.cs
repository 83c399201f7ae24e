using Corvane.DevTools;
using Corvane.Stages;

try
{
    var options = DevToolsOptions.Parse(args);
    if (options.Start.WantsHelp)
    {
        Console.WriteLine($"{DevToolsApp.Title} takes:\n{DevToolsOptions.Usage}");
        return 0;
    }
    return WindowHost.Run(DevToolsApp.Title, options.Start, stage => DevToolsApp.Start(stage, options.Tournaments));
}
catch (FormatException error)
{
    Console.Error.WriteLine($"{error.Message} The program takes:\n{DevToolsOptions.Usage}");
    return 1;
}
