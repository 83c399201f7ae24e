using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>The short ways into a game that runs on a host, with its table and all its screens.</summary>
static class PlayedGame
{
    /// <summary>What the game has registered under a class.</summary>
    public static T Get<T>(this HeadlessHost host) where T : class => host.Do(ProjectContext.GetInstance<T>)!;

    /// <summary>The first component of a class that is in the world, or null.</summary>
    public static T? Find<T>(this HeadlessHost host) where T : class => host.Do(() => host.Stage.Scenes.Find<T>());

    /// <summary>Waits until a window has arrived and a click would reach it: it has input, no lock is held, and nothing covers the scene.</summary>
    public static TWindow WaitFor<TWindow>(this HeadlessHost host, double seconds = 20) where TWindow : class, IWindowController
    {
        TWindow? Find() => host.Stage.Scenes.FindAll<WindowsManager>().Select(windows => windows.GetTop()).OfType<TWindow>().FirstOrDefault();
        host.Until(() => Find() is { IsSubscribed: true } && !host.Get<InputLocker>().IsLocked && !host.IsCovered(), seconds);
        return Find()!;
    }

    /// <summary>Whether the white overlay or the loading picture takes the clicks.</summary>
    public static bool IsCovered(this HeadlessHost host) => host.Do(() => LoadingController.IsCovering || WhiteUI.Instance!.Get<Panel>()!.TakesClicks);

    /// <summary>Waits until the player can go on: all cards lie, and the buttons around them listen.</summary>
    public static void WaitForDeal(this HeadlessHost host)
    {
        host.Advance(1);
        host.Until(() => host.Find<GameScreenVc>() is { IsSubscribed: true }
            && host.Get<GamesManager>().Game!.State is GameState.Start or GameState.InProgress
            && host.Find<GameController>() is { AreCardsMoving: false });
        host.Advance(0.6);
    }
}
