/*
 * Lists the window builders for the menu and for a deal, and gives each the services that it
 * takes. InMenu and InDeal both begin with InBothScenes, which adds the shared settings screens
 * and dialogs, and then add their own. What stands in a local variable is looked up once, when the
 * list is made; what stands inside a lambda is looked up each time the lambda runs. A service must
 * therefore be bound before the list is made in the first case, and before the window is built in
 * the second.
 */
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Platform;
using Corvane.Ui;
using static Corvane.Core.ProjectContext;

namespace Corvane.Game.App;

/// <summary>The templates of the main screen, the settings and the popups, each with the services that it is built with.</summary>
static class MenuWindows
{
    /// <summary>
    /// Each read makes a new bundle. InMenu and InDeal read it once and share that one among all
    /// their windows.
    /// </summary>
    public static MenuServices Services => new(
        Require<AudioManager>(), Require<EventManagerCorvane>(), Require<InputLocker>(), Require<IUpdateManager>(),
        Require<CurrentUIPlacementProvider>(), Require<StatusBarProvider>(), Require<IDeviceTypeProvider>(), Require<ILocalizationController>(),
        Require<WhiteUI>());

    /// <summary>
    /// Read inside the lambda of the settings screen, so the providers are looked up when that
    /// screen is built and not when the list is made.
    /// </summary>
    static PlayerOptions Options => new(
        Require<IDataProvider>(), Require<HapticsController>(), Require<AutolockController>(), Require<HandModeProvider>(),
        Require<ISuitsModeProvider>(), Require<IDrawModeProvider>(), Require<ScoringModeProvider>());

    static RunSummary Run => new(
        Require<GameModeProvider>(), Require<SaveValidator>(), Require<GameSaveProvider>(), Require<HighScoreProvider>(), Require<ISuitsModeProvider>());

    /// <summary>The windows of the menu scene.</summary>
    public static UiSceneSettings InMenu(WindowsManager windows, IMenuScene scene)
    {
        var menu = Services;
        var groups = Require<CorvaneAbTestsController>();
        // The host is what makes the shared screens act on the right scene: here it is made from
        // the menu scene and its windows, in InDeal from the flow of the deal and its screens.
        return InBothScenes(menu, new MenuSettingsHost(windows, scene, groups, menu.Placements))
            .Add(window => MainScreenViewController.Build(window, menu, scene, Require<MainScreenFeatures>(), Run, groups, Require<CorvaneLumoUtilsAndroid>()))
            .Add(window => ExtraHintsPopupVc.Build(window, menu, Require<SaveValidator>()))
            .Add(window => ActionSheetLiveOpsVc.Build(window, menu))
            .Add(LoadingScreenVc.Build)
            .Add(LoadingScreen.Build)
            .Add(LumoPopupView.Build);
    }

    /// <summary>The windows that may lie over a deal.</summary>
    public static UiSceneSettings InDeal(CorvaneGame game, DealFlow flow, IGameScreenProvider screens)
    {
        var menu = Services;
        var games = Require<GamesManager>();
        var ads = Require<AdsManagerCorvane>();
        // The same host serves the shared settings screens and the customization screen below, so
        // both work on one deal.
        var host = new DealSettingsHost(
            flow, screens, games, Require<GameModeProvider>(), Require<GameAnalytics>(), Require<GameLifeCycleController>(), menu.Placements);
        return InBothScenes(menu, host)
            .Add(window => CustomizationScreenVc.Build(window, menu, host, Require<StyleProvider>(), Require<ScreenOpenedCountProvider>()))
            .Add(window => NoMovesVc.Build(window, menu, game, flow, Require<JokerProvider>(), Require<GameSaveScheduler>(), Require<DailyGameProvider>(), ads))
            .Add(window => RestartPopupVc.Build(window, menu, flow))
            .Add(window => SecondChancePopupVc.Build(window, menu, Require<HighscoreSecondChanceProvider>(), flow, ads))
            .Add(window => ActionSheetWinScreenVc.Build(window, menu, games, flow));
    }

    /// <summary>
    /// An entry added here appears in both scenes, so it may use only the menu services, the host
    /// and what the project context binds. A builder that needs nothing but the window is passed by
    /// name, without a lambda.
    /// </summary>
    static UiSceneSettings InBothScenes(MenuServices menu, ISettingsHost host) => new UiSceneSettings()
        .Add(window => SettingsScreenVc.Build(window, menu, host, Options, Require<LumoZendesk>()))
        .Add(window => SuitsModeScreenVc.Build(window, menu, host, Require<ISuitsModeProvider>(), Require<HighScoreProvider>(), Require<GamesManager>()))
        .Add(window => DrawModeScreenVc.Build(window, menu, host, Require<IDrawModeProvider>(), Require<CorvaneAbTestsController>()))
        .Add(window => ScoringModeVc.Build(window, menu, host, Require<ScoringModeProvider>(), Require<VegasCumulativeScoreProvider>()))
        .Add(window => StatisticsVc.Build(window, menu, host, Require<StatsController>()))
        .Add(window => AboutVc.Build(window, menu, host, Require<LumoAppController>()))
        .Add(window => NoticesVc.Build(window, menu, host))
        .Add(DialogNewGameVc.Build)
        .Add(DialogChangeModeVC.Build)
        .Add(DialogResetScoreVc.Build)
        .Add(window => DialogResetStatisticsVc.Build(window, menu.Events));
}
