/*
 * Reads the command line, then shows the help or runs the window; a malformed option is refused
 * with the usage text.
 */
using Corvane.DevTools;
using Corvane.Stages;

try
{
    var options = DevToolsOptions.Parse(args);
    if (options.Start.WantsHelp) return Launcher.Help(DevToolsApp.Title, DevToolsOptions.Usage);
    return WindowHost.Run(DevToolsApp.Title, options.Start, stage => DevToolsApp.Start(stage, options.Tournaments));
}
catch (FormatException error)
{
    return Launcher.Refuse($"{error.Message} The program takes:\n{DevToolsOptions.Usage}");
}
