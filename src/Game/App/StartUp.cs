using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Platform;
using Corvane.Ui;
using static Corvane.Core.ProjectContext;

namespace Corvane.Game.App;

/// <summary>The way from the bound services to the first scene: the player's consent, the A/B groups, and then all that depends on them.</summary>
/// <param name="root">The composition root, whose services are bound.</param>
/// <param name="openScene">Opens a scene at once, in place of the loading picture and the usual first scene.</param>
sealed class StartUp(ProjectContextCorvane root, Action? openScene)
{
    const int FirstStock = 10;

    /// <summary>The field of the support desk that names the player.</summary>
    const string SupportPlayerField = "360012974318";

    readonly LumoAppController app = Require<LumoAppController>();
    readonly CorvaneAbTestsController groups = Require<CorvaneAbTestsController>();
    readonly AdsManagerCorvane ads = Require<AdsManagerCorvane>();
    LoadingController? loading;

    public void Begin()
    {
        app.ConsentAccepted += OnConsentAccepted;
        app.SessionStateChanged += OnSessionStateChanged;
        app.Initialize();
    }

    void OnSessionStateChanged(LumoSessionState state)
    {
        if (state != LumoSessionState.started) return;
        Require<SessionCounter>().Increase();
        Require<EventManagerCorvane>().OnSessionStart(app.InstallDate);
        if (CorvaneSceneManager.IsCurrentScene(CorvaneSceneManager.MenuScene) || ads.FirstCrossPromoShown) ads.ShowCrossPromo();
    }

    void OnConsentAccepted(bool isAccepted)
    {
        if (!isAccepted) return;
        app.ConsentAccepted -= OnConsentAccepted;
        if (openScene == null) loading = LoadingController.Show(root.Stage);
        Require<WhiteUI>().FadeOut();
        groups.AllTestsStarted += OnAllTestsStarted;
        groups.Initialize();
    }

    void OnAllTestsStarted()
    {
        groups.AllTestsStarted -= OnAllTestsStarted;
        root.RunStartStep(StartGame);
    }

    void StartGame()
    {
        StartDevice();
        StartAds();
        StartPlayer();
        root.StartModules();
        if (loading != null) loading.LoadStartScene(OpenFirstScene);
        else openScene?.Invoke();
    }

    void StartDevice()
    {
        Require<INotificationsScheduleFacade>().NotificationAdapter.RequestNotificationsPermission();
        Require<OrientationProvider>().Init();
        Require<ChangeToLandscapeTutorialProvider>().Init();
        Require<GameSceneOnlyModeProvider>().Init(groups);
        var statusBar = Require<StatusBarProvider>();
        statusBar.Init();
        statusBar.ShowStatusBar();
        Require<ILocalizationController>().Initialize();
    }

    void StartAds()
    {
        ads.Init(Require<ConfigWrapper>());
        ads.IsCrossPromoEnable = true;
        var attempts = Require<NewLevelAttemptsProvider>();
        ads.SetLevelAttempt(attempts.Count);
        attempts.Increased += ads.SetLevelAttempt;
        Require<IApplicationFocusObserver>().AddListener(ads.Pacing);
    }

    void StartPlayer()
    {
        var highScore = Require<HighScoreProvider>();
        highScore.Init(Require<HighscoreSecondChanceProvider>());
        Require<LumoZendesk>().SetCustomParameter(SupportPlayerField, app.Euid);
        var saves = Require<GameSaveProvider>();
        Require<MigrationController>().PostInitializationMigrate(saves, highScore);
        // Else the main screen would show a best score with points that the run no longer has.
        if (saves.GetSave(GameSaveKeyProvider.GetHighScoreSaveKey()) is { GameMode: GameMode.HighScore, Stats: { } stats }) highScore.MatchSavedDeal(stats.Score);
        CheckStartHintsAndUndo();
    }

    /// <summary>Gives a new player hints and undos, once.</summary>
    void CheckStartHintsAndUndo()
    {
        const string grantedKey = "hints_and_undo_config_values_set";
        var store = Require<IDataProvider>();
        if (!groups.NewLoop || store.GetValue(grantedKey, false)) return;
        var config = Require<ConfigWrapper>();
        Require<HintCountProvider>().Count += config.GetValue(ConfigKeys.HintsStart, FirstStock, count => count >= 0, "hintsCount < 0");
        Require<UndoCountProvider>().Count = config.GetValue(ConfigKeys.UndoStart, FirstStock, count => count >= 0, "undoCount < 0");
        store.SetValue(grantedKey, true);
    }

    /// <summary>Opens the tutorial for a new player, and else the menu or the run.</summary>
    public static void OpenFirstScene()
    {
        const string placement = "first_launch";
        var games = Require<GamesManager>();
        if (!Require<TutorialProvider>().IsTutorialCompleted)
        {
            Require<AdsManagerCorvane>().FirstCrossPromoShown = true;
            games.StartTutorial(placement, fromSettings: false);
        }
        else if (Require<GameSceneOnlyModeProvider>().GameSceneOnlyModeEnabled)
        {
            games.ContinueOrStartHighScoreGame(placement);
        }
        else
        {
            CorvaneSceneManager.LoadScene(CorvaneSceneManager.MenuScene);
        }
    }
}
