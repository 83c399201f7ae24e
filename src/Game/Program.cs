using Corvane.Game.App;
using Corvane.Stages;

_ = WarmUp.Start();
try
{
    return WindowHost.Run("Corvane Spider", StartOptions.Parse(args), CorvaneApp.Start);
}
catch (FormatException error)
{
    Console.Error.WriteLine($"{error.Message} The program takes:\n{StartOptions.Usage}");
    return 1;
}
