using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Core.ModuleContext<Corvane.DailyChallenges.DailyChallengeContext>;

namespace Corvane.DailyChallenges;

/// <summary>The daily challenges as a whole: one deal for each day, a star for each day solved, a cup for each full month. It outlives the scenes.</summary>
public sealed class DailyChallengeController : Component
{
    const int CanvasOrder = 10;

    readonly DailyChallengeInitializationData game;
    readonly DailyChallengeNotificationController notifications;
    DateTime today = DailyChallengeTimeManager.Today;

    DailyChallengeController(SceneObject root, DailyChallengeSettings settings, DailyChallengeSoundSettings sounds, DailyChallengeInitializationData game)
    {
        this.game = game;
        var stage = root.Stage;
        Progress = Bind(new DailyChallengeDataController(settings, game.DataProvider));
        Calendar = Bind(new DailyChallengeCalendarDataController(Progress));
        Resources = Bind(new DailyChallengeResourceManager(
            Bind<IPathResolver>(new PathResolver(stage.Host.UserFolder, stage.Host.AssetsFolder)),
            Bind<ILoader>(new EngineWebRequestLoader(stage.Routines)),
            stage.Routines));
        DailyChallengeSoundController = Bind(new DailyChallengeSoundController(game.AppStateSender, sounds, root));
        notifications = Bind(new DailyChallengeNotificationController(game.NotificationAdapter, game.LocalizationController));
        WindowsManager = Bind(root.AddModuleWindows("Windows", CanvasOrder, clicks: DailyChallengeSoundController));
        Bind(game.JsonProvider);
        Bind(game.DataProvider);
        Bind(game.DeviceTypeProvider);
        Bind(game.AppStateSender);
        Bind(game.NotificationAdapter);
        Bind(game.LocalizationController);
        Bind(this);
    }

    /// <summary>Raised in the first frame of another local date, be it a later or an earlier one.</summary>
    public event Action? OnDateChanged;

    /// <summary>The stored progress of every day.</summary>
    public DailyChallengeDataController Progress { get; }

    /// <summary>The pages that are made of it.</summary>
    public DailyChallengeCalendarDataController Calendar { get; }

    /// <summary>The pictures of the cups.</summary>
    public DailyChallengeResourceManager Resources { get; }

    public DailyChallengeSoundController DailyChallengeSoundController { get; }

    /// <summary>The module's own windows, in front of the game's.</summary>
    public WindowsManager WindowsManager { get; }

    public DailyChallengeCommonData Data => Progress.Data;

    /// <summary>Where the calendar was last opened from.</summary>
    public ShowCalendarPlacement ActualPlacement { get; private set; }

    /// <summary>The calendar, while no other window of the module is in front of it.</summary>
    public DailyChallengeCalendarWindow? CalendarWindow => WindowsManager.GetTop() as DailyChallengeCalendarWindow;

    internal IDailyChallengeAppStateSender AppStateSender => game.AppStateSender;

    internal Autorotation Autorotation => game.Autorotation;

    internal ILocalizationController Texts => game.LocalizationController;

    /// <summary>Starts the module; a stage has only one.</summary>
    public static DailyChallengeController Initialize(DailyChallengeSettings settings, DailyChallengeSoundSettings sounds, DailyChallengeInitializationData game)
    {
        var root = Stage.Current.Scenes.Lasting.Root.AddChild("DailyChallenges");
        var controller = root.Add(new DailyChallengeController(root, settings, sounds, game));
        controller.SetUpWindows();
        controller.Resources.Initialize();
        controller.Connect();
        game.InitializedCallback?.Invoke();
        return controller;
    }

    /// <summary>Returns the name of a month's cup in the package.</summary>
    public static string GetQzrCupsName(int monthNum) => DailyChallengeResourceManager.GetCupName(monthNum);

    /// <summary>Builds and fills the calendar unseen, so that no frame is late when it opens. Best called while a scene loads.</summary>
    public void PrepareCalendar() =>
        // At the end of the frame: the canvas has no size until it has taken the new scene's camera.
        this.DelayFrames(WindowsManager.GetController<DailyChallengeCalendarWindow>().Prepare, 1);

    public void OpenCalendar(ShowCalendarPlacement placement) => Open(null, placement);

    /// <summary>Opens the calendar after a win; the star flies from <paramref name="corners"/>, a rectangle in fractions of the window.</summary>
    public void OpenCalendar(Box corners, ShowCalendarPlacement placement) => Open(corners, placement);

    public void SetStatusBarStyle(StatusBarStyle style, bool isEnable) => AppStateSender.SetStatusBarState(style, isEnable);

    public Func<SceneObject, TabBarController> GetTabBarTemplate() => game.NavigationBarTemplate;

    /// <inheritdoc cref="DailyChallengeDataController.SetCommonDailyChallengeDataAfterMigration"/>
    public void SetCommonDailyChallengeDataAfterMigration(DailyChallengeCommonData data) => Progress.SetCommonDailyChallengeDataAfterMigration(data);

    /// <summary>Returns the path of the cups' package; while that is still being copied, returns "" and hands the path to <paramref name="onSave"/> later.</summary>
    public string GetCupsQzrPath(Action<string> onSave)
    {
        if (Resources.IsQzrExists()) return Resources.QzrPath;
        Resources.OnQzrSaved += Answer;
        return "";

        void Answer()
        {
            Resources.OnQzrSaved -= Answer;
            onSave(Resources.QzrPath);
        }
    }

    /// <inheritdoc cref="DailyChallengeDataController.GetCompletedMonthsDates"/>
    public List<DateTime> GetCompletedMonthsDates() => Progress.GetCompletedMonthsDates();

    /// <inheritdoc cref="DailyChallengeDataController.GetAllMonthProgress"/>
    public Dictionary<DateTime, int> GetAllAvailableMonthsDates() => Progress.GetAllMonthProgress();

    /// <inheritdoc cref="DailyChallengeDataController.GetAvailableDays"/>
    public int GetAvailableDays() => Progress.GetAvailableDays();

    protected override void OnUpdate()
    {
        if (today == DailyChallengeTimeManager.Today) return;
        today = DailyChallengeTimeManager.Today;
        OnDateChanged.Raise();
    }

    protected override void OnQuit() => Resources.FinishDecoding();

    protected override void OnDestroyed() => Resources.UnloadResources();

    void SetUpWindows()
    {
        var templates = new UiSceneSettings()
            .Add(window => DailyChallengeCalendarWindow.Build(window, this))
            .Add(window => DailyChallengeCupWindow.Build(window, this))
            .Add(window => DailyChallengeTutorialWindow.Build(window, DailyChallengeSoundController))
            .Add(window => DailyChallengeWinScreen.Build(window, this));
        WindowsManager.Initialize(templates, game.DeviceTypeProvider, game.LocalizationListener);
    }

    void Connect()
    {
        OnDateChanged += Calendar.Refresh;
        Resources.OnQzrSaved += () => Resources.CacheSprites(today);
        Progress.CompletedMonth += AppStateSender.OnCompletedMonth;
        Progress.ProgressChanged += (month, date) => AppStateSender.OnMonthProgressChanged(date, DailyChallengeDataController.CountProgress(month));
        AppStateSender.LevelStarted += ReportPlay;
        AppStateSender.LevelProgressChanged += Progress.UpdateProgressForDay;
        AppStateSender.LevelComplete += Progress.UpdateProgressForDay;
        AppStateSender.CloseDailyUI += WindowsManager.CloseAll;
        game.NotificationAdapter.NotificationsRequest += notifications.OnNotificationRequest;
    }

    void ReportPlay(DateTime date, float progress, PlayClickSource source) =>
        DailyChallengeAnalytics.DailyChallengeCalendarPlay(date, progress, Progress.GetCompletedDaysForMonth(date), source, AppStateSender.UserLevel);

    void Open(Box? starCorners, ShowCalendarPlacement placement)
    {
        ActualPlacement = placement;
        WindowsManager.Open<DailyChallengeCalendarWindow, DailyChallengeCalendarWindowSettings>(
            new(() => this.DelayFrames(OpenTutorialOnce, 1), AppStateSender.OnTabBarClick, AppStateSender.OnBackEscape, starCorners));
        this.DelayFrames(AppStateSender.CloseProjectUI, starCorners == null ? 0 : 1);
        DailyChallengeAnalytics.DailyChallengeCalendarShow(placement);
    }

    void OpenTutorialOnce()
    {
        if (Progress.IsTutorialShown || CalendarWindow == null) return;
        WindowsManager.Open<DailyChallengeTutorialWindow, DailyChallengeTutorialSettings>(new(DailyChallengeTutorialPages.Pages), isPopup: true);
        Progress.IsTutorialShown = true;
        DailyChallengeAnalytics.DailyChallengeCalendarInfoShow();
    }
}
