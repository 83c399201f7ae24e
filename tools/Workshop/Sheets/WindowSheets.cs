/*
 * Gathers the named scenes of all windows into one table, joining its own entries with those of
 * the other sheets. The array is built once, when the class is first used, while each action runs
 * only when it is given a stage. OverFelt starts the services, builds a canvas with a
 * WindowsManager and hands that manager to the entry's action. Reward builds on OverFelt and asks
 * a RewardedManager for an offer, so the popup appears through the manager's own path.
 */
using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;
using Corvane.Workshop.Play;

namespace Corvane.Workshop.Sheets;

/// <summary>Shows windows as the game opens them.</summary>
public static class WindowSheets
{
    /// <summary>How each window is opened; add a line for each new one.</summary>
    public static readonly (string Name, Action<Stage> Open)[] All =
    [
        .. ResultsSheets.All,
        ("loading", OverFelt(windows => windows.Open<LoadingScreen>())),
        ("message", OverFelt(windows => windows.Open<LumoPopupController, LumoPopupData>(
            new("dialog_new_game_title", "dialog_new_game_text", "message", new("game_newgame", null), new("dialog_new_game_no", null)), isPopup: true))),
        ("reward-no-video", Reward(new() { FreeAfter = 3 })),
        ("reward-search", Reward(new(), isSearching: true)),
        ("reward-offline", Reward(new(), isOnline: false)),
        ("reward-offer", Reward(new()
        {
            ShowPopup = true, Sprite = "pictures/table/joker", WithCounter = true, CountRewards = 3, SpecialButton = "Sample", SpecialPrice = 20, SpecialCountReward = 5,
            TitleKey = "common_play", ButtonOkKey = "common_ok", ButtonCancelKey = "common_cancel",
        })),
        ("save-failed", OverFelt(windows => windows.Open<LumoPopupController, LumoPopupData>(
            new("save_failed_title", "save_failed_text", "save_failed", new("common_ok", null)), isPopup: true))),
        .. AwardsSheets.All,
        ("sample", OverFelt(windows => windows.Open<SampleScreen>())),
        ("sample-menu", OverFelt(windows => windows.Open<SampleMenu>())),
        ("sample-pages", OverFelt(windows => windows.Open<SamplePages, PagesSettings>(SamplePages.Rules(1, 2, 3), isPopup: true))),
        .. GameScreenSheets.All,
        .. OtherGameSheets.All,
        .. MenuSheets.All,
        .. DailySheets.All,
        .. EventSheets.All,
        .. TournamentSheets.All,
        .. PanelSheets.All,
        .. EditorSheets.All,
    ];

    /// <summary>
    /// Holds the builders for the windows that the table's own entries open through OverFelt. The
    /// message popup is listed by its view, although the entries open it by its controller. The
    /// reward popup isn't here, because Reward adds it with RewardedPopupVc.AddScene.
    /// </summary>
    static UiSceneSettings Templates => new UiSceneSettings()
        .Add(LoadingScreen.Build)
        .Add(LumoPopupView.Build)
        .Add(SampleScreen.Build)
        .Add(SampleMenu.Build)
        .Add(SamplePages.Build);

    /// <summary>Starts the game's services, lays green felt and opens a window over it.</summary>
    static Action<Stage> OverFelt(Action<WindowsManager> open) => stage =>
    {
        // Comes first, because the localization and the windows below are fetched from the
        // services that it sets up.
        CorvaneApp.Create(stage, new NoAnalytics());
        ProjectContext.Require<ILocalizationController>().Initialize();
        var camera = new SceneObject("Camera").Add(new Camera());
        WindowsManager? windows = null;
        // The callback hands the manager out through the captured variable, so it must have run by
        // the time AddChild returns. The manager is then initialized before any window is opened.
        stage.Scenes.Active.Root.AddChild("Windows", o =>
        {
            o.Add(new Canvas { Camera = camera });
            o.Add(new CanvasScalerUtil());
            o.AddChild("Felt").Fill().Add(new Image("pictures/backgrounds/1"));
            windows = o.Add(new WindowsManager());
        });
        windows!.Initialize(Templates, new DeviceTypeProvider(), ProjectContext.GetInstance<ILocalizationListener>());
        WhiteUI.Instance!.FadeOut();
        open(windows);
    };

    /// <summary>Asks for a reward that isn't free, unlike all of the game's own.</summary>
    static Action<Stage> Reward(RewardedItem offer, bool isOnline = true, bool isSearching = false) => OverFelt(windows =>
    {
        var stage = windows.Stage;
        // Set before the reward is asked for, so that the request already meets the wanted
        // connection; only reward-offline passes false.
        stage.Get<WebAccess>().IsReachable = isOnline;
        // The manager knows this single offer, and the request below names it by the offer's own
        // key. The callback ignores its four arguments, since only the popup matters here.
        var rewards = new RewardedManager(new(), new LumoConfig(), new() { RewardedItems = [offer] });
        RewardedPopupVc.AddScene(stage, rewards, ProjectContext.Require<ILocalizationListener>());
        rewards.GetReward(offer.Key, (_, _, _, _) => { });
        // The click on Accept is delayed because the popup has to be in the stage's scenes before
        // Find can return it.
        if (isSearching) Deferred.InvokeWithDelay(1, () => stage.Scenes.Find<RewardedPopupVc>()!.Accept.Button.Click());
    });

    /// <summary>Starts the game and, as soon as its table is there, opens a window over it.</summary>
    static Action<Stage> OverTheTable(Action<WindowsManager> open) => stage =>
    {
        QuickStart.InRun(stage);
        Deferred.WaitFor(
            () => ProjectContext.GetInstance<GameScreenProvider>()?.CurrentGameScreen is { ScreenReady: true },
            () => open(ProjectContext.Require<WindowsManager>()));
    };

    /// <summary>
    /// Meets the app's need for an analytics service while dropping every event, so opening a sheet
    /// reports nothing.
    /// </summary>
    sealed class NoAnalytics : IAnalytics
    {
        public void Send(string eventName, IReadOnlyList<(string Name, object Value)> parameters) { }
    }
}
