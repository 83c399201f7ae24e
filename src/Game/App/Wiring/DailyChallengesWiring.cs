/*
 * Binds the daily challenges and turns what happens in deals into progress on calendar days. Bind
 * creates the adapters and the manager, Start initialises it and subscribes to saves and deal
 * reports, and AfterStart links month progress to the awards. The deal handlers file their results
 * under LastSelectedDate, which they read when the event fires, not when they subscribe.
 * OpenScreen opens the calendar for requests coming from the results or from a game.
 */
using Corvane.Core;
using Corvane.DailyChallenges;
using Corvane.Game.Adapters;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Ui;

namespace Corvane.Game.App;

/// <summary>Joins the daily challenges to the deals, the main screen, the results, the awards and the reminders.</summary>
sealed class DailyChallengesWiring : ModuleWiring
{
    /// <summary>
    /// IsInitialized is tested first so that the controller is not asked for its windows before
    /// Manager.Init has run; until then callers get null.
    /// </summary>
    public override WindowsManager? Windows => Manager.IsInitialized ? Controller.WindowsManager : null;

    static CorvaneDailyChallengesManager Manager => Require<CorvaneDailyChallengesManager>();

    static DailyChallengeController Controller => Manager.DailyChallengeController;

    public override void Bind(ProjectContextCorvane root)
    {
        // Require<IMenuScene> is passed as a method, so the menu scene is looked up when the
        // sender needs it. The other services are fetched right here and must already be bound.
        var sender = root.Bind(new CorvaneDailyChallengesAppStateSender(
            Require<DailyGameProvider>(), Require<IMenuScene>, Require<MainScreenFeatures>(), Require<WhiteUI>(), Require<AudioManager>(),
            Require<IUiUtilsAdapter>(), Require<EventManagerCorvane>(), Require<ScreenOpenedCountProvider>(), Require<CurrentUIPlacementProvider>()));
        var notifications = root.Bind(new CorvaneDailyChallengesNotificationAdapter(Require<INotificationsScheduleFacade>(), Require<GameSceneOnlyModeProvider>()));
        root.Bind(new CorvaneDailyChallengesManager(sender, notifications));
    }

    public override void Start(ProjectContextCorvane root)
    {
        Manager.Init(
            Require<IDataProvider>(), Require<ILocalizationController>(), Require<ILocalizationListener>(), Require<IDeviceTypeProvider>(),
            Require<IWindowsInfoProvider>(), Require<OrientationProvider>());
        Require<IApplicationFocusObserver>().AddListener(Require<CorvaneDailyChallengesNotificationAdapter>());
        root.Stage.Scenes.ScenesEnded += Manager.DailyChallengesAppStateSender.CloseWindows;
        ReportDeals(Manager.DailyChallengesAppStateSender, Require<DailyGameProvider>());

        var mainScreen = Require<MainScreenFeatures>();
        mainScreen.OpenCalendar = () => Controller.OpenCalendar(ShowCalendarPlacement.start_screen);
        mainScreen.AddBanner(BannerPlace.Daily, slot => BuildBanner(slot, mainScreen));
    }

    public override void AfterStart()
    {
        // Awards are optional: with no manager bound, nothing below is wired. Otherwise the months
        // are reported once straight away, because the subscription to OnDateChanged covers later
        // changes only.
        if (ProjectContext.GetInstance<CorvaneAwardsManager>() is not { } awards) return;
        ReportMonths();
        Controller.OnDateChanged += ReportMonths;
        Manager.DailyChallengesAppStateSender.MonthProgressChanged += awards.ChallengesProgressChanged;

        void ReportMonths() => awards.AwardsAdapterChallenges.SetDates(Controller.GetAllAvailableMonthsDates());
    }

    public override void OnMenuLoaded(WindowsManager menu)
    {
        if (Manager.IsInitialized) Controller.PrepareCalendar();
    }

    public override bool OpenScreen(ScreenType screen)
    {
        if (screen != ScreenType.Daily) return false;
        var results = Require<ResultsFeatures>();
        // Star corners left by the results mark the opening as coming from the win screen; without
        // them it counts as coming from a game. They are cleared after either branch, or the next
        // opening from a game would be taken for one from the win screen.
        if (results.StarCorners is { } corners) Controller.OpenCalendar(corners, ShowCalendarPlacement.win_screen);
        else Controller.OpenCalendar(ShowCalendarPlacement.game_screen);
        results.StarCorners = null;
        return true;
    }

    static void ReportDeals(CorvaneDailyChallengesAppStateSender sender, DailyGameProvider daily)
    {
        Require<GameSaveProvider>().GameSaved += save =>
        {
            if (save.GameMode == GameMode.DailyChallenge) sender.ChangeLevelProgress(daily.LastSelectedDate, save);
        };
        var deals = Require<DealReports>();
        // Every opened deal gets a handler that captures its own game, so the event's argument can
        // be ignored. A daily deal that reaches Finished with any result but Won clears its day; a
        // won one is left to the Won handler below, and deals of other modes pass without effect.
        deals.Opened += game => game.OnGameStateChanged += _ =>
        {
            // A deal's save is deleted when it ends, and the day then begins from scratch.
            if (game is { GameMode: GameMode.DailyChallenge, State: GameState.Finished, Result: not GameResult.Won }) sender.ClearLevelProgress(daily.LastSelectedDate);
        };
        deals.Won += game =>
        {
            if (game.GameMode == GameMode.DailyChallenge) sender.CompleteLevel(daily.LastSelectedDate);
        };
        deals.Lost += game =>
        {
            if (game.GameMode == GameMode.DailyChallenge) sender.LoseLevel(daily.LastSelectedDate, 0);
        };
    }

    static DailyChallengeBannerController BuildBanner(BannerSlot slot, MainScreenFeatures mainScreen)
    {
        // The lambda closes whichever main screen exists when the banner calls it, not the one
        // present while the banner is built.
        var banner = DailyChallengeBannerController.Build(slot.Root, Controller, () => mainScreen.Screen?.Close());
        banner.OnBannerClick += _ => slot.ReportClick("dc");
        return banner;
    }
}
