/*
 * Runs the game in a window with options parsed from the arguments; a FormatException ends in a
 * refusal with the usage text.
 */
using Corvane.Game.App;
using Corvane.Stages;

try
{
    return WindowHost.Run("Corvane Spider", StartOptions.Parse(args), Start);
}
catch (FormatException error)
{
    return Launcher.Refuse($"{error.Message} The program takes:\n{StartOptions.Usage}");
}

static void Start(Stage stage)
{
    LoadingController.Show(stage).WhenShown(() => WarmUp.Start());
    CorvaneApp.Start(stage);
}
