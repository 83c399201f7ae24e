/*
 * Fills the container of the whole program and hands over to StartUp. InitContainer runs
 * BindServices, whose steps go from storage to web access, and a step may directly require only
 * what has been bound before it. Begin then runs StartUp, which calls StartModules when the A/B
 * groups are known. The list of modules is shared by all of this and can shrink: a module that
 * throws in Bind, Start or AfterStart is removed, and later calls pass it by. Errors elsewhere in
 * the start go to FailStart, which reports them to the host.
 */
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.Engine;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.LocalServer;
using Corvane.Platform;
using Corvane.Ui;

namespace Corvane.Game.App;

/// <summary>The composition root: it makes the services that live as long as the program, each after those that it needs.</summary>
public sealed class ProjectContextCorvane : ProjectContext
{
    const int ParallelDownloads = 4;

    readonly IAnalytics analytics;
    readonly List<ModuleWiring> modules;

    internal ProjectContextCorvane(IAnalytics analytics, IEnumerable<ModuleWiring> modules)
    {
        this.analytics = analytics;
        // A copy of its own, because modules that fail are removed from it later.
        this.modules = [.. modules];
    }

    /// <summary>The feature modules, without any that failed to start.</summary>
    internal IReadOnlyList<ModuleWiring> Modules => modules;

    /// <summary>
    /// Looked up at each read, so it works only after BindStorage has bound the IDataProvider.
    /// </summary>
    static IDataProvider Store => Require<IDataProvider>();

    /// <summary>Waits for the player's consent and the A/B groups, and opens the first scene.</summary>
    /// <param name="openScene">Opens a scene at once, in place of the loading picture and the usual first scene.</param>
    public void Begin(Action? openScene = null) => RunStartStep(() => new StartUp(this, openScene).Begin());

    /// <summary>Runs a step of the start. The stage would only log its error and leave a white window, so it ends the program here.</summary>
    internal void RunStartStep(Action step)
    {
        // Once the host has a failure, further steps are skipped. If binding failed, for example,
        // Begin does not go on with half of the services.
        if (Stage.Host.Failure != null) return;
        try
        {
            step();
        }
        catch (Exception error)
        {
            FailStart(error);
            // Thrown again so that the caller does not go on as if the step had succeeded.
            throw;
        }
    }

    /// <summary>Binds a service of a module.</summary>
    internal new T Bind<T>(T service) where T : class => base.Bind(service);

    internal void StartModules()
    {
        // Two passes, so that in AfterStart a module can count on Start having run for all modules
        // that are left. One that fails in the first pass is gone before the second.
        KeepModulesThatSurvive(module => module.Start(this));
        KeepModulesThatSurvive(module => module.AfterStart());
    }

    /// <summary>Calls every module. An error in one is logged, and the others go on.</summary>
    internal void ForEachModule(Action<ModuleWiring> call) => modules.ForEach(module => Try(module, call));

    protected override void InitContainer() => RunStartStep(BindServices);

    protected override void OnSceneContextFailed(Exception error)
    {
        // While the loading picture covers the scene, a scene context that fails means a failed
        // start. Later errors are not turned into one here.
        if (LoadingController.IsCovering) FailStart(error);
    }

    protected override void OnPauseChanged(bool paused)
    {
        if (paused) return;
        foreach (var module in modules)
        {
            // A module without windows, or with none open, is passed over. The return below ends
            // the search at the first open window, so one resume reports one window at most from
            // here.
            if (module.Windows?.GetTop() is not { } window) continue;
            Require<WindowTracker>().OnResumed(module.GetScreenId(window));
            return;
        }
    }

    /// <summary>
    /// The name is added to the configs folder, and the text is parsed by the bound IJsonProvider,
    /// so this too needs BindStorage to have run.
    /// </summary>
    static T ReadConfig<T>(string name) where T : class =>
        ResourcesLoader.Require(ResourcesLoader.ConfigsFolderName + name, Require<IJsonProvider>().FromJson<T>);

    /// <summary>An error about a file says all in its message; any other is a fault of the program, and needs its stack trace.</summary>
    void FailStart(Exception error) => Stage.Host.Fail(error is InvalidDataException or IOException or UnauthorizedAccessException ? error.Message : error.ToString());

    void BindServices()
    {
        LumoCrashlytics.Start();
        // Lets scene contexts and modules require the root itself, as MenuSceneContext does.
        Bind(this);
        BindStorage();
        BindPlugins();
        BindDevice();
        BindLookAndLanguage();
        BindNotifications();
        BindAnalytics();
        BindRules();
        BindChoices();
        BindRecords();
        BindGames();
        BindAds();
        BindRewards();
        BindWeb();
        // Modules come last, so that their Bind can require any service bound above.
        KeepModulesThatSurvive(module => module.Bind(this));
    }

    void BindStorage()
    {
        Bind(new ResourcesLoader());
        Bind<IJsonProvider>(new EngineJsonProvider());
        Bind<IBinarySerializer>(new BinarySerializer());
        Bind<IDataProvider>(new PrefsDataProvider(new LibraryJsonProvider()));
        // Runs before the services below are built on the store, so they start from migrated data.
        // The second half, PostInitializationMigrate, needs the saves and the high score and is
        // called by StartUp.
        Bind(new MigrationController(Store, Stage.Preferences)).BeforeInitializationMigrate();
        Bind(new AppVersion(Store, Stage.Device.Version));
        Bind(new SessionCounter(Store));
        Bind<TimeProvider>(new StageTime(Stage));
        Bind<IUpdateManager>(Object.Add(new UpdateManager()));
    }

    void BindPlugins()
    {
        Bind<IConfigController>(new ConfigControllerAndroid_v3_16()).Initialize();
        // One instance is bound under two types: its own for the Android adapters, and ILumoUtils
        // for code that needs only the interface.
        var utils = Bind(new CorvaneLumoUtilsAndroid());
        Bind<ILumoUtils>(utils).Initialize();
        // The inner Bind runs first and returns its argument, so the device type is bound as well
        // as passed on.
        var groups = Bind<CorvaneAbTestsController>(new SpiderCorvaneAbTestsController(Bind<IDeviceTypeProvider>(new DeviceTypeProvider())));
        var support = Bind(new LumoZendesk());
        support.Initialize(groups);
        Bind(new LumoAppController()).ContactSupport += support.ShowHelpCenter;
        Bind(new DeeplinkReceiver(utils, Stage.Host));
    }

    void BindDevice()
    {
        var utils = Require<CorvaneLumoUtilsAndroid>();
        var device = Require<IDeviceTypeProvider>();
        var orientation = Bind(new OrientationProvider(device, Require<CorvaneAbTestsController>()));
        var uiUtils = Bind<IUiUtilsAdapter>(new UiUtilsAdapter(utils));
        var statusBar = Bind(new StatusBarProvider(utils, uiUtils, device, orientation));
        // Kept under its own type, because the same instance is bound as IWindowsInfoProvider and
        // added below as a focus listener.
        var windowInfo = new WindowInfoProvider(utils);
        Bind<IWindowsInfoProvider>(windowInfo);
        Bind(new BannerPositionProvider(orientation, device));
        Bind<IStorageInfoProvider>(new StorageInfoProvider(utils));
        Bind(new HapticsController(Store, utils));
        Bind(Object.Add(new AutolockController(Store)));
        Bind(new InputLocker());

        var focus = Bind<IApplicationFocusObserver>(Object.Add(new ApplicationFocusObserver()));
        focus.AddListener(new ApplicationFocusListenerUiAdapter(uiUtils, statusBar));
        focus.AddListener(windowInfo);
    }

    void BindLookAndLanguage()
    {
        var groups = Require<CorvaneAbTestsController>();
        // StartUp initializes the groups only after consent, so EnglishForAsia is passed as a
        // function to be read later, not as a value read now.
        var texts = Bind<ILocalizationController>(LocalizationController.Create(Require<ILumoUtils>().GetLocalizationCode, () => groups.EnglishForAsia));
        Bind<ILocalizationListener>(new LocalizationListener(texts));
        Bind(new ThemeManager()).Init(Store, ResourcesLoader.Require<ThemesCatalog>("Configs/ThemesCatalog"));
        Bind(new StyleProvider(Store));
        var white = Bind(WhiteUI.Create(Stage));
        Require<OrientationProvider>().OrientationChanged += _ => white.RestartFade();
        // AudioManager is bound in passing here. ClickFeedback and the rewards require it later,
        // so this step must stay ahead of theirs.
        Bind<ITableFeedback>(new TableSounds(Bind(new AudioManager(Store)), Require<HapticsController>()));
        Bind(new MainScreenFeatures());
        SaveFailureNotice.Watch(Stage, Require<IUpdateManager>(), Require<IDeviceTypeProvider>(), Require<ILocalizationListener>());
    }

    void BindNotifications()
    {
        var config = ResourcesLoader.LoadAsset<NotificationConfig>("Configs/Notifications") ?? new();
        var adapter = new NotificationAdapter(Require<ILumoUtils>(), Stage.Host.Reminders);
        // The clearing happens right here, during binding, and so at each start of the program.
        Bind<INotificationsScheduleFacade>(new NotificationsScheduleFacade(adapter, new(Require<ILocalizationController>(), config)))
            .ClearAllNotifications();
    }

    void BindAnalytics()
    {
        var starts = Bind(new StartCountProvider(Store));
        var finishes = Bind(new FinishedCountProvider(Store));
        var tries = Bind(new TryCountProvider(Store));
        var openings = Bind(new ScreenOpenedCountProvider(Store));
        // Breaks a circle: GamesManager needs the event manager, and the event manager needs
        // parameters taken from GamesManager. The Lazy puts off these lookups until the value is
        // first read, which must not happen before BindGames has bound GamesManager.
        var deals = new Lazy<DealParameters>(() => new(
            Require<GamesManager>(), Require<GameModeProvider>(), Require<HighScoreProvider>(), Require<HighscoreSecondChanceProvider>(),
            Require<OrientationProvider>(), starts, finishes, tries));
        var events = Bind(new EventManagerCorvane(analytics, Store, Require<SessionCounter>(), openings, Require<TimeProvider>(), deals));
        Bind(new ConfigWrapper(Require<IConfigController>(), events));
        Bind(new WindowTracker(events, openings, Bind(new CurrentUIPlacementProvider())));
        Bind<IClickFeedback>(new ClickFeedback(Require<AudioManager>(), events));
    }

    void BindRules()
    {
        var json = Require<IJsonProvider>();
        var rules = Bind(RulePresets.Load(RulePresets.Spider, json));
        Bind(ReadConfig<ConfigsHolder>("Scoring"));
        Bind(ReadConfig<CardAnimationSettings>("CardAnimation"));
        Bind(ResourcesLoader.Require<TutorialConfigModel>("Configs/SpiderTutorial"));
        Bind(ReadConfig<HintAnimationSettings>("HintAnimation"));
        // HandModeProvider is bound while the arguments are evaluated, so it is there before the
        // view data provider is built.
        Bind(new GameViewDataProvider(rules, Bind(new HandModeProvider(Store))));
        Bind(SpiderDailyChallengeConfig.Load());
    }

    /// <summary>
    /// Each service here takes the store or nothing, so none depends on another. The step as a
    /// whole must precede BindRecords and BindGames, which require the draw, suits and game modes.
    /// </summary>
    void BindChoices()
    {
        Bind(new DebugLevelData());
        Bind(new TutorialProvider(Store));
        Bind(new DailyGameProvider(Store));
        Bind(new ScoringModeProvider(Store));
        Bind<IDrawModeProvider>(new DrawModeProvider(Store));
        Bind<ISuitsModeProvider>(new SuitsModeProvider(Store));
        Bind(new NoMoreMovesProvider(Store));
        Bind(new GameModeProvider());
        Bind(new GameSceneOnlyModeProvider());
    }

    void BindRecords()
    {
        var config = Require<ConfigWrapper>();
        var drawMode = Require<IDrawModeProvider>();
        var suitsMode = Require<ISuitsModeProvider>();
        var highScore = Bind(new HighScoreProvider(Store, config, drawMode, suitsMode, Require<TimeProvider>()));
        // The second chance takes the high score in its constructor. The link back cannot be made
        // that way, so StartUp adds it with highScore.Init.
        var secondChance = Bind(new HighscoreSecondChanceProvider(Store, Require<CorvaneAbTestsController>(), highScore));
        Bind(new HighScoreLevelProvider(config, highScore, secondChance, drawMode, suitsMode, Require<EventManagerCorvane>()));
        Bind(new VegasCumulativeScoreProvider(Store));
        Bind(new StatsController(Store));
    }

    void BindGames()
    {
        var highScore = Require<HighScoreProvider>();
        var gameMode = Require<GameModeProvider>();
        var saves = Bind(new GameSaveProvider(Store, Require<CorvaneGameSetupData>().GameRules, Require<CorvaneAbTestsController>()));
        // SaveValidator and NewLevelAttemptsProvider are bound inside this argument list. The last
        // argument is how GamesManager gets to the game scene: it calls a function and needs no
        // reference to the scene manager.
        var games = Bind(new GamesManager(
            saves, Bind(new SaveValidator(gameMode, highScore, saves)), highScore, gameMode, Require<TutorialProvider>(),
            Require<IDrawModeProvider>(), Require<ISuitsModeProvider>(), Require<ScoringModeProvider>(), Require<SpiderDailyChallengeConfig>(),
            Bind(new NewLevelAttemptsProvider(Store, highScore)), Require<EventManagerCorvane>(),
            () => CorvaneSceneManager.FadeToScene(CorvaneSceneManager.GameScene)));
        Bind(new DealReports());
        Bind(new ResultsFeatures());
        // Without this asset the animations use the defaults of the config class.
        Bind(ResourcesLoader.LoadAsset<UIAnimationsConfig>(ResourcesLoader.ConfigsFolderName + "UIAnimations") ?? new());

        var deals = Bind(new GameAnalytics(
            Require<StartCountProvider>(), Require<TryCountProvider>(), Require<FinishedCountProvider>(), Bind(new WinCountProvider(Store)),
            Bind(new FinishedDealsProvider(Store)), highScore, Require<EventManagerCorvane>()));
        // Listeners are called in this order, and analytics must see a deal before the others have changed it.
        deals.Init(games);
        games.OnManagedGameChange += highScore.SetGame;
        games.OnManagedGameChange += Require<StatsController>().SetGame;
        // GamesManager is built from the high score, so calls in the other direction go through
        // this event.
        highScore.OnStageReplayed += games.StartHighScoreNextStage;
    }

    void BindAds()
    {
        var events = Require<EventManagerCorvane>();
        var inputLocker = Require<InputLocker>();
        // The count of won screens is passed as a function, since a number read now would stay as
        // it is at the start.
        var pacing = new InterstitialPacing(Require<TimeProvider>(), () => events.WonScreensCount, Require<FinishedDealsProvider>());
        var ads = Bind(new AdsManagerCorvane(pacing, Require<IDeviceTypeProvider>(), Require<BannerPositionProvider>()));
        Bind(new ChangeToLandscapeTutorialProvider(Store, Require<GameModeProvider>(), Require<IDeviceTypeProvider>(), Require<OrientationProvider>()));
        Bind(new InterstitialPlacementStartGame(ads, inputLocker, Require<GamesManager>(), Require<HighScoreProvider>()));
        Bind(new InterstitialPlacementGameWin(ads, inputLocker));
    }

    void BindRewards()
    {
        var config = Require<ConfigWrapper>();
        var inputLocker = Require<InputLocker>();
        var rewards = Bind(new CorvaneRewardedManager(
            Require<AdsManagerCorvane>(), Require<IConfigController>(), Require<ILocalizationListener>(), Require<AudioManager>(),
            Require<StatusBarProvider>()));
        // Bound a second time as an interface, so both lookups give the same instance.
        Bind<IRewards>(rewards);
        Bind(new HintCountProvider(Store, config, rewards, inputLocker));
        Bind(new UndoCountProvider(Store, config, rewards, inputLocker));
    }

    /// <summary>Outside services are answered by what ships with the game, unless the settings name a real server.</summary>
    void BindWeb()
    {
        // Without the Plugins file the game counts as online.
        var isOnline = ResourcesLoader.LoadAsset<PluginAnswers>("Configs/Plugins")?.Online ?? true;
        var web = Bind(new ShippedWeb(Stage, isOnline));
        var content = ResourcesLoader.LoadAsset<TamloServerLink>(ResourcesLoader.ConfigsFolderName + "ContentServer") ?? new();
        // Link is filled in before ServerSettings and ResourcesProvider receive the object. The
        // content comes from the folder "content" inside the host's assets folder.
        content.Link = web.Serve("content", Bind(new ShippedContent(new(Path.Combine(Stage.Host.AssetsFolder, "content")))));
        ServerSettings.Init(content);
        var headers = Bind<IRequestsHeadersProvider>(new DefaultRequestsHeadersProvider(Require<LumoAppController>(), Require<ILocalizationListener>()));
        Bind(new EngineWebRequestProvider(this, useGzipCompression: true));
        Bind(new ResourcesProvider(content, Require<IJsonProvider>(), headers, ParallelDownloads));
    }

    void KeepModulesThatSurvive(Action<ModuleWiring> call)
    {
        // Loops over a copy, because removing from the list during its own foreach would throw.
        foreach (var module in modules.ToArray())
            if (!Try(module, call)) modules.Remove(module);
    }

    bool Try(ModuleWiring module, Action<ModuleWiring> call)
    {
        // Set to true only after the call has returned. If a module throws in Start, Guard takes
        // the error, this stays false and KeepModulesThatSurvive removes the module. ForEachModule
        // ignores the result, so there a module that fails stays in the list.
        var isDone = false;
        Stage.Guard(() =>
        {
            call(module);
            isDone = true;
        }, module);
        return isDone;
    }
}
