using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>The module of timed events as the game and the module's screens see it. It has no event until <see cref="Initialize"/>.</summary>
public sealed partial class LiveOpsController : Component
{
    readonly LiveOpsInitializationData data;
    readonly ILiveOpsBackendApi backend;
    readonly ILiveOpsScreens screens;
    readonly LiveOpsHistory history;
    readonly LiveOpsEventSelector selector;
    readonly LiveOpsConfigLoader configLoader;
    bool hasBegun;

    public LiveOpsController(LiveOpsSettings settings, LiveOpsSoundSettings soundSettings, LiveOpsInitializationData data)
    {
        this.data = data;
        Settings = settings;
        if (data.AppId > 0) settings.AppId = data.AppId;
        Sounds = new(soundSettings);
        Localization = new(data.LocalizationListener, data.LocalizationAdapter);
        Analytics = new(data.DataProvider, data.JsonProvider, data.AppStateSender);
        backend = new LiveOpsBackendApi(settings, data.JsonProvider, new(this));
        ResourceManager = new(data.DataProvider, data.JsonProvider, backend, settings, data.StorageProvider, data.AbProvider, Analytics, this);
        history = new(data.DataProvider, data.ProgressCollection, data.AppStateSender, Analytics);
        screens = data.Screens(this);
        selector = new(history, GetEventData(), Localization, data.UiAdapter);
        configLoader = new(ResourceManager, Analytics, data.AppStateSender, this, GetCurrentEventIdForBackend, selector.OnConfigLoaded);
    }

    /// <summary>Raised when another event, or none, has become the current one.</summary>
    public event Action? EventChanged
    {
        add => selector.EventChanged += value;
        remove => selector.EventChanged -= value;
    }

    public event Action<LiveOpsEvent, LiveOpsEventState>? EventStateChanged
    {
        add => selector.EventStateChanged += value;
        remove => selector.EventStateChanged -= value;
    }

    /// <summary>Raised when the current event has got another flag of <see cref="InitState"/>.</summary>
    public event Action<LiveOpsEvent>? EventInitializationStateChanged
    {
        add => selector.EventInitializationStateChanged += value;
        remove => selector.EventInitializationStateChanged -= value;
    }

    /// <summary>Raised with the id and the last state of an event that the player is done with.</summary>
    public event Action<int, LiveOpsEventState>? EventFinished
    {
        add => history.EventFinished += value;
        remove => history.EventFinished -= value;
    }

    /// <summary>Raised with an event's id and the rewards that the game shall grant.</summary>
    public event Action<int, IReadOnlyList<LiveOpsRewardItem>>? ApplyReward;

    /// <summary>While false there are no reminders and no banner.</summary>
    public bool IsEnabled { get; set; }

    public LiveOpsSettings Settings { get; }

    public LiveOpsSoundManager Sounds { get; }

    public LiveOpsLocalization Localization { get; }

    public LiveOpsAnalytics Analytics { get; }

    public LiveOpsResourceManager ResourceManager { get; }

    public WindowsManager WindowsManager => data.WindowsManager;

    public ILiveOpsUiAdapter UiAdapter => data.UiAdapter;

    public ILiveOpsAppStateSender AppStateSender => data.AppStateSender;

    /// <summary>Null until the module has started.</summary>
    public LiveOpsConfig? Config => selector.Config;

    public LiveOpsEvent? CurrentEvent => selector.Current;

    public LiveOpsEventConfig? CurrentEventConfig => CurrentEvent?.Config;

    /// <summary>-1 without a current event.</summary>
    public int CurrentEventId => CurrentEvent?.Id ?? -1;

    public string CurrentEventAnalyticsId => CurrentEvent?.AnalyticsId ?? "";

    public bool IsUniversalEvent => CurrentEvent?.IsUniversal ?? false;

    public int CurrentSegment => CurrentEvent?.SegmentId ?? 0;

    public LiveOpsBundleData? CurrentEventBundleData => CurrentEvent?.BundleData;

    /// <summary>Starts the module, once: with the cached configuration at first, and then with the server's.</summary>
    /// <param name="deeplink">The link that the app was opened with; it can name the event to go on with.</param>
    public void Initialize(string? deeplink = null)
    {
        Object.KeepAcrossScenes();
        IsEnabled = true;
        if (hasBegun) return;
        hasBegun = true;

        BindServices();
        TimerBehaviour.Instance.Initialize(LiveOpsSettings.IsLog);
        ThemeManager.RegisterThemeProvider(new LiveOpsThemeProvider(this));
        WindowsManager.Texts = Localization;
        if (!history.Load()) ResourceManager.ClearSavedConfig();
        TakeEventOf(LiveOpsDeeplink.Parse(deeplink));
        Subscribe();

        selector.OnConfigLoaded(ResourceManager.GetCachedConfig(), fromCache: true);
        data.InitializedCallback?.Invoke();
        configLoader.Start();
    }

    /// <summary>Lets the current event see whether it is over or, without one, looks for the next.</summary>
    /// <param name="allowFinish">False leaves the player the last chance to finish the level being played.</param>
    public void UpdateState(bool allowFinish) => selector.UpdateState(allowFinish);

    /// <summary>Records that the player is done with the current event, and clears it.</summary>
    public void SetEventFinished() => selector.SetEventFinished();

    /// <summary>Returns until when an event that ends at some time stays on display.</summary>
    public DateTime GetUiFinishTime(DateTime finishTime) => LiveOpsTimeManager.GetUiFinishTime(finishTime);

    /// <inheritdoc cref="GetUiFinishTime(DateTime)"/>
    public DateTime GetUiFinishTime(LiveOpsEventProgress progress, int duration) => GetUiFinishTime(progress.FinishTimeLong == 0
        ? progress.StartTimeLong.FromLiveopsLong().AddSeconds(duration)
        : progress.FinishTimeLong.FromLiveopsLong());

    public bool IsUiTimeFinished(DateTime finishTime) => GetUiFinishTime(finishTime) < LiveOpsTimeManager.Now;

    public int GetContentSegment() => AppStateSender.GetContentSegment();

    public bool ValidateLevelPack(out string? error) => AppStateSender.ValidateLevelPack(out error);

    /// <summary>For developers: deletes the running event's resource pack and loads the event again. The player's progress stays.</summary>
    public void DownloadCurrentEventAgain() => selector.DownloadCurrentAgain();

    public void ClearEventLoader() => ResourceManager.ClearDownloadQueue();

    protected override void OnDestroyed() => ResourceManager.Dispose();

    LiveOpsEventInitializationData GetEventData() => new()
    {
        AppStateSender = AppStateSender,
        ProgressCollection = data.ProgressCollection,
        JsonProvider = data.JsonProvider,
        ResourceManager = ResourceManager,
        Analytics = Analytics,
        Templates = screens,
        InitializeEventData = InitializeEventData,
        ApplyReward = (eventId, rewards) => ApplyReward.Raise(eventId, rewards),
    };

    void BindServices()
    {
        LiveOpsContext.Bind(backend);
        LiveOpsContext.Bind(ResourceManager);
        LiveOpsContext.Bind(data.LocalizationListener);
        LiveOpsContext.Bind(data.JsonProvider);
        LiveOpsContext.Bind(data.DataProvider);
        LiveOpsContext.Bind(UiAdapter);
        LiveOpsContext.Bind(AppStateSender);
        LiveOpsContext.Bind<IWindowsManager>(WindowsManager);
        LiveOpsContext.Bind(data.ProgressCollection);
        LiveOpsContext.Bind(this);
        LiveOpsContext.Bind(Sounds);
    }

    void TakeEventOf(LiveOpsDeeplink? link)
    {
        if (link == null || !link.IsLiveOpsLink() || !link.IsEventIdParameter(out var id)) return;
        if (history.Progress.CurrentEventId == -1 && !history.Progress.IsEventFinished(id)) history.Progress.CurrentEventId = id;
    }

    void Subscribe()
    {
        data.NotificationAdapter.NotificationsRequest += OnNotificationsRequest;
        AppStateSender.LiveOpsLevelStarted += OnLiveOpsLevelStarted;
        AppStateSender.LiveOpsLevelProgressChanged += (levelId, progress) => CurrentEvent?.SetLevelProgress(levelId, progress);
        AppStateSender.LiveOpsLevelComplete += OnLevelFinish;
        AppStateSender.LiveOpsLevelFailed += OnLevelFailed;
        UiAdapter.HideLiveOpsUi += CloseTopmost;
        selector.UiTimeFinished += OnUiTimeFinished;
        AppStateSender.SessionChanged += configLoader.Start;
        Sounds.SoundRequest += AppStateSender.RequestPlaySound;
    }

    void OnNotificationsRequest()
    {
        if (IsEnabled && CurrentEvent is { IsInitialized: true } ev) data.NotificationAdapter.AddNotification(LiveOpsReminders.For(ev, Localization));
    }

    /// <summary>Returns the id of the event that the player has seen and still sees, or -1.</summary>
    int GetCurrentEventIdForBackend()
    {
        var id = history.Progress.CurrentEventId;
        if (id == -1 || GetProgress(id) is not { } progress || !progress.IsCustomValue(LiveOpsEventProgress.BannerShown)) return -1;
        return progress.FinishTimeLong != 0 && IsUiTimeFinished(progress.FinishTimeLong.FromLiveopsLong()) ? -1 : id;
    }
}
