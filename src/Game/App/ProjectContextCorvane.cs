using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.LocalServer;
using Corvane.Platform;
using Corvane.Ui;

namespace Corvane.Game.App;

/// <summary>Makes the services that live as long as the program, each after those that it needs, and opens the first scene.</summary>
public sealed class ProjectContextCorvane(IAnalytics analytics) : ProjectContext
{
    const int FirstStock = 10;

    /// <summary>The field of the support desk that names the player.</summary>
    const string SupportPlayerField = "360012974318";

    const int ParallelDownloads = 4;

    protected override void InitContainer()
    {
        LumoCrashlytics.Start();
        Bind(new ResourcesLoader());
        var device = Bind<IDeviceTypeProvider>(new DeviceTypeProvider());
        var store = Bind<IDataProvider>(new PrefsDataProvider(new LibraryJsonProvider()));
        Bind(new MigrationController(store, Stage.Preferences)).BeforeInitializationMigrate();
        var ads = Bind(new AdsManagerCorvane());
        var inputLocker = Bind(new InputLocker());

        var startCount = Bind(new StartCountProvider(store));
        var finishedCount = Bind(new FinishedCountProvider(store));
        var winCount = Bind(new WinCountProvider(store));
        var tryCount = Bind(new TryCountProvider(store));
        Bind(new ScreenOpenedCountProvider(store));
        var finishedDeals = Bind(new FinishedDealsProvider(store));
        var events = Bind(new EventManagerCorvane(analytics, store, startCount, finishedCount, tryCount));
        var gameAnalytics = Bind(new GameAnalytics(startCount, tryCount, finishedCount, winCount, finishedDeals, events));

        var remoteConfig = Bind<IConfigController>(new ConfigControllerAndroid_v3_16());
        var config = Bind(new ConfigWrapper(remoteConfig, events));
        var groups = Bind(new CorvaneAbTestsController(device));

        var audio = Bind(new AudioManager(store));
        Bind<IClickFeedback>(new ClickFeedback(audio, events));
        var texts = Bind<ILocalizationController>(LocalizationController.Create(() => Require<ILumoUtils>().GetLocalizationCode(), () => groups.EnglishForAsia));
        var localization = Bind<ILocalizationListener>(new LocalizationListener(texts));
        Bind(new ThemeManager()).Init(store, ResourcesLoader.LoadAsset<ThemesCatalog>("Configs/ThemesCatalog")!);

        var json = Bind<IJsonProvider>(new EngineJsonProvider());
        var rules = Bind(CorvaneGameSetupData.Read(ReadConfig("GameSettingsSpider"), json));
        Bind(json.FromJson<ConfigsHolder>(ReadConfig("Scoring")));
        Bind(json.FromJson<CardAnimationSettings>(ReadConfig("CardAnimation")));
        Bind(new GameViewDataProvider(rules, Bind(new HandModeProvider(store))));
        Bind(new StyleProvider(store));
        Bind<ITableFeedback>(new TableSounds(audio));
        var time = Bind<TimeProvider>(new StageTime(Stage));
        Bind<IUpdateManager>(Object.Add(new UpdateManager()));
        Bind(Object.Add(new AutolockController())).SetAutolock(store.GetValue("autolock", false));

        Bind(new AppVersion(store, Stage.Device.Version));
        Bind(new DebugLevelData());
        Bind(new CurrentUIPlacementProvider());
        var tutorial = Bind(new TutorialProvider(store));
        Bind(new DailyGameProvider(store));
        var dailyLevels = Bind(SpiderDailyChallengeConfig.Load());
        var scoringMode = Bind(new ScoringModeProvider(store));
        var drawMode = Bind<IDrawModeProvider>(new DrawModeProvider(store));
        var suitsMode = Bind<ISuitsModeProvider>(new SuitsModeProvider(store));
        var gameMode = Bind(new GameModeProvider());

        var highScore = Bind(new HighScoreProvider(store, config, drawMode, suitsMode, time));
        var secondChance = Bind(new HighscoreSecondChanceProvider(store, groups, highScore));
        Bind(new VegasCumulativeScoreProvider(store));
        var stats = Bind(new StatsController(store));
        Bind(new HighScoreLevelProvider(config, highScore, secondChance, drawMode, suitsMode, events));

        var saves = Bind(new GameSaveProvider(store, rules.GameRules, groups));
        var saveValidator = Bind(new SaveValidator(gameMode, highScore, saves));
        var attempts = Bind(new NewLevelAttemptsProvider(store, highScore));
        var games = Bind(new GamesManager(
            saves, saveValidator, highScore, gameMode, tutorial, drawMode, suitsMode, scoringMode, dailyLevels, attempts, events,
            () => CorvaneSceneManager.FadeToScene(CorvaneSceneManager.GameScene)));

        Bind(new GameSceneOnlyModeProvider());
        var rewards = Bind<IRewards>(new CorvaneRewardedManager(ads, remoteConfig, localization, audio));
        Bind(new HintCountProvider(store, config, rewards, inputLocker));
        Bind(new UndoCountProvider(store, config, rewards, inputLocker));

        // Who listens first to a deal is told first: analytics must know whether it begins or goes on.
        gameAnalytics.Init(games, highScore);
        games.OnManagedGameChange += highScore.SetGame;
        games.OnManagedGameChange += stats.SetGame;

        remoteConfig.Initialize();
        var utils = Bind(new CorvaneLumoUtilsAndroid());
        Bind<ILumoUtils>(utils);
        Bind(new HapticsController(store, utils));
        utils.Initialize();
        Bind(new StatusBarProvider(utils, device, Bind(new OrientationProvider(device, groups))));
        var support = Bind(new LumoZendesk());
        support.Initialize(groups);
        var app = Bind(new LumoAppController());
        app.ContactSupport += support.ShowHelpCenter;
        BindWeb(new DefaultRequestsHeadersProvider(app, localization), json);
    }

    /// <summary>Waits for the player's consent, then for the test groups, and plays.</summary>
    public void Begin()
    {
        var app = Require<LumoAppController>();
        app.ConsentAccepted += OnConsentAccepted;
        app.SessionStateChanged += CountSession;
        app.Initialize();
    }

    /// <summary>Outside services are answered by what ships with the game, unless the settings name a real server.</summary>
    void BindWeb(IRequestsHeadersProvider headers, IJsonProvider json)
    {
        var isOnline = ResourcesLoader.LoadAsset<PluginAnswers>("Configs/Plugins")?.Online ?? true;
        var web = Bind(new ShippedWeb(Stage, isOnline));
        var content = ResourcesLoader.LoadAsset<TamloServerLink>(ResourcesLoader.ConfigsFolderName + "ContentServer") ?? new();
        content.Link = web.Serve("content", new ShippedContent(new(Path.Combine(Stage.Host.AssetsFolder, "content"))));
        ServerSettings.Init(content);
        Bind<IBinarySerializer>(new BinarySerializer());
        Bind(new EngineWebRequestProvider(this, useGzipCompression: true));
        Bind(new ResourcesProvider(content, json, headers, ParallelDownloads));
    }

    static void CountSession(LumoSessionState state)
    {
        const string countKey = "number_session";
        var store = Require<IDataProvider>();
        if (state == LumoSessionState.started)
            store.SetValue(countKey, store.GetValue(countKey, 0) + 1);
    }

    void OnConsentAccepted(bool isAccepted)
    {
        if (!isAccepted) return;
        Require<LumoAppController>().ConsentAccepted -= OnConsentAccepted;
        var groups = Require<CorvaneAbTestsController>();
        groups.AllTestsStarted += OnAllTestsStarted;
        groups.Initialize();
    }

    /// <summary>Takes up what depends on the test groups, and plays.</summary>
    void OnAllTestsStarted()
    {
        Require<ILocalizationController>().Initialize();
        Require<OrientationProvider>().Init();
        var statusBar = Require<StatusBarProvider>();
        statusBar.Init();
        statusBar.ShowStatusBar();
        Require<GameSceneOnlyModeProvider>().Init(Require<CorvaneAbTestsController>());
        var ads = Require<AdsManagerCorvane>();
        ads.Initialize();
        ads.IsCrossPromoEnable = true;
        var highScore = Require<HighScoreProvider>();
        highScore.Init(Require<HighscoreSecondChanceProvider>());
        Require<LumoZendesk>().SetCustomParameter(SupportPlayerField, Require<LumoAppController>().Euid);
        Require<MigrationController>().PostInitializationMigrate(Require<GameSaveProvider>(), highScore);
        GrantFirstStock();
        Require<GamesManager>().ContinueOrStartHighScoreGame("first_launch");
    }

    /// <summary>Gives a new player hints and undos, once.</summary>
    static void GrantFirstStock()
    {
        const string grantedKey = "hints_and_undo_config_values_set";
        var (store, config) = (Require<IDataProvider>(), Require<ConfigWrapper>());
        if (store.GetValue(grantedKey, false)) return;
        Require<UndoCountProvider>().Count = config.GetValue("undo_start", FirstStock, count => count >= 0, "undoCount < 0");
        Require<HintCountProvider>().Count += config.GetValue("hints_start", FirstStock, count => count >= 0, "hintsCount < 0");
        store.SetValue(grantedKey, true);
    }

    static string ReadConfig(string name) => ResourcesLoader.LoadAsset<string>(ResourcesLoader.ConfigsFolderName + name)
        ?? throw new FileNotFoundException($"{name} is missing in the assets.");
}
