using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.LiveOps;
using Corvane.LocalServer;
using Corvane.Stages;
using Corvane.Ui;
using Corvane.Workshop.Play;

namespace Corvane.Tests;

/// <summary>The whole game for a player of timed events, on a profile that outlasts restarts. As a clock it tells a server the game's time.</summary>
sealed class EventGame : TimeProvider, IDisposable
{
    /// <summary>A Wednesday whose event is a map; the next week has postcards.</summary>
    public static readonly DateTimeOffset Wednesday = EventWeeks.LatestWith("winter-map", new(2026, 12, 23, 15, 0, 0, TimeSpan.Zero));

    /// <summary>The week of <see cref="Wednesday"/>, which is the id of its event.</summary>
    public static readonly int Week = EventProgramme.WeekOf(Wednesday.DateTime);

    readonly TempFolder folder = new();
    HeadlessHost? host;

    /// <summary>The address of a real event server; empty for the one that ships with the game.</summary>
    public string Server { get; set; } = "";

    /// <summary>False for a program whose trophy cabinet has failed to start.</summary>
    public bool HasAwards { get; set; } = true;

    public HeadlessHost Host => host!;

    public LiveOpsController Events => Host.Get<LiveOpsController>();

    public LiveOpsEvent Event => Events.CurrentEvent!;

    public CorvaneGame Deal => Host.Get<GamesManager>().Game!;

    public LiveOpsBanner Banner => Host.Do(() => Host.Stage.Scenes.Find<LiveOpsBanner>(withInactive: true))!;

    public IWindowController? EventWindow => Events.WindowsManager.GetTop();

    /// <summary>What starts the next level on the event's screen.</summary>
    public SceneObject NextLevel => Host.WaitFor<LiveOpsEventScreenBase>() switch
    {
        LiveOpsMapScreenVc map => map.MapController.Levels[map.CurrentLevel!.LevelNum - 1].Object,
        var postcards => ((PostcardScreenVc)postcards).Buttons.Play.Object,
    };

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.CreateCustomTimeZone("Game", Host.Now.Offset, null, null);

    public override DateTimeOffset GetUtcNow() => Host.Now.ToUniversalTime();

    /// <summary>Starts the program, or starts it again, and waits for the main screen.</summary>
    public EventGame Start(DateTimeOffset? now = null, params string[] options)
    {
        now ??= host?.Now ?? Wednesday;
        host?.Dispose();
        host = new(1280, 800, userFolder: folder.Path);
        host.Device.Options = StartOptions.Parse(options);
        host.SetNow(now.Value);
        host.Stage.Get<WebAccess>().Addresses["events"] = Server;
        host.Do(() => QuickStart.AtMenu(HasAwards
            ? CorvaneApp.Create(host.Stage, new PluginAnalytics())
            : CorvaneApp.CreateWith(host.Stage, new PluginAnalytics(), [new LiveOpsWiring(), new DailyChallengesWiring()])));
        host.Until(() => host.Get<MainScreenFeatures>().Screen != null);
        foreach (var kind in Enum.GetValues<LiveOpsEventType>()) host.Do(() => Events.CompleteTutorial(kind));
        return this;
    }

    /// <summary>Sends the game to the background for so long that a new session begins when it comes back.</summary>
    public void ComeBackAfter(TimeSpan time)
    {
        Host.Focus(false);
        Host.Minimise();
        Host.Advance();
        Host.Sleep(time);
        Host.Restore();
        Host.Focus(true);
        Host.Advance();
    }

    public void WaitForBanner()
    {
        Host.Await(() => Events.CurrentEvent?.Banner != null);
        Host.Until(() => Banner.State == BannerState.Active && Banner.Object.Scale.X == 1);
        Host.WaitFor<MainScreenViewController>();
    }

    public void ClickBanner() => Host.Tap(Host.Find<LiveOpsBannerView>()!.Object);

    public void OpenEvent()
    {
        WaitForBanner();
        Host.Await(() => Event.IsInitialized);
        ClickBanner();
        Host.WaitFor<LiveOpsEventScreenBase>();
    }

    public void ClickLevel() => Host.Tap(NextLevel);

    public void WaitForDeal()
    {
        Host.Until(() => Host.Get<CoreGameController>() is { } shown && shown.Game == Deal && Deal.GameWasStarted);
        Host.WaitFor<GameScreen>();
    }

    /// <summary>Wins the deal on the table, and leaves its results.</summary>
    public void WinDeal()
    {
        Host.Do(Host.Get<DealFlow>().ForceWin);
        Host.WaitFor<LiveOpsWinScreenVc>();
        Host.Advance(2);
        Host.Tap("common_continue");
    }

    /// <summary>Reports the next levels as won, without dealing them.</summary>
    public void WinLevels(int count) => Host.Do(() =>
    {
        foreach (var level in Events.GetAllLevels()!.Where(level => level.State != LiveOpsLevelState.Complete).Take(count))
            Host.Get<CorvaneLiveOpsAppStateSender>().DebugInvokeLiveOpsLevelComplete(level.LevelId, 1, 60);
    });

    /// <summary>Waits for the popup that closes an event, confirms it, and returns which one it was.</summary>
    public string ConfirmEnd()
    {
        var popup = Host.WaitFor<EventFinishedPopUpVc>();
        Host.Advance(0.5);
        Host.Tap(popup.ActiveButton.Object);
        return popup.ScreenId.Split('_')[0];
    }

    public string FileOf(string pack) => folder.File("LiveOps/" + pack);

    public void Dispose()
    {
        host?.Dispose();
        folder.Dispose();
    }
}
