using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.LiveOps;
using Corvane.LocalServer;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>The event engine alone, between a <see cref="TestEventApp"/> and a <see cref="TestEventServer"/>. It is Saturday, 14 March 2026, 9:30.</summary>
/// <param name="borrowedFolder">An empty folder to use, and to leave without files, in place of one of its own.</param>
sealed class EventEngine(TempFolder? borrowedFolder = null) : IDisposable
{
    readonly TempFolder folder = borrowedFolder ?? new();
    readonly FakePlugins plugins = new();
    HeadlessHost? host;

    public TestEventServer Server { get; } = new();

    public TestEventApp App { get; private set; } = new();

    public MemoryStore Store { get; } = new();

    public HeadlessHost Host => host!;

    public LiveOpsController Controller { get; private set; } = null!;

    public LiveOpsEvent Event => Controller.CurrentEvent!;

    public List<LiveOpsRewardItem> Rewards { get; } = [];

    /// <summary>The levels' states by their first letters, like "CULL".</summary>
    public string Levels => string.Concat(Controller.GetAllLevels()!.Select(level => level.State.ToString()[0]));

    /// <summary>Starts the engine with one event on offer.</summary>
    public static EventEngine With(string changes = "")
    {
        var engine = new EventEngine();
        engine.Server.Offer(1, changes);
        return engine.Start();
    }

    /// <summary>Starts the program, or starts it again on what it has stored, and lets it download.</summary>
    public EventEngine Start(string? link = null, TimeSpan later = default)
    {
        var now = host?.Now;
        host?.Dispose();
        if (now != null) App = new() { InstallDate = App.InstallDate, SessionNumber = App.SessionNumber + 1 };
        Server.Requests.Clear();
        host = new(userFolder: folder.Path);
        host.SetNow((now ?? host.Now) + later);
        host.Do(() =>
        {
            LumoNativeAndroid.Plugins = plugins;
            var server = new ShippedWeb(host.Stage).Serve("events", Server);
            var settings = new LiveOpsSettings { ConfigUrl = server + "api/v1/event", CdnUrl = server + "api/coord" };
            Controller = new SceneObject("Events").Add(new LiveOpsController(settings, new([]), Data()));
            Controller.ApplyReward += (_, rewards) => Rewards.AddRange(rewards);
            Controller.Initialize(link);
        });
        Settle();
        return this;
    }

    /// <summary>Does something in the game, and lets the downloads that follow arrive.</summary>
    public void Do(Action<TestEventApp> action)
    {
        Host.Do(() => action(App));
        Settle();
    }

    public void Win(string levels) => Do(app => Array.ForEach(levels.Split(' '), app.Win));

    public void Wait(TimeSpan time)
    {
        Host.Sleep(time);
        Settle();
    }

    public string FileOf(string pack) => folder.File("LiveOps/" + pack);

    /// <summary>Returns the values of each report of one name, without the three that all of them begin with.</summary>
    public List<string> Reports(string name, int? uid = null) =>
    [
        .. plugins.Calls
            .Where(call => call.StartsWith($"AnalyticsSendEvent({name}, ") && (uid == null || call.Contains($"\"uid\":{uid},")))
            .Select(call => call.Split("\"module_ver\":\"2.4.6\"")[1][..^2].TrimStart(',').Replace("\"", "")),
    ];

    public void Dispose()
    {
        host?.Dispose();
        if (borrowedFolder == null) folder.Dispose();
        else Array.ForEach(Directory.GetFiles(folder.Path, "*", SearchOption.AllDirectories), File.Delete);
    }

    void Settle() => Host.Advance(0.5);

    LiveOpsInitializationData Data() => new()
    {
        AbProvider = App,
        AppStateSender = App,
        DataProvider = Store,
        DeviceTypeProvider = new DeviceTypeProvider(),
        JsonProvider = new LibraryJsonProvider(),
        LocalizationListener = App,
        NotificationAdapter = App,
        ProgressCollection = new CorvaneLiveOpsProgressCollection(Store),
        UiAdapter = App,
        StorageProvider = App,
        WindowsManager = Host.Stage.Scenes.Lasting.Root.AddModuleWindows("Windows"),
        Screens = _ => App,
    };
}
