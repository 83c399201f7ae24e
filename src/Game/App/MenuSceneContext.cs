/*
 * Wires the windows of the menu to the services of the whole program, then picks the first screen
 * by CorvaneSceneManager.DefaultScreenType. Requests to start a game go to GamesManager by their
 * mode, and a mode not listed here is offered to the feature modules. Links are followed only
 * after the loading picture has begun to leave, and the handler added then is removed when the
 * scene is destroyed. FirstCrossPromoShown on the ads manager decides whether a visit without a
 * usable link shows the cross promo.
 */
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Ui;
using static Corvane.Core.ProjectContext;

namespace Corvane.Game.App;

/// <summary>The composition root of the menu scene: it opens the screen that the last game asked for, and starts games for the menu's screens.</summary>
public sealed class MenuSceneContext(WindowsManager windows) : SceneContext, IMenuScene
{
    readonly ProjectContextCorvane root = Require<ProjectContextCorvane>();
    readonly GamesManager games = Require<GamesManager>();
    readonly GameModeProvider gameMode = Require<GameModeProvider>();
    readonly AdsManagerCorvane ads = Require<AdsManagerCorvane>();
    readonly DeeplinkReceiver links = Require<DeeplinkReceiver>();
    readonly StatusBarProvider statusBar = Require<StatusBarProvider>();
    readonly WindowTracker tracker = Require<WindowTracker>();

    public void StartNewDefaultModeGame(string placement) => StartNewGame(gameMode.DefaultGameMode, placement);

    public void StartNewGame(GameMode mode, string placement)
    {
        // While this is set, ListenForLinks does not show the cross promo in a menu that is opened
        // later.
        ads.FirstCrossPromoShown = true;
        // It stays in sight until the white overlay has covered it.
        if (windows.GetTop() is MainScreenViewController main) main.Unsubscribe();
        StartGame(mode, placement);
    }

    public void StartGame(GameMode mode, string placement)
    {
        switch (mode)
        {
            case GameMode.Random:
                games.StartNewRandom(placement);
                break;
            case GameMode.Tutorial:
                games.StartTutorial(placement, fromSettings: true);
                break;
            case GameMode.HighScore:
                games.StartNewHighScoreGame(placement);
                break;
            case GameMode.DailyChallenge:
                games.StartDaily(Require<DailyGameProvider>().LastSelectedDate, placement);
                break;
            default:
                // Modules are asked in order and the first that returns true takes the mode, so
                // the rest are not called. These calls are not guarded as in ForEachModule: an
                // error in a module reaches the caller, as does the one for a mode that nobody
                // takes.
                if (!root.Modules.Any(module => module.StartGame(mode, placement))) throw new NotImplementedException($"game mode {mode} not supported");
                break;
        }
    }

    public void ContinueGame()
    {
        if (gameMode.DefaultGameMode == GameMode.HighScore) games.ContinueLastHighScoreGame();
        else games.ContinueGameFromSaveIfPossible(Require<GameSaveProvider>().GetSave(GameSaveKeyProvider.GetRandomSaveKey()));
    }

    protected override void InitContainer()
    {
        Bind<IMenuScene>(this);
        Bind(windows);
        statusBar.SetStyle(StatusBarStyle.Dark);
        statusBar.ShowStatusBar();
        windows.Initialize(MenuWindows.InMenu(windows, this), Require<IDeviceTypeProvider>(), Require<ILocalizationListener>());
        // Added before the modules and the default screen get their turn, so that the first window
        // also sets CurrentScreenId and reaches the tracker.
        windows.OpenWindow += OnOpenWindow;
        Require<OrientationProvider>().SetWindowsManager(windows);
        var mainScreen = Object.Add(new MainScreenLink(Require<MainScreenFeatures>(), windows));
        root.ForEachModule(module => module.OnMenuLoaded(windows));
        OpenDefaultScreen(mainScreen);
        // IsCovering is also false when there is no loading picture, as on a return from a game,
        // so there is nothing to wait for then.
        Deferred.WaitFor(() => !LoadingController.IsCovering, ListenForLinks, this);
    }

    protected override void OnPauseChanged(bool paused)
    {
        if (!paused && windows.GetTop() is { } window) tracker.OnResumed(window.ScreenId);
    }

    protected override void OnDestroyed()
    {
        // The receiver outlives this scene and would keep calling it. If the scene goes before
        // ListenForLinks has run, removing the handler does nothing.
        links.OnDeepLinkReceived -= OnDeepLinkReceived;
        base.OnDestroyed();
    }

    void OpenDefaultScreen(IMainScreen mainScreen)
    {
        var screen = CorvaneSceneManager.DefaultScreenType;
        // Reset before any module is asked, so that a request counts for one visit only, even if
        // opening its screen fails.
        CorvaneSceneManager.DefaultScreenType = ScreenType.Main;
        var isOpened = false;
        // After one module has returned true, the others are no longer asked. A module that throws
        // leaves isOpened false, so if none succeeds the main screen opens.
        if (screen != ScreenType.Main) root.ForEachModule(module => isOpened = isOpened || module.OpenScreen(screen));
        if (isOpened) statusBar.SetStyle(StatusBarStyle.Light);
        else mainScreen.Open();
    }

    void OnOpenWindow(IWindowController window)
    {
        Require<IWindowsInfoProvider>().CurrentScreenId = window.ScreenId;
        tracker.OnWindowOpened(window, countsAlerts: false);
    }

    void ListenForLinks()
    {
        links.OnDeepLinkReceived += OnDeepLinkReceived;
        if (!Follow(links.DeepLink) && !ads.FirstCrossPromoShown) ads.ShowCrossPromo();
    }

    void OnDeepLinkReceived(string link) => Follow(link);

    /// <summary>Acts on the link if it can, and drops it either way.</summary>
    bool Follow(string link)
    {
        // The caller has already passed the text of the link, so clearing the receiver first loses
        // nothing here, and the same link is not followed again.
        links.Clear();
        return new MenuSceneDeepLinkHandler(root.Modules, ads, Require<SessionCounter>(), windows).ProcessDeepLink(link);
    }
}
