/*
 * Brings up the timed events on a locally served event service and connects them to the rest of
 * the game. Start does most of it: it gathers the initialization data, binds the controller,
 * subscribes to it, initialises it, and then wires windows, results and main screen. AfterStart
 * hands over awards that the cabinet lacks, and the other overrides pass later requests on to the
 * controller. Members that may be asked before the controller is bound use GetInstance and accept
 * null; the rest use Require and depend on Start having run.
 */
using System.Globalization;
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.LiveOps;
using Corvane.LocalServer;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.App;

/// <summary>Joins the timed events to the deals, the main screen, the results, the trophies and the reminders.</summary>
sealed class LiveOpsWiring : ModuleWiring, IDeepLinkTarget
{
    const int CanvasOrder = 20;
    const string ShadowColorKey = "container_shadow_color";

    public override WindowsManager? Windows => ProjectContext.GetInstance<LiveOpsController>()?.WindowsManager;

    public string LinkHost => "liveops";

    public bool AcceptsLinks => IsEventRunning;

    static LiveOpsController Controller => Require<LiveOpsController>();

    /// <summary>
    /// The state alone is not enough, as it can still read Started when the finish date has passed.
    /// The comparison is strict, so an event that finishes exactly now no longer runs; a missing
    /// controller or event also gives false.
    /// </summary>
    static bool IsEventRunning =>
        ProjectContext.GetInstance<LiveOpsController>()?.CurrentEvent is { State: LiveOpsEventState.Started } ev && ev.FinishDate > LiveOpsTimeManager.Now;

    public override void Start(ProjectContextCorvane root)
    {
        var store = Require<IDataProvider>();
        // These windows hang on the lasting root and not on a scene's, because an event screen has
        // to stay visible while one scene gives way to the next.
        var windows = root.Stage.Scenes.Lasting.Root.AddModuleWindows("Events", CanvasOrder);
        var segments = new LiveOpsContentSegments(store, Require<ConfigWrapper>());
        var notifications = new CorvaneLiveOpsNotificationAdapter(Require<INotificationsScheduleFacade>(), Require<GameSceneOnlyModeProvider>());
        var progress = new CorvaneLiveOpsProgressCollection(store);
        var data = new LiveOpsInitializationData
        {
            AbProvider = Require<CorvaneAbTestsController>(),
            AppStateSender = BindSender(root, windows, segments),
            DataProvider = store,
            DeviceTypeProvider = Require<IDeviceTypeProvider>(),
            JsonProvider = new LibraryJsonProvider(),
            LocalizationListener = Require<ILocalizationListener>(),
            LocalizationAdapter = new CorvaneLiveOpsLocalizationAdapter(Require<ILocalizationController>()),
            NotificationAdapter = notifications,
            ProgressCollection = progress,
            UiAdapter = BindUiAdapter(root),
            StorageProvider = Require<IStorageInfoProvider>(),
            WindowsManager = windows,
            Screens = controller => new LiveOpsScreens(controller),
            AppWindows = new UiSceneSettings().Add(window => ActionSheetLiveOpsVc.Build(window, MenuWindows.Services)),
        };
        var sounds = ResourcesLoader.LoadAsset<LiveOpsSoundSettings>("Configs/LiveOpsSoundSettings") ?? new([]);
        // Binding comes before Initialize so that the sender and the UI adapter, which hold only a
        // lookup for the controller, can find it from then on. A missing sound asset has already
        // been replaced by empty settings.
        var controller = root.Bind(new SceneObject(nameof(LiveOpsController)).Add(new LiveOpsController(ServeSettings(), sounds, data)));

        // Both handlers are attached before Initialize, so a state change or a reward raised
        // during it still reaches them.
        controller.EventStateChanged += segments.OnEventStateChanged;
        controller.ApplyReward += OnRewardReceived;
        controller.Initialize(Require<DeeplinkReceiver>().DeepLink);
        PastEventLevels.Delete(controller, progress, root.Stage.Preferences);

        // The event screen stays in sight until white has covered it for the next scene.
        root.Stage.Scenes.ScenesEnded += controller.HideAllLiveOpsUi;
        // Event windows have a manager of their own, so their screen ids must be passed to the
        // shared info provider here.
        windows.OpenWindow += window => Require<IWindowsInfoProvider>().CurrentScreenId = window.ScreenId;
        Require<IApplicationFocusObserver>().AddListener(notifications);
        Require<ResultsFeatures>().GetEventColors = GetResultsColors;
        var mainScreen = Require<MainScreenFeatures>();
        // Asks only whether there is a current event, in whatever state. It can be true while
        // IsEventRunning is false, for example once the finish date has passed.
        mainScreen.HasCurrentEvent = () => controller.CurrentEvent != null;
        mainScreen.AddBanner(BannerPlace.Event, slot => BuildBanner(slot, mainScreen));
    }

    /// <summary>Hands in the awards that the cabinet lacks: it may have failed when they were won.</summary>
    public override void AfterStart()
    {
        if (ProjectContext.GetInstance<CorvaneAwardsManager>() is not { } awards) return;
        // The cabinet's ids are text, so each id from the controller is turned into text before
        // the comparison. If the cabinet holds 7 and the controller reports 7 and 9 as earned,
        // only 9 passes the filter and is handed in.
        var known = awards.AwardsManager.Cabinet.GetCollectedEventAwards().Select(award => award.id).ToHashSet();
        foreach (var (eventId, award) in Controller.GetEarnedAwards(id => !known.Contains($"{id}"))) awards.HandleEventStageCompleted(eventId, award);
    }

    /// <summary>
    /// The assignment is skipped when no adapter is bound.
    /// </summary>
    public override void OnMenuLoaded(WindowsManager menu) => ProjectContext.GetInstance<CorvaneLiveOpsUiAdapter>()?.WindowsManager = menu;

    public override bool OpenScreen(ScreenType screen)
    {
        var isOpened = screen switch
        {
            ScreenType.LiveOpsWin => Controller.OpenLiveOpsScreenFromWinScreen(),
            ScreenType.LiveOpsGame => Controller.OpenLiveOpsScreenFromGame(),
            _ => false,
        };
        // An opening is reported only if the controller confirms it; other screen types have
        // already yielded false above.
        if (isOpened) Require<CorvaneLiveOpsUiAdapter>().ReportOpened(Require<CurrentUIPlacementProvider>().CurrentUIPlacement);
        return isOpened;
    }

    /// <summary>
    /// The starter is looked up only for the LiveOps mode, because the mode is tested first. The
    /// result is true only if the starter agrees as well.
    /// </summary>
    public override bool StartGame(GameMode mode, string placement) => mode == GameMode.LiveOps && Require<LiveOpsLevelStarter>().StartGame(placement);

    public bool OpenFromDeeplink(string link) => Controller.OpenLiveOpsScreenFromDeeplink(link);

    static LiveOpsSettings ServeSettings()
    {
        // The paths below are appended to this address as they are, so it has to end with a slash.
        // Both results replace whatever addresses the settings asset contains.
        var server = Require<ShippedWeb>().Serve("events", new EventService(Require<TimeProvider>(), EventProgramme.Shipped));
        var settings = ResourcesLoader.LoadAsset<LiveOpsSettings>("Configs/LiveOpsSettings") ?? new();
        return settings with { ConfigUrl = server + "api/v1/event", CdnUrl = server + "api/coord" };
    }

    static CorvaneLiveOpsAppStateSender BindSender(ProjectContextCorvane root, WindowsManager windows, LiveOpsContentSegments segments)
    {
        var saves = Require<GameSaveProvider>();
        var starter = root.Bind(new LiveOpsLevelStarter(
            Require<GamesManager>(), saves, Require<IMenuScene>, Require<CurrentUIPlacementProvider>(),
            (level, chosen) => AskHowToGoOn(windows, level, chosen)));
        // The controller is passed as a lookup because it does not exist yet: this sender is part
        // of the data that its constructor takes.
        var sender = root.Bind(new CorvaneLiveOpsAppStateSender(
            starter, segments, Require<LumoAppController>(), Require<TutorialProvider>(), Require<WinCountProvider>(),
            Require<AudioManager>(), Require<IDataProvider>(), Require<TimeProvider>(), Require<LiveOpsController>));
        sender.Init(Require<DealReports>(), saves);
        return sender;
    }

    static CorvaneLiveOpsUiAdapter BindUiAdapter(ProjectContextCorvane root) => root.Bind(new CorvaneLiveOpsUiAdapter(
        Require<MainScreenFeatures>(), Require<EventManagerCorvane>(), Require<ScreenOpenedCountProvider>(), Require<CurrentUIPlacementProvider>(),
        Require<StatusBarProvider>(), Require<AudioManager>(), (type, menu) => LiveOpsUiHelper.GetAlertPopupData(type, menu, Require<LumoZendesk>()),
        Require<LiveOpsController>));

    /// <summary>
    /// Puts the choice between restarting and going on to the player. The callback chosen runs only
    /// after a click made while the event is still running, so a caller must not count on an
    /// answer.
    /// </summary>
    static void AskHowToGoOn(WindowsManager windows, PlayRequestData level, Action<bool> chosen)
    {
        var sheet = windows.Open<ActionSheetLiveOpsVc, string>(windows.GetTop()?.ScreenId ?? "", isPopup: true);
        sheet.GameButtonClicked = restart =>
        {
            // The event may have ended behind the question; its screen leaves when that has closed.
            if (!IsEventRunning) return;
            // The event's screen stays in sight until the deal has covered it, but without input: it must not end the event meanwhile.
            windows.CloseTopmost(withOpenPrevious: false);
            chosen(restart);
        };
        // An anchor is set only on a tablet, and only when the request names the play button it
        // came from.
        if (ScreenUtils.IsTablet && level.PlayButton is { } button) sheet.SetAnchor(button);
    }

    static LiveOpsBanner BuildBanner(BannerSlot slot, MainScreenFeatures mainScreen)
    {
        var holder = slot.Root.AddChild("Banner");
        holder.Size = BannerSlot.Size;
        var animation = new CorvaneLiveOpsBannerAnimation(holder, slot);
        // AllowTournamentBanner is read when the animation completes, so a delegate assigned after
        // this line is still called, and a missing one is passed over.
        animation.OnComplete += () => mainScreen.AllowTournamentBanner?.Invoke();
        slot.Windows.OrientationChanged += animation.OnOrientationChanged;
        var banner = LiveOpsBanner.Build(holder, Controller, animation);
        banner.RequestToShowPopup = popup => popup.ShowPopup(null);
        return banner;
    }

    /// <summary>
    /// Gives null when no event data is loaded. Data without an entry under ShadowColorKey still
    /// gives colours, with null as the third; of several such entries the first counts.
    /// </summary>
    static ResultsColors? GetResultsColors() => Controller.CurrentEventBundleData is { } look
        ? new(look.EventTopColor, look.EventBottomColor, look.CustomColors.FirstOrDefault(color => color.Key == ShadowColorKey)?.Color)
        : null;

    /// <summary>
    /// Splits the rewards of an event by type: hints raise the player's hint count, and everything
    /// else goes to the awards manager, or nowhere if none is bound.
    /// </summary>
    static void OnRewardReceived(int eventId, IReadOnlyList<LiveOpsRewardItem> rewards)
    {
        var hints = Require<HintCountProvider>();
        foreach (var reward in rewards)
        {
            // NumberStyles.None admits digits only, so "12" counts while "-3" or " 5" is passed
            // over. The sum is made in long and clamped: a count of 2147483640 plus 10 becomes
            // 2147483647, where int arithmetic would wrap to a negative number.
            if (reward.Type != LiveOpsRewardType.Hint)
                ProjectContext.GetInstance<CorvaneAwardsManager>()?.HandleEventStageCompleted(eventId, reward);
            else if (int.TryParse(reward.Data, NumberStyles.None, CultureInfo.InvariantCulture, out var count))
                hints.Count = int.CreateSaturating((long)hints.Count + count);
        }
    }
}
