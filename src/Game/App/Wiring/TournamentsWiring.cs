/*
 * Builds the tournaments controller and ties it to the rest of the game. Start creates the windows
 * and adapters, gets the server link, packs them into one data object for the controller, and
 * binds a TournamentsWrapper around it. That bound wrapper is what the other members work through
 * later, when they open screens, follow deep links or show a waiting popup. Events are attached
 * before the controller is initialized.
 */
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.LiveOps;
using Corvane.LocalServer;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Tournaments;
using Corvane.Ui;

namespace Corvane.Game.App;

/// <summary>
/// Joins the tournaments to their server, the main screen, the results, the trophy cabinet and deep links.
/// The game's own program leaves it out.
/// </summary>
sealed class TournamentsWiring(TournamentsServerLink link) : ModuleWiring, IDeepLinkTarget
{
    /// <summary>
    /// Names both the entry in WebAccess and the service given to ShippedWeb; the two must stay
    /// equal to concern the same server.
    /// </summary>
    const string Service = "tournaments";
    const int CanvasOrder = 30;

    /// <summary>
    /// Null until Start has bound the wrapper, so whoever goes through the modules' windows has to
    /// allow for that.
    /// </summary>
    public override WindowsManager? Windows => ProjectContext.GetInstance<TournamentsWrapper>()?.WindowsManager;

    public string LinkHost => "tournaments";

    /// <summary>
    /// Links are refused until the wrapper exists, because OpenFromDeeplink requires it.
    /// </summary>
    public bool AcceptsLinks => ProjectContext.GetInstance<TournamentsWrapper>() != null;

    /// <summary>
    /// For code that runs after Start; members that may be asked earlier use GetInstance and accept
    /// null.
    /// </summary>
    static TournamentsWrapper Wrapper => Require<TournamentsWrapper>();

    public override void Start(ProjectContextCorvane root)
    {
        var settings = TournamentsSettings.Load();
        var home = root.Stage.Scenes.Lasting.Root;
        var windows = home.AddModuleWindows("Tournament windows", CanvasOrder);
        // The window manager and the deal flow are passed as lookups, not as values. Start runs
        // before the first scene opens, so a value taken here would fix the answer of that moment.
        var ui = new TournamentsUiAdapter(
            ProjectContext.GetInstance<WindowsManager>, ProjectContext.GetInstance<DealFlow>, Require<MainScreenFeatures>(),
            Require<EventManagerCorvane>(), Require<CurrentUIPlacementProvider>(), Require<IUiUtilsAdapter>(), Require<GameSceneOnlyModeProvider>());
        var sender = root.Bind(new TournamentsAppStateSender(
            Require<LumoAppController>(), ui, ProjectContext.GetInstance<IMenuScene>, Require<HighScoreProvider>(), Require<HighscoreSecondChanceProvider>()));
        // Serve runs while the arguments are evaluated, so the server's address is settled before
        // the data object is built.
        var data = CreateInitializationData(sender, ui, windows, Serve(root.Stage, settings));
        var controller = home.AddChild("Tournaments").Add(new TournamentsController(settings, data));
        // The popup check is passed as a function, so it judges the windows open when a popup is
        // wanted, not those open now.
        var wrapper = root.Bind(new TournamentsWrapper(controller, windows, () => CanShowPopUpOnScreen(root), ui));

        sender.Follow(Require<GamesManager>());
        controller.RequestShowPopUp += wrapper.OnShowPopUpRequested;
        controller.ApplyReward += Require<CorvaneAwardsManager>().AwardsAdapterEvents.EventAwardChanged;
        windows.OpenWindow += OnOpenWindow;
        Require<ResultsFeatures>().Tournament = wrapper;
        Require<MainScreenFeatures>().Shown += wrapper.ShowPendingPopUp;
        Require<MainScreenFeatures>().AddBanner(BannerPlace.Tournament, slot => BuildBanner(slot, controller));
        // OfType drops modules whose manager is null at this moment, so one created later is not
        // followed. The wrapper is already bound, so this module's own manager can be in the list
        // too; the handler ignores all but one kind of window.
        foreach (var others in root.Modules.Select(module => module.Windows).OfType<WindowsManager>()) others.WindowClosed += OnOtherWindowClosed;
        CloseScreensWithScene(root.Stage.Scenes, wrapper, Require<GameSceneOnlyModeProvider>());
        // Comes last, so that anything raised during initialization finds its handlers, and the
        // results and main screen already know the tournament.
        controller.Initialize();
    }

    /// <summary>
    /// The screen type is tested first, so a request for another screen returns false without
    /// requiring the wrapper.
    /// </summary>
    public override bool OpenScreen(ScreenType screen) => screen == ScreenType.Tournaments && Wrapper.OpenTournaments();

    /// <summary>
    /// The leaderboards go by the same fixed id here as in the display event that OnOpenWindow
    /// sends, so both reports name one screen.
    /// </summary>
    public override string GetScreenId(IWindowController window) =>
        window is TournamentsLeaderboardsScreenController ? TournamentsWrapper.TournamentsScreenId : window.ScreenId;

    // A link that leads only to a message must leave the main screen open below it.
    public bool OpenFromDeeplink(string text) => Wrapper.TournamentsController.OpenTournamentsScreenFromDeeplink(text) && Wrapper.IsScreenOpen;

    /// <summary>
    /// Combines the four objects that Start prepared with services from the context. Autorotation
    /// is enabled on tablets only.
    /// </summary>
    static TournamentsInitializationData CreateInitializationData(
        TournamentsAppStateSender sender, TournamentsUiAdapter ui, WindowsManager windows, TournamentsServerLink server)
    {
        return new()
        {
            AppStateSender = sender,
            UiAdapter = ui,
            SoundsAdapter = new TournamentsSoundsAdapter(Require<AudioManager>()),
            ProgressCollection = new TournamentsProgressCollection(Require<IDataProvider>()),
            WindowsManager = windows,
            DeviceTypeProvider = Require<IDeviceTypeProvider>(),
            Autorotation = new(Require<OrientationProvider>(), EnabledAutorotation: Require<IDeviceTypeProvider>().IsTablet()),
            LocalizationListener = Require<ILocalizationListener>(),
            CultureInfoConfig = ResourcesLoader.LoadAsset<CultureInfoConfig>("Configs/CultureInfoConfig"),
            DataProvider = Require<IDataProvider>(),
            JsonProvider = new LibraryJsonProvider(),
            Serializer = Require<IBinarySerializer>(),
            ServerLink = server,
            RequestsProvider = Require<EngineWebRequestProvider>(),
            ResourcesProvider = Require<ResourcesProvider>(),
            AppController = Require<LumoAppController>(),
            AbProvider = Require<CorvaneAbTestsController>(),
            Zendesk = Require<LumoZendesk>(),
            AwardsManager = Require<CorvaneAwardsManager>().AwardsManager,
        };
    }

    /// <summary>Returns the link with the address of its server: its own, or else the local service's.</summary>
    TournamentsServerLink Serve(Stage stage, TournamentsSettings settings)
    {
        TournamentContent.AddTo(Require<ShippedContent>(), new(stage.Host.AssetsFolder));
        // The link's own address is entered before ShippedWeb is asked for the one to use.
        stage.Get<WebAccess>().Addresses[Service] = link.ReleaseUrl;
        // The hash prefix comes from the same settings object that the controller receives, so
        // both sides work with one value.
        var service = new TournamentService(Require<TimeProvider>(), new(Path.Combine(stage.Host.UserFolder, "tournament_server")), settings.HashPrefix);
        // Slashes at the end are cut off, and the timeout is carried over from the link passed to
        // the constructor.
        return new() { ReleaseUrl = Require<ShippedWeb>().Serve(Service, service).TrimEnd('/'), RequestTimeout = link.RequestTimeout };
    }

    static TournamentsBanner BuildBanner(BannerSlot slot, TournamentsController controller)
    {
        // The slot is hidden before the banner is built in it, and nothing in this method shows it
        // again; the animation receives the slot.
        slot.Root.Active = false;
        var root = slot.Root.AddChild("Banner");
        root.Size = BannerSlot.Size;
        var banner = root.Add(new TournamentsBanner(controller));
        banner.Initialize(new TournamentsBannerAnimation(root.Add(new Group()), slot));
        // Each new banner replaces the callback of the one before. If its banner is gone by the
        // time it is called, the callback does nothing.
        Require<MainScreenFeatures>().AllowTournamentBanner = () => banner.Alive()?.IsBannerAllowed = true;
        return banner;
    }

    /// <summary>A popup may open over the main screen and over results, unless another module shows a window there.</summary>
    bool CanShowPopUpOnScreen(ProjectContextCorvane root) =>
        ProjectContext.GetInstance<WindowsManager>()?.GetTop()
            is { IsShown: true } and (MainScreenViewController or WinScreenVcBase or SpiderLandscapeWinScreen)
        && !root.Modules.Any(module => module != this && module.Windows?.GetTop() is { IsShown: true });

    /// <summary>The tournament's screens end with the menu. Without a menu they open over the run, which is reloaded below them.</summary>
    static void CloseScreensWithScene(Scenes scenes, TournamentsWrapper wrapper, GameSceneOnlyModeProvider gameSceneOnly) => scenes.ScenesEnded += () =>
    {
        // Both conditions are read each time the scenes end, so a change of mode after Start
        // counts.
        if (wrapper.IsScreenOpen && !gameSceneOnly.GameSceneOnlyModeEnabled) wrapper.TournamentsController.CloseAllWindows();
    };

    static void OnOtherWindowClosed(IWindowController window)
    {
        // CanShowPopUpOnScreen refuses while another module's window is shown, so a popup held
        // back by this one gets its next chance when it closes.
        if (window is EventFinishedPopUpVc) Wrapper.ShowPendingPopUp();
    }

    static void OnOpenWindow(IWindowController window)
    {
        // Only the leaderboards send a display event, but the current screen id below follows
        // every window opened here.
        if (window is TournamentsLeaderboardsScreenController)
            Require<EventManagerCorvane>().SendScreenDisplay(TournamentsWrapper.TournamentsScreenId, Require<CurrentUIPlacementProvider>().CurrentUIPlacement);
        Require<IWindowsInfoProvider>().CurrentScreenId = window.ScreenId;
    }
}
