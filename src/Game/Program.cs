using Corvane.Game.App;
using Corvane.Stages;

try
{
    return WindowHost.Run("Corvane Spider", StartOptions.Parse(args), Start);
}
catch (FormatException error)
{
    Console.Error.WriteLine($"{error.Message} The program takes:\n{StartOptions.Usage}");
    return 1;
}

static void Start(Stage stage)
{
    LoadingController.Show(stage).WhenShown(() => WarmUp.Start());
    CorvaneApp.Start(stage);
}
