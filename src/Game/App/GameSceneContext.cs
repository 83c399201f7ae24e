/*
 * Builds one deal's services and binds them where Require and GetInstance can find them.
 * InitContainer runs its steps in a fixed order, since later ones look up what earlier ones bound:
 * score, controller, hints, screen providers, table, life cycle, flow. Only then are the
 * multipliers and the controller initialised and the screens opened. OnStarted runs Begin, which
 * waits until the table can be seen and then starts the deal and the clock. OnDestroyed takes the
 * clients off the clock and disposes of the services kept by Own.
 */
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Core.ProjectContext;

namespace Corvane.Game.App;

/// <summary>The composition root of the game scene: it makes everything that one deal needs, and begins the deal.</summary>
public sealed class GameSceneContext : SceneContext, IGameSurroundings
{
    /// <summary>The win bonus shrinks no further after this time.</summary>
    const float LongestDuration = 3599;

    /// <summary>
    /// Taken when the context is created, so GamesManager must already hold the deal; without one
    /// the scene fails here.
    /// </summary>
    readonly CorvaneGame game = Require<GamesManager>().Game ?? throw new InvalidOperationException("No deal was started.");
    readonly IUpdateManager clock = Require<IUpdateManager>();
    readonly List<ITickableClient> clockClients = [];
    readonly List<IDisposable> disposables = [];

    /// <summary>Adds the table that shows the deal.</summary>
    public required Func<TableDeal, IGameScreenProvider, IGameTable> AddTable { get; init; }

    /// <summary>What lights up the table's columns.</summary>
    public required IColumnHighlights Highlights { get; init; }

    /// <summary>What shows hints on the table.</summary>
    public required IHintCards HintCards { get; init; }

    /// <summary>Opens the screens over the table; null for a deal that is played without screens.</summary>
    public WindowsManager? Windows { get; init; }

    /// <summary>Rules to play by in place of the game's own.</summary>
    public GameRules? OtherRules { get; init; }

    /// <summary>
    /// Looked up at each use, because it is bound only in BindController, which must have run
    /// before.
    /// </summary>
    static CoreGameController Controller => Require<CoreGameController>();

    static IGameTable Table => Require<IGameTable>();

    protected override void InitContainer()
    {
        FinishTutorialOfOldPlayers();
        // When the levels can't be read, nothing more is bound, so OnStarted finds no life cycle
        // and the deal doesn't begin.
        if (!LayOutCards()) return;

        // Time stands still during the set-up; Begin lets it run again.
        clock.SetPauseState(true);
        var multipliers = BindScore();
        BindController();
        BindHints();
        BindScreenProviders();
        BindTable();
        BindLifeCycle();
        BindFlow();
        StartController(multipliers);
        if (Windows != null) OpenScreens(Bind(Windows));
        if (game.GameMode != GameMode.Tutorial) Require<AdsManagerCorvane>().Pacing.SetGsInterTimestamp();
    }

    protected override void OnStarted()
    {
        if (GetInstance<GameLifeCycleController>() is { } lifeCycle) Run(Begin(lifeCycle));
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The clock isn't made here, so it could go on ticking the deal's clients if they stayed
        // on it.
        clockClients.ForEach(clock.RemoveClient);
        disposables.ForEach(service => service.Dispose());
    }

    /// <summary>
    /// These members look their services up when called. That lets BindController pass this object
    /// to the controller before the table and the save scheduler exist.
    /// </summary>
    void IGameSurroundings.ApplyAutoMoveWithMaxMoveDelay(Move autoMove) => Table.ApplyAutoMoveWithMaxMoveDelay(autoMove);

    void IGameSurroundings.OnDistributeFromWaste() => Require<HapticsController>().OnDistributeFromWaste();

    void IGameSurroundings.SendScreenActionWasteTrigger(CorvaneGame deal) => Require<EventManagerCorvane>().SendScreenActionWasteTrigger(deal);

    void IGameSurroundings.RequestGameSave(bool instant) => Require<GameSaveScheduler>().RequestGameSave(instant);

    /// <summary>Players of a version without the tutorial skip it.</summary>
    static void FinishTutorialOfOldPlayers()
    {
        const string checkedKey = "last_version_tutorial";
        var store = Require<IDataProvider>();
        // The mark is set at the first run whatever the count, so the test is made once. A new
        // player with a count of 0 is marked and keeps the tutorial, even when a later run would
        // find a count of 3.
        if (store.GetValue(checkedKey, false)) return;
        if (Require<StartCountProvider>().Count > 0) Require<TutorialProvider>().FinishTutorial();
        store.SetValue(checkedKey, true);
    }

    static void StartController(List<IScoreMultiplier> multipliers)
    {
        // Multipliers need the controller, yet BindScore makes them before it exists, because the
        // score facade that the controller takes needs them. Their Init closes that circle, ahead
        // of the controller's own.
        multipliers.ForEach(multiplier => multiplier.Init(Controller));
        Controller.Init();
    }

    /// <summary>Returns false if the levels can't be read; a message then stands in place of the table.</summary>
    bool LayOutCards()
    {
        var levels = Bind(LevelWiring.CreateProvider(Stage, game.GameMode, OtherRules));
        try
        {
            game.Prepare(OtherRules ?? Require<CorvaneGameSetupData>().GameRules, levels);
            return true;
        }
        catch (InvalidDataException error)
        {
            // Only InvalidDataException is handled; other errors go on to the caller. Without
            // Windows, the log alone tells of the failure.
            Stage.Log.Error(error, this);
            Windows?.Object.AddChild("Problem").Fill()
                .Add(new Caption { Size = 22, Align = new(0.5f), Margins = Margins.All(40) })
                .Says("levels_unreadable");
            return false;
        }
    }

    List<IScoreMultiplier> BindScore()
    {
        // Starts from the seconds already in the deal's stats, not from zero, and ticks with the
        // clock, which is paused until Begin.
        var duration = OnClock(new GameDurationProvider(game.Stats.TimeInSeconds, LongestDuration));
        var multipliers = ScoreWiring.CreateMultipliers(game);
        var score = Bind<IScoreProvider>(ScoreWiring.CreateProvider(game));
        var scoring = Require<ConfigsHolder>().GetScoring(game.ScoreMode);
        Bind<IScoreFacade>(new ScoreFacade(score, scoring, wastePenalty: null, duration, multipliers, Require<CorvaneAbTestsController>()));
        return multipliers;
    }

    void BindController()
    {
        var score = Require<IScoreFacade>();
        var scoring = Require<ConfigsHolder>().GetScoring(game.ScoreMode);
        var groups = Require<CorvaneAbTestsController>();
        // Bound in this mode only, so GetInstance gives null in other deals, which OpenScreens and
        // Begin allow for.
        var tutorial = game.GameMode == GameMode.Tutorial
            ? Bind<TutorialController>(new SpiderTutorialController(game.ColumnProvider, Require<TutorialConfigModel>()))
            : null;
        // Both kinds are bound as CoreGameController, the type of the whole expression, so
        // Controller finds either.
        OnClock(Bind(tutorial == null
            ? new CoreGameController(game, score, scoring, groups, this)
            : new SpiderTutorialCoreGameController(game, score, scoring, groups, this, tutorial)));
    }

    void BindHints()
    {
        var provider = Bind<IHintProvider>(game.GameRules.SendsRunsHome ? new SpiderHintProvider(Controller) : new RuleHintProvider(Controller));
        var hints = Bind(new HintController(game, provider, Require<CorvaneAbTestsController>(), Require<HighscoreSecondChanceProvider>(), Highlights));
        Bind(Object.Add(new VisualHintController(hints, provider, game, HintCards, Require<HintAnimationSettings>())));
    }

    void BindScreenProviders()
    {
        // A deal without screens still needs a manager to give to the providers. The one made here
        // isn't initialised, as OpenScreens is skipped.
        var windows = Windows ?? Object.Add(new WindowsManager());
        var orientation = Require<OrientationProvider>();
        var device = Require<IDeviceTypeProvider>();
        // Bound under the interface for the table and under its class for OpenScreens.
        Bind<IGameScreenProvider>(Bind(new GameScreenProvider(windows, orientation, device)));
        Own(new WinScreenProvider(game, windows, Require<HighScoreProvider>(), orientation, device));
    }

    void BindTable()
    {
        var placements = new MovePlacements(Controller, Require<AdsManagerCorvane>(), Require<InputLocker>(), Require<EventManagerCorvane>());
        var table = Bind(AddTable(new(Controller, Require<HintController>(), Require<IHintProvider>(), placements), Require<IGameScreenProvider>()));
        // The table is bound as IGameTable; a GameController can then be asked for by its class as
        // well.
        if (table is GameController visible) Bind(visible);
    }

    void BindLifeCycle()
    {
        var games = Require<GamesManager>();
        // The scheduler comes first because the life cycle takes it, and the joker provider takes
        // the life cycle. The table must be bound by now.
        var saves = Bind(Object.Add(new GameSaveScheduler(Controller, games, Require<GameSaveProvider>(), Table)));
        var lifeCycle = Own(new GameLifeCycleController(Controller, saves, games, Require<HighScoreProvider>(), Require<HintController>(), Require<IDataProvider>()));
        Bind(new JokerProvider(Controller, lifeCycle, Table, Require<InputLocker>(), this));
    }

    void BindFlow() => Own(DealFlowWiring.Create(game, this)).Init();

    void OpenScreens(WindowsManager windows)
    {
        var flow = Require<DealFlow>();
        var screens = Require<GameScreenProvider>();
        var gameScreens = new GameScreenWiring(windows, GetInstance<TutorialController>());
        var templates = new UiSceneSettingsAggregate(gameScreens.Templates, MenuWindows.InDeal(game, flow, screens), ResultsWiring.GetTemplates());
        windows.Initialize(templates, Require<IDeviceTypeProvider>(), Require<ILocalizationListener>());
        // Comes before the game screen is opened, so that the watchers hear of that window too.
        WatchWindows(windows, flow);
        gameScreens.AddTo(Object);
        Deferred.DoNextFrame(() => screens.OpenGameScreen("open_app"), this);
    }

    void WatchWindows(WindowsManager windows, DealFlow flow)
    {
        var ads = Require<AdsManagerCorvane>();
        Object.Add(new TimeoutController(game, Require<GameAnalytics>(), windows, flow, Require<GameSceneOnlyModeProvider>(), ads, Require<ConfigWrapper>()));
        Object.Add(new GameSceneWatcher(
            game.GameMode, windows, Require<WindowTracker>(), Require<IWindowsInfoProvider>(), ads, Require<DeeplinkReceiver>(),
            Require<InputLocker>(), Require<StatusBarProvider>()));
        Require<OrientationProvider>().SetWindowsManager(windows);
        Bind(Object.Add(new BannerHeightTracker(ads)));
    }

    /// <summary>Gives the table two frames to lay itself out, and starts the deal once it can be seen.</summary>
    IEnumerator<Wait> Begin(GameLifeCycleController lifeCycle)
    {
        yield return Wait.Frames(2);
        yield return Wait.Until(() => !LoadingController.IsCovering);
        var placement = Require<InterstitialPlacementStartGame>();
        placement.ShowInterstitial(() =>
        {
            placement.Disabled = false;
            // In the tutorial, the time stands still while the player reads the welcome.
            Deferred.WaitFor(() => GetInstance<TutorialController>() is not { Step: 0 }, () => clock.SetPauseState(false), this);
            // Runs once the placement calls back. In a tutorial the clock may still be paused
            // here, as it waits for Step to leave 0; without a tutorial that condition holds at
            // once.
            Table.StartGame();
            lifeCycle.StartGame();
        });
    }

    /// <summary>Has the game's clock tick a client until the scene ends.</summary>
    T OnClock<T>(T client) where T : ITickableClient
    {
        clockClients.Add(client);
        clock.AddClient(client);
        return client;
    }

    /// <summary>Binds a service, and disposes of it when the scene ends.</summary>
    T Own<T>(T service) where T : class, IDisposable
    {
        // OnDestroyed disposes of the services in the order in which they were added here.
        disposables.Add(service);
        return Bind(service);
    }
}
