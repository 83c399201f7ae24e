using Corvane.Core;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Workshop.Play;
using SkiaSharp;

namespace Corvane.Workshop.Bench;

/// <summary>Goes from the menu into a deal and back a hundred times, and looks whether anything stays behind.</summary>
static class RoundsBench
{
    const int Width = 1920, Height = 1080, FirstRounds = 20, Rounds = 100;

    /// <summary>What "no growth" allows for. The system counts whole pages, and allocators keep some of what is freed.</summary>
    const double MostObjectKilobytes = 200, MostProcessMegabytes = 5;

    public static void Run(TextWriter output)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        using var host = new HeadlessHost(Width, Height, QuickStart.AtMenu) { Canvas = surface.Canvas };
        host.ReclaimMemory();
        // Until all code is compiled and all pictures are painted.
        for (var round = 0; round < FirstRounds; round++) PlayRound(host);
        var before = Measure(host);
        for (var round = 0; round < Rounds; round++) PlayRound(host);
        var after = Measure(host);
        output.WriteGoal($"growth in {Rounds} rounds of menu and deal: components", after.Components - before.Components, 0, "");
        output.WriteGoal($"  live objects, from {before.Objects >> 10} KB", (after.Objects - before.Objects) / 1024.0, MostObjectKilobytes, "KB");
        output.WriteGoal($"  the whole process, from {before.Process >> 20} MB", (after.Process - before.Process) / 1048576.0, MostProcessMegabytes, "MB");
    }

    static void PlayRound(HeadlessHost host)
    {
        host.Until(() => host.Stage.Scenes.Find<MainScreenViewController>() is { IsSubscribed: true });
        host.Advance(0.6);
        host.Tap("game_newgame");
        host.Until(() => host.Stage.Scenes.Find<GameScreenVc>() is { IsSubscribed: true });
        host.Advance(0.6);
        host.Until(() => !ProjectContext.Require<GameController>().AreCardsMoving);
        host.Type(Key.Escape);
    }

    static (int Components, long Objects, long Process) Measure(HeadlessHost host)
    {
        host.Rest(5);
        // The reclaimer works on another thread.
        Thread.Sleep(1000);
        var objects = GC.GetTotalMemory(forceFullCollection: true);
        return (host.Do(() => host.Stage.Scenes.FindAll<Component>(withInactive: true).Count()), objects, Environment.WorkingSet);
    }
}
