using System.Numerics;
using Corvane.Core;
using Corvane.Game.Menus;
using Corvane.Game.Shell;
using Corvane.LiveOps;
using Corvane.LocalServer;
using Corvane.Stages;
using Corvane.Ui;
using Corvane.Workshop.Play;
using SkiaSharp;

namespace Corvane.Tests;

/// <summary>The whole game at its menu, in the week of a map or of postcards, played with the mouse.</summary>
sealed class SeenEvent : IDisposable
{
    public const string Map = "summer-map", Postcards = "postcards-1";

    readonly LoopbackServer? server;

    /// <summary>Starts the game on a Wednesday of a look and waits for the banner. With <paramref name="setUpServer"/> it asks a real server, so the event may be unready.</summary>
    public SeenEvent(string look, string? userFolder = null, Action<LoopbackServer>? setUpServer = null, SKCanvas? canvas = null, string language = "en")
    {
        Host = new(1280, 800, userFolder: userFolder) { Canvas = canvas };
        Host.Device.Language = language;
        Host.SetNow(EventWeeks.LatestWith(look, new(2026, 3, 25, 12, 0, 0, TimeSpan.Zero)));
        if (setUpServer != null)
        {
            server = new(new EventService(new StageTime(Host.Stage), EventProgramme.Shipped));
            setUpServer(server);
            Host.Stage.Get<WebAccess>().Addresses["events"] = server.Url;
        }
        Host.Do(() => QuickStart.AtMenu(Host.Stage));
        Host.WaitFor<MainScreenViewController>();
        if (server != null) Host.Await(() => Module.CurrentEvent?.Banner != null);
        else Host.Until(() => Module.CurrentEvent is { IsInitialized: true });
        Host.Advance(0.6);
    }

    public HeadlessHost Host { get; }

    public LiveOpsController Module => Host.Get<LiveOpsController>();

    public LiveOpsEvent Event => Module.CurrentEvent!;

    public List<LiveOpsLevel> Levels => Event.Implementation.LevelsProgress.Levels;

    /// <summary>The levels of the map in order: "." is locked, "C" current and "x" done.</summary>
    public string MapStates => string.Concat(Host.Find<MapController>()!.Levels.Select(level => " .Cx"[(int)level.State]));

    /// <summary>Completes levels in order until so many are, as the game reports it.</summary>
    public void Win(int levels, bool isRewardSeen = true) => Host.Do(() =>
    {
        foreach (var level in Levels.Take(levels)) Event.SetLevelComplete(level.LevelId);
        if (isRewardSeen) Event.VisitReward();
    });

    /// <summary>Clicks the banner as a player who knows the tutorial, and waits for a window.</summary>
    public T Open<T>() where T : class, IWindowController
    {
        Host.Do(() => Module.CompleteTutorial(Event.EventType));
        ClickBanner();
        Host.Advance();
        return Host.WaitFor<T>();
    }

    public void ClickBanner() => Host.Tap($"Banner/{Event.Id}");

    /// <summary>Goes back to the main screen with Escape.</summary>
    public void Leave()
    {
        Host.Type(Key.Escape);
        Host.WaitFor<MainScreenViewController>();
    }

    /// <summary>Clicks the only button of the reward popup.</summary>
    public void Claim() => Host.Tap(Host.WaitFor<EventRewardPopUpVc>().CloseButton.Object);

    /// <summary>Whether the middle of an object lies in the window.</summary>
    public bool Sees(SceneObject seen) => new Box(Vector2.Zero, Host.PixelSize).Contains(Host.PlaceOf(seen));

    /// <summary>The texts that are shown below an object.</summary>
    public List<string> TextsIn(Component shown) => shown.Object.GetAllBelow<Caption>().ConvertAll(caption => caption.Text);

    /// <summary>One value of each analytics event with this name.</summary>
    public List<string> Sent(string name, string value) => [.. Host.SentEvents(name).Select(values => $"{values[value]}")];

    public void Dispose()
    {
        Host.Dispose();
        server?.Dispose();
    }
}
