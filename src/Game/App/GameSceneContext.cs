using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.App;

/// <summary>Makes everything that one deal needs, and begins it.</summary>
public sealed class GameSceneContext : SceneContext, IGameSurroundings
{
    /// <summary>The win bonus shrinks no further after this time.</summary>
    const float LongestDuration = 3599;

    readonly GamesManager games = ProjectContext.Require<GamesManager>();
    readonly IDataProvider store = ProjectContext.Require<IDataProvider>();
    readonly CorvaneAbTestsController groups = ProjectContext.Require<CorvaneAbTestsController>();
    readonly EventManagerCorvane events = ProjectContext.Require<EventManagerCorvane>();
    readonly HighScoreProvider highScore = ProjectContext.Require<HighScoreProvider>();
    readonly IUpdateManager updateManager = ProjectContext.Require<IUpdateManager>();
    readonly List<ITickableClient> clients = [];
    GameSaveScheduler saveScheduler = null!;
    GameLifeCycleController? lifeCycle;
    DealFlow? flow;
    WinScreenProvider? winScreens;

    /// <summary>Adds the table that shows the deal.</summary>
    public required Func<TableDeal, IGameScreenProvider, IGameTable> AddTable { get; init; }

    /// <summary>What lights up the table's columns.</summary>
    public required IColumnHighlights Highlights { get; init; }

    /// <summary>What shows hints on the table.</summary>
    public required IHintCards HintCards { get; init; }

    /// <summary>Opens the screens over the table; who plays without looking needs none.</summary>
    public WindowsManager? Windows { get; init; }

    /// <summary>Rules to play by in place of the game's own.</summary>
    public GameRules? OtherRules { get; init; }

    IGameTable Table => ProjectContext.Require<IGameTable>();

    protected override void InitContainer()
    {
        var game = games.Game!;
        FinishTutorialOfOldPlayers();

        saveScheduler = Bind(Object.Add(new GameSaveScheduler()));
        Bind(this);
        var levels = Bind(CreateLevelDataProvider(game.GameMode));
        try
        {
            game.Prepare(OtherRules ?? ProjectContext.Require<CorvaneGameSetupData>().GameRules, levels);
        }
        catch (InvalidDataException error)
        {
            Stage.Log.Error(error, this);
            TellOfDamage();
            return;
        }

        updateManager.SetPauseState(true);
        var configs = ProjectContext.Require<ConfigsHolder>();
        var scoring = configs.GetScoring(game.ScoreMode);
        var duration = AddClient(new GameDurationProvider(game.Stats.TimeInSeconds, LongestDuration));
        var multipliers = CreateMultipliers(game, configs);
        var score = Bind<IScoreProvider>(CreateScoreProvider(game));
        var scoreFacade = Bind<IScoreFacade>(new ScoreFacade(score, scoring, wastePenalty: null, duration, multipliers, groups));
        var tutorial = game.GameMode == GameMode.Tutorial ? Bind(CreateTutorial(game)) : null;
        var controller = AddClient(Bind(tutorial == null
            ? new CoreGameController(game, scoreFacade, scoring, groups, this)
            : new SpiderTutorialCoreGameController(game, scoreFacade, scoring, groups, this, tutorial)));

        var hintProvider = Bind<IHintProvider>(new SpiderHintProvider(controller));
        var hints = Bind(new HintController(game, hintProvider, groups, ProjectContext.Require<HighscoreSecondChanceProvider>(), Highlights));
        lifeCycle = new GameLifeCycleController(controller, saveScheduler, games, highScore, hints);
        var haptics = ProjectContext.Require<HapticsController>();
        haptics.OnGameStart();
        var windows = Windows ?? Object.Add(new WindowsManager());
        var orientation = ProjectContext.Require<OrientationProvider>();
        var device = ProjectContext.Require<IDeviceTypeProvider>();
        var screens = Bind(new GameScreenProvider(windows, orientation, device));
        winScreens = Bind(new WinScreenProvider(game, windows, highScore, orientation, device));
        var placements = new MovePlacements(controller, ProjectContext.Require<AdsManagerCorvane>(), ProjectContext.Require<InputLocker>(), events);
        if (Bind(AddTable(new(controller, hints, hintProvider, placements), screens)) is GameController table) Bind(table).AutoSolveStarted += haptics.OnAutoSolveStarted;
        flow = Bind(CreateFlow(game, lifeCycle, hints, new DealScreens(screens, winScreens)));
        flow.Init();
        var visualHints = Bind(Object.Add(new VisualHintController()));
        visualHints.Init(hints, hintProvider, game, HintCards, ProjectContext.Require<HintAnimationSettings>());
        Bind(new JokerProvider(controller, lifeCycle, Table, ProjectContext.Require<InputLocker>(), this));
        saveScheduler.Init(controller, games, ProjectContext.Require<GameSaveProvider>(), Table);
        foreach (var multiplier in multipliers)
            multiplier.Init(controller);
        controller.Init();
        OpenGameScreen(game, screens, flow, tutorial);
        if (game.GameMode != GameMode.Tutorial) ProjectContext.Require<AdsManagerCorvane>().Pacing.SetGsInterTimestamp();
    }

    protected override void OnStarted()
    {
        if (lifeCycle != null)
            Run(Begin());
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        clients.ForEach(updateManager.RemoveClient);
        lifeCycle?.Dispose();
        flow?.Dispose();
        winScreens?.Dispose();
    }

    void IGameSurroundings.ApplyAutoMoveWithMaxMoveDelay(Move autoMove) => Table.ApplyAutoMoveWithMaxMoveDelay(autoMove);

    void IGameSurroundings.OnDistributeFromWaste() => ProjectContext.Require<HapticsController>().OnDistributeFromWaste();

    void IGameSurroundings.SendScreenActionWasteTrigger(CorvaneGame game) => events.SendScreenActionWasteTrigger(game);

    void IGameSurroundings.RequestGameSave(bool instant) => saveScheduler.RequestGameSave(instant);

    static TutorialController CreateTutorial(CorvaneGame game) =>
        new SpiderTutorialController(game.ColumnProvider, ProjectContext.Require<TutorialConfigModel>());

    DealFlow CreateFlow(CorvaneGame game, GameLifeCycleController lifeCycle, HintController hints, IDealScreens screens)
    {
        var placement = ProjectContext.Require<CurrentUIPlacementProvider>();
        var ads = ProjectContext.Require<AdsManagerCorvane>();
        var wayToMenu = new WayToMenu(
            games, ProjectContext.Require<GameSceneOnlyModeProvider>(), ProjectContext.Require<GameModeProvider>(),
            ProjectContext.Require<TutorialProvider>(), ProjectContext.Require<GameAnalytics>(), placement, ads);
        var wayToResults = new WayToResults(
            screens, ProjectContext.Require<ILumoUtils>(), ads, ProjectContext.Require<InterstitialPlacementGameWin>(),
            ProjectContext.Require<OrientationProvider>(),
            ProjectContext.Require<IDeviceTypeProvider>(), placement, ProjectContext.Require<InputLocker>(), this);
        return new DealFlow(
            game, lifeCycle, hints, Table, screens, games, ProjectContext.Require<HighscoreSecondChanceProvider>(),
            ProjectContext.Require<DealReports>(), wayToMenu, wayToResults);
    }

    void OpenGameScreen(CorvaneGame game, GameScreenProvider screens, DealFlow flow, TutorialController? tutorial)
    {
        if (Windows == null) return;
        Bind(Windows);
        var gameScreens = new GameScreenWiring(Windows, tutorial);
        var templates = new UiSceneSettingsAggregate(
            gameScreens.Templates, MenuWindows.InDeal(game, flow, lifeCycle!, screens), ResultsWiring.GetTemplates());
        Windows.Initialize(templates, ProjectContext.Require<IDeviceTypeProvider>(), ProjectContext.GetInstance<ILocalizationListener>());
        Object.Add(new TimeoutController()).Init(game, ProjectContext.Require<GameAnalytics>(), Windows, flow,
            ProjectContext.Require<GameSceneOnlyModeProvider>(), ProjectContext.Require<ConfigWrapper>());
        Object.Add(new GameSceneWatcher(
            game.GameMode, Windows, ProjectContext.Require<WindowTracker>(), ProjectContext.Require<IWindowsInfoProvider>(),
            ProjectContext.Require<AdsManagerCorvane>(), ProjectContext.Require<DeeplinkReceiver>(), ProjectContext.Require<InputLocker>(),
            ProjectContext.Require<StatusBarProvider>()));
        ProjectContext.Require<OrientationProvider>().SetWindowsManager(Windows);
        gameScreens.AddTo(Object);
        Bind(Object.Add(new BannerHeightTracker(ProjectContext.Require<AdsManagerCorvane>())));
        Bind<IGameScreenProvider>(screens);
        Deferred.DoNextFrame(() => screens.OpenGameScreen("open_app"), this);
    }

    /// <summary>The table has two frames to find its place before the white sheet goes.</summary>
    IEnumerator<Wait> Begin()
    {
        yield return Wait.Frames(2);
        yield return Wait.Until(() => !LoadingController.IsCovering);
        var placement = ProjectContext.Require<InterstitialPlacementStartGame>();
        placement.ShowInterstitial(() =>
        {
            placement.Disabled = false;
            updateManager.SetPauseState(false);
            Table.StartGame();
            lifeCycle!.StartGame();
        });
    }

    /// <summary>Says in place of the table why there is none.</summary>
    void TellOfDamage() => Windows?.Object.AddChild("Problem")
        .Add(new Caption { Size = 22, Align = new(0.5f, 0.5f), Margins = Margins.All(40) }).Says("levels_unreadable").Object.Fill();

    /// <summary>Whoever has played a version without the tutorial needs none.</summary>
    void FinishTutorialOfOldPlayers()
    {
        const string checkedKey = "last_version_tutorial";
        if (store.GetValue(checkedKey, false)) return;
        if (ProjectContext.Require<StartCountProvider>().Count > 0)
            ProjectContext.Require<TutorialProvider>().FinishTutorial();
        store.SetValue(checkedKey, true);
    }

    ILevelDataProvider CreateLevelDataProvider(GameMode mode)
    {
        var random = Stage.Random;
        if (OtherRules != null) return new ShuffledLevelDataProvider(new(OtherRules), random);
        return mode switch
        {
            GameMode.Tutorial => new SpiderTutorialLevelDataProvider(),
            GameMode.HighScore => FromDatabase(() => ProjectContext.Require<HighScoreLevelProvider>().ChooseLevel(random)),
            _ => FromDatabase(ChooseRandom),
        };

        ILevelDataProvider FromDatabase(Func<int> chooseLevel) => new LevelDataProvider(
            new DBSpiderRandomLevels(Path.Combine(Stage.Host.AssetsFolder, "levels", "game_spider_data.db")), chooseLevel, random, events);

        int ChooseRandom() => ProjectContext.GetInstance<DebugLevelData>() is { Enabled: true, SelectedLevel: var chosen }
            ? chosen
            : SpiderLevelsConstants.GetRandomLevel(ProjectContext.Require<ISuitsModeProvider>().SuitsMode, random);
    }

    ScoreProvider CreateScoreProvider(CorvaneGame game)
    {
        if (game.GameMode == GameMode.HighScore) return highScore;
        ScoreProvider score = game.ScoreMode != ETypeScore.Vegas ? new ScoreProvider()
            : store.GetValue("vegas_cummulative_relaunch", false) ? ProjectContext.Require<VegasCumulativeScoreProvider>()
            : new VegasScoreProvider();
        score.SetGame(game);
        return score;
    }

    List<IScoreMultiplier> CreateMultipliers(CorvaneGame game, ConfigsHolder configs)
    {
        var remote = ProjectContext.Require<ConfigWrapper>();
        var multipliers = new List<IScoreMultiplier>();
        if (game.GameMode == GameMode.HighScore)
        {
            multipliers.Add(new StageScoreMultiplier(configs.GetScoreCoefficientForStage(highScore.CurrentStage)));
            if (groups.TimeLowersScore)
                multipliers.Add(new TimeScoreMultiplier(remote));
            if (groups.MovesLowerScore)
                multipliers.Add(new MovesScoreMultiplier(remote));
        }
        if (game.DrawMode == DrawMode.Draw3)
            multipliers.Add(new Draw3ScoreMultiplier(remote));
        return multipliers;
    }

    T AddClient<T>(T client) where T : ITickableClient
    {
        clients.Add(client);
        updateManager.AddClient(client);
        return client;
    }
}
