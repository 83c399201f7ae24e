/*
 * Runs the awards module on a headless host for tests and plays the game around it. The
 * constructor prepares the host, theme, camera, texts and service; Start then builds an
 * AwardsManager on Store and initialises it, and a further Start imitates a restart on the same
 * stored data. The manager subscribes to the adapter events, and Progress, Grant and Session raise
 * those events inside Host.Do, so Start has to come first. In the other direction, the module's
 * calls to its adapters are noted in Heard and its requests to the awards service in Asked.
 */
using System.Text.Json.Nodes;
using Corvane.Awards;
using Corvane.Core;
using Corvane.LocalServer;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>The awards module on an empty stage, with the shipped services. It is its own adapters, and records their calls.</summary>
sealed class AwardsWorld : IDisposable, IAwardsAdapterUi, IAwardsAdapterSounds, IAwardsAdapterChallenges, IAwardsAdapterEvents, IAwardsAdapterAchievements,
    ILumoAppController, IStorageInfoProvider
{
    readonly FakePlugins plugins = new();
    /// <summary>
    /// The explicit interface events below keep the manager's handlers in these four fields. They
    /// are null until a manager subscribes, so raising one before Start throws.
    /// </summary>
    Action<int, int, int>? progressChanged;
    Action<AwardEvent>? eventChanged;
    Action<AwardAchievement>? achievementChanged;
    Action<LumoSessionState>? sessionChanged;

    public AwardsWorld(bool isTablet = true)
    {
        Host = plugins.Start();
        Host.Do(() =>
        {
            // The detector is a static member, so each world sets its own instead of relying on
            // what an earlier one left there.
            ScreenUtils.DeviceTypeDetector = new DeviceTypeDetectorChosen(isTablet);
            new ThemeManager().Init(Store, ResourcesLoader.LoadAsset<ThemesCatalog>("Configs/ThemesCatalog")!);
            new SceneObject("Camera").Add(new Camera());
        });
        Texts = Host.Do(() => LocalizationController.Open("en"));
        // Built once per world, so whatever the service holds, like the list in Asked, carries
        // over from one Start to the next.
        Service = new Counted(this, new AwardsService(new(Path.Combine(Host.AssetsFolder, "awards")), EventProgramme.Shipped));
        ContentFolder = Path.Combine(Host.AssetsFolder, "content");
    }

    /// <summary>
    /// The kept delegate can be read from outside, so a test asks for an exit by invoking
    /// ExitRequested.
    /// </summary>
    event Action? IAwardsAdapterUi.OnExitRequested { add => ExitRequested += value; remove => ExitRequested -= value; }

    event Action<int, int, int>? IAwardsAdapterChallenges.OnProgressChanged { add => progressChanged += value; remove => progressChanged -= value; }

    event Action<AwardEvent>? IAwardsAdapterEvents.OnEventAwardChanged { add => eventChanged += value; remove => eventChanged -= value; }

    event Action<AwardAchievement>? IAwardsAdapterAchievements.OnAchievementAwardStateChanged { add => achievementChanged += value; remove => achievementChanged -= value; }

    event Action<LumoSessionState>? ILumoAppController.SessionStateChanged { add => sessionChanged += value; remove => sessionChanged -= value; }

    /// <summary>
    /// Subscriptions are dropped, so a change of app state cannot be raised in this world.
    /// </summary>
    event Action<LumoAppState>? ILumoAppController.AppStateChanged { add { } remove { } }

    public HeadlessHost Host { get; }

    public MemoryStore Store { get; } = new();

    public LocalizationController Texts { get; }

    /// <summary>
    /// Start passes on a copy of these settings with the service's link added, so a test must
    /// change them before it calls Start. The initializer runs ahead of the constructor body, and
    /// thus before the host is started.
    /// </summary>
    public AwardsManagerSettings Settings { get; set; } = ResourcesLoader.LoadAsset<AwardsManagerSettings>("Configs/Awards")! with { Options = (ActiveOptions)7 };

    public ILocalService Service { get; }

    public string ContentFolder { get; set; }

    /// <summary>Changes the awards service's reply to a path.</summary>
    public Func<string, Reply, Reply> Spoil { get; set; } = (_, reply) => reply;

    /// <summary>The paths and queries that the awards service was asked for.</summary>
    public List<string> Asked { get; } = [];

    /// <summary>What the game's adapters have heard.</summary>
    public List<string> Heard { get; } = [];

    public Action? ExitRequested { get; private set; }

    public AwardsManager Awards { get; private set; } = null!;

    public ResourcesProvider Content { get; private set; } = null!;

    public AwardsCabinet Cabinet => Awards.Cabinet;

    string ILumoAppController.Euid => "";

    string ILumoAppController.Eaid => "";

    int ILumoAppController.SessionNumber => 1;

    DateTime ILumoAppController.InstallDate => default;

    /// <summary>
    /// The received number is year, month, day, hour, minute and second written in a row:
    /// 20240315120000 is 15 March 2024, 12:00:00. Trophies differ only in id, frame and date, so
    /// two calls with one id describe the same award.
    /// </summary>
    public static AwardEvent Trophy(int id, AwardFrameType frame = AwardFrameType.None, long received = 20240315120000) => new()
    {
        id = $"{id}",
        localization_key = "liveops_awards_events_summer_map",
        state = AwardState.Accepted,
        received_timestamp = received,
        IsPostcard = true,
        FrameType = frame,
        EventState = AwardEventState.Collected,
        EventType = AwardEventType.LiveOps,
    };

    /// <summary>Starts the module on what is stored, as a start of the game does.</summary>
    public AwardsWorld Start()
    {
        // Clearing the delegates first cuts off the previous manager, which would otherwise react
        // to the next Progress or Grant as well and work on the same Store.
        Host.Do(() =>
        {
            (progressChanged, eventChanged, achievementChanged, sessionChanged) = (null, null, null, null);
            var web = new ShippedWeb(Host.Stage);
            var listener = new LocalizationListener(Texts);
            // Serves the folder that ContentFolder names at this moment. From the second Start on,
            // Content already exists and keeps the link it was built with, so this one is not
            // handed to it.
            var link = new TamloServerLink { Link = web.Serve("content", new ShippedContent(new(ContentFolder))) };
            // A second content client would write the same files as the first, which lives as long as the stage.
            Content ??= new(link, new EngineJsonProvider(), new DefaultRequestsHeadersProvider(this, listener), 4);
            // The manager, its listener and its web client are new at each start, while Store and
            // Texts are reused; that is how a manager finds what its predecessor saved.
            Awards = new(new()
            {
                DataProvider = Store,
                JsonProvider = new LibraryJsonProvider(),
                LumoAppController = this,
                DeviceTypeProvider = new DeviceTypeProvider(),
                StorageInfoProvider = this,
                Localization = Texts,
                LocalizationListener = listener,
                WebRequests = new EngineWebRequestProvider(new SceneObject("Client").Add(new Client())),
                ResourcesProvider = Content,
                AwardsAdapterUi = this,
                AwardsAdapterSounds = this,
                AdapterChallenges = this,
                AdapterEvents = this,
                AdapterAchievements = this,
            }, Settings with { Link = web.Serve("awards", Service) });
            Awards.Init();
        });
        return this;
    }

    /// <summary>
    /// Takes the year before the month: 2024, 4, 12 reports twelve days for April 2024. No frame is
    /// advanced here.
    /// </summary>
    public void Progress(int year, int month, int days) => Host.Do(() => progressChanged!(year, month, days));

    public void Grant(params AwardEvent[] awards) => Host.Do(() => Array.ForEach(awards, eventChanged!));

    public void Grant(AwardAchievement award) => Host.Do(() => achievementChanged!(award));

    /// <summary>
    /// Advances the host after the handlers have run, so that calls they put off to the end of the
    /// frame are made before this returns.
    /// </summary>
    public void Session(LumoSessionState state)
    {
        Host.Do(() => sessionChanged!(state));
        Host.Advance();
    }

    /// <summary>Returns the values of each analytics event of a name that was sent.</summary>
    public List<JsonNode> Sent(string name) =>
        [.. plugins.Given.Zip(plugins.Given.Skip(1)).Where(pair => name.Equals(pair.First)).Select(pair => JsonNode.Parse((string)pair.Second!)!)];

    public void Dispose() => Host.Dispose();

    void IAwardsAdapterUi.OnAwardsOpened() => Heard.Add("opened");

    void IAwardsAdapterUi.OnAwardsStartClosing(ICloseAwardsSceneReason? reason) => Heard.Add("closing");

    void IAwardsAdapterUi.OnSceneClosed(ICloseAwardsSceneReason? reason) => Heard.Add("closed");

    void IAwardsAdapterSounds.SoundRequest(AwardsSoundPlacements placement) => Heard.Add("click");

    /// <summary>
    /// Of the three imports only this one leaves a mark in Heard, so a single "migrate" after two
    /// starts shows that the second start skipped it.
    /// </summary>
    IReadOnlyList<(int Year, int Month, int Progress)> IAwardsAdapterChallenges.Migrate()
    {
        Heard.Add("migrate");
        return [];
    }

    IReadOnlyList<AwardEvent> IAwardsAdapterEvents.Migrate() => [];

    IReadOnlyList<AwardAchievement> IAwardsAdapterAchievements.Migrate() => [];

    void IAwardsAdapterAchievements.Claim(AwardAchievement award) { }

    public void ReadyToListen() { }

    /// <summary>
    /// A fixed 5,242,880, so that no result depends on the free disk space of the machine.
    /// </summary>
    ulong IStorageInfoProvider.GetAvailableSpace() => 5 << 20;

    sealed class Client : Component;

    /// <summary>
    /// Notes a request before answering it, then lets the shipped service answer in full before
    /// Spoil sees the reply. A test that spoils a reply therefore does not undo what the service
    /// did for the request. Asked keeps the query too, while Spoil is given request.Path.
    /// </summary>
    sealed class Counted(AwardsWorld world, ILocalService shipped) : ILocalService
    {
        public Reply Answer(ServiceRequest request)
        {
            // Answers that overlap on different threads add their entries one at a time, which
            // List does not ensure by itself.
            lock (world.Asked) world.Asked.Add(request.Url.PathAndQuery);
            return world.Spoil(request.Path, shipped.Answer(request));
        }
    }
}
