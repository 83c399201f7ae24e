using Corvane.Awards;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>
/// The module's entry point. This part keeps the current tournament: it loads the content of the one that the
/// <see cref="TournamentsManager"/> reports, and hands it every update.
/// </summary>
public sealed partial class TournamentsController : Component
{
    readonly TournamentsSettings settings;
    readonly TournamentsInitializationData data;
    readonly TournamentsManager manager;
    readonly TournamentsResourceManager resources;
    TournamentsTemplates? templates;
    bool isLoading;

    public TournamentsController(TournamentsSettings settings, TournamentsInitializationData data)
    {
        this.settings = settings;
        this.data = data;
        var backend = new BackendServices(
            data.ServerLink, settings, data.RequestsProvider, data.Serializer, data.JsonProvider, data.AbProvider, data.DataProvider);
        manager = new(backend, this, data.AppStateSender);
        resources = new(data.ResourcesProvider, data.DataProvider, data.JsonProvider, settings);
        Medals = new(data.AwardsManager.Cups);
    }

    /// <summary>Raised when the current tournament has come, changed or gone.</summary>
    public event Action? TournamentUpdated;

    /// <summary>Raised when a popup is due; the game calls <see cref="ShowPendingPopUp"/> when a suitable screen is shown.</summary>
    public event Action<RequestedPopUpType>? RequestShowPopUp;

    /// <summary>Raised for each medal that is won or restored.</summary>
    public event Action<AwardEvent>? ApplyReward;

    /// <summary>Whether <see cref="Initialize"/> has run.</summary>
    public bool IsEnabled { get; private set; }

    /// <summary>Whether the banner shows the tournament, and so still needs its content.</summary>
    public bool IsBannerActive { get; set; }

    public TournamentEvent? CurrentTournament { get; private set; }

    public bool HasActiveAndVisibleTournament => CurrentTournament is { Silent: false, RealtimeState: TournamentState.Active };

    /// <summary>The server's time in Unix seconds.</summary>
    public long TimeNow => manager.TimeStampController.ServerTimeStamp;

    /// <summary>The current tournament's texts; null without one.</summary>
    public BundledLocalizationController? Texts { get; private set; }

    public TournamentMedalSpriteManager Medals { get; }

    internal Autorotation Autorotation => data.Autorotation;

    /// <summary>Starts the module, once: it signs in and asks for the active tournament.</summary>
    public void Initialize()
    {
        if (IsEnabled) return;
        IsEnabled = true;
        TournamentsContext.Bind(this);
        TournamentsContext.Bind(data.UiAdapter);
        TournamentsContext.Bind(data.AppStateSender);
        data.WindowsManager.ClickFeedback = new ClickSound(data.SoundsAdapter);

        manager.OnTournamentUpdated += OnTournamentUpdated;
        manager.OnTournamentInfoUpdated += OnTournamentInfoUpdated;
        manager.OnTournamentFinished += OnTournamentFinished;
        manager.OnAchievementsRestored += OnAchievementsRestored;
        manager.OnSavedGameResultsSent += RequestTournamentTrophiesAssets;
        manager.OnUserChanged += OnUserChanged;
        data.UiAdapter.HideTournamentsUi += () => data.WindowsManager.CloseTopmost(withOpenPrevious: false);
        data.AppController.SessionStateChanged += OnSessionChanged;
        data.LocalizationListener.LocalizationChanged += code => Texts?.Follow(code);
        data.AppStateSender.OnLevelCompleted += (score, _) => CurrentTournament?.AddPendingScore(score);
        manager.OnSessionStarted();
    }

    /// <summary>Asks the server for fresh details of the tournament.</summary>
    public void RequestTournamentInfo(Action<bool>? callback = null) => manager.RequestTournamentInfo(callback);

    /// <summary>Returns the current tournament's template for a part, or null.</summary>
    public UiTemplate? GetUiTemplate<T>() => templates?.Windows.GetPrefab<T>(data.DeviceTypeProvider.IsTablet());

    public void PlayClick() => data.SoundsAdapter.SoundRequested(TournamnetsSoundPlacement.click);

    /// <summary>Lets the finished tournament's bundles go, and asks for the next tournament.</summary>
    public void UnloadResources()
    {
        resources.ClearBundleData();
        manager.RequestNewTournament();
    }

    void OnTournamentUpdated(TournamentResponseData? reported, bool isUpdated)
    {
        if (reported?.id is not { } id)
        {
            ClearCurrent();
            return;
        }
        if (isLoading) return;
        if (CurrentTournament?.Id == id)
        {
            manager.OnTournamentResourcesDownloaded(isUpdated);
            return;
        }
        ClearCurrent();
        LoadContent(reported.name, (chosen, languages) => Begin(id, chosen, languages, isUpdated));
    }

    /// <summary>Loads both bundles. After a failure the tournament is taken up when it is next reported.</summary>
    void LoadContent(string? name, Action<TournamentsTemplates, LocalizationRichFiles> loaded)
    {
        isLoading = true;
        resources.LoadBundleData(null, name, OnBundle, () => isLoading = false);

        void OnBundle(TournamentsBundleData bundle)
        {
            if (TournamentsTemplates.From(bundle, this) is not { } chosen) Refuse(TournamentsAnalytics.ContentType.resources);
            else resources.LoadBundleLocalizationData(null, name, languages => OnLanguages(chosen, languages), GiveUp);
        }

        void OnLanguages(TournamentsTemplates chosen, LocalizationRichFiles languages)
        {
            isLoading = false;
            const TournamentsAnalytics.ContentType type = TournamentsAnalytics.ContentType.localization;
            if (languages.IsValid && languages.LoadTypefaces(resources.GetLoadedBundle(type)!)) loaded(chosen, languages);
            else Refuse(type);
        }

        void Refuse(TournamentsAnalytics.ContentType type)
        {
            resources.OnBundleCorrupted(name, type);
            GiveUp();
        }

        void GiveUp()
        {
            resources.ClearBundleData();
            isLoading = false;
        }
    }

    void Begin(string id, TournamentsTemplates chosen, LocalizationRichFiles languages, bool isUpdated)
    {
        // Another player may have signed in while the content was loading.
        if (manager.TournamentInfo?.id != id)
        {
            manager.RequestNewTournament();
            return;
        }
        templates = chosen;
        Texts = new(new(new LanguageDetector(data.LocalizationListener.GetLanguageCode, languages), new(languages), data.CultureInfoConfig));
        Texts.Initialize();
        TournamentsContext.Bind<ILocalizationController>(Texts);
        TournamentsContext.Bind(new FormatterUtils(Texts));
        data.WindowsManager.Texts = Texts;
        data.WindowsManager.Initialize(chosen.Windows, data.DeviceTypeProvider, data.LocalizationListener);

        CurrentTournament = new(id, data.ProgressCollection, manager.TimeStampController);
        RequestTournamentTrophiesAssets();
        manager.OnTournamentResourcesDownloaded(isUpdated);
    }

    void ClearCurrent()
    {
        CurrentTournament?.OnDestroyed();
        CurrentTournament = null;
        templates = null;
        Texts = null;
        TournamentsContext.Unbind<ILocalizationController>();
        TournamentsContext.Unbind<FormatterUtils>();
        TournamentUpdated?.Invoke();
    }

    void OnTournamentInfoUpdated(TournamentState state, TournamentResponseData info, bool isUpdated)
    {
        // The final result is newer than any details.
        if (CurrentTournament is not { } tournament || tournament.Id != info.id || tournament == concluded) return;
        tournament.UpdateWithResponse(state, info, isUpdated);
        TournamentUpdated?.Invoke();
        if (tournament is { IsCalibrated: true, NeedShowCalibration: true, State: not TournamentState.Finished })
            RequestShowPopUp?.Invoke(RequestedPopUpType.EventConditionsPassed);
    }

    void RequestTournamentTrophiesAssets()
    {
        if (CurrentTournament is not { } tournament) return;
        var pictures = manager.GetTournamentTrophies(tournament.Id).Select(trophy => GetMedalResourceId(AchievementInfo.Create(0, trophy)));
        foreach (var id in pictures.OfType<string>().Distinct()) Medals.CacheMedal(id);
    }

    void OnSessionChanged(LumoSessionState state)
    {
        if (state == LumoSessionState.started) manager.OnSessionStarted();
    }

    void OnUserChanged()
    {
        data.AwardsManager.Cabinet.ClearEventAwardsByType(AwardEventType.Tournaments);
        resources.ClearBundleData();
    }

    /// <summary>The module's windows report their actions themselves, through <see cref="TournamentsAnalytics"/>.</summary>
    sealed class ClickSound(ITournamentsSoundsAdapter sounds) : IClickFeedback
    {
        public void PlayClick() => sounds.SoundRequested(TournamnetsSoundPlacement.click);

        public void ReportAction(string screenId, string action, bool isPopup) { }
    }
}
