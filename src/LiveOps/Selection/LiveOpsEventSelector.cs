/*
 * Holds the events that may run and at most one current event. A new configuration goes through
 * UpdateSelected, which fills the list by Restore and Offer and starts the checks;
 * TryToSelectEvent then picks an event by priority and SetCurrent switches to it. Flags raised by
 * the events and by finished downloads lead back here, until the current event has both its
 * conditions and its packs and can be initialized. LiveOpsHistory stores what is current and what
 * is finished, and its time checks can themselves finish an event.
 */
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Turns a configuration into events, makes one of them the current event, and gets that one ready as its packs arrive.</summary>
sealed class LiveOpsEventSelector
{
    readonly LiveOpsHistory history;
    readonly LiveOpsEventInitializationData eventData;
    readonly LiveOpsLocalization texts;
    readonly ILiveOpsUiAdapter ui;
    readonly List<LiveOpsEvent> selectable = [];
    TimerBehaviour.TimerData? endTimer;
    TimerBehaviour.TimerData? displayTimer;
    /// <summary>
    /// While this is set, nothing is selected or finished, so that changes raised during a rebuild
    /// can't act on a half-filled list.
    /// </summary>
    bool isUpdatingList;
    bool oldAssetsRemoved;

    public LiveOpsEventSelector(LiveOpsHistory history, LiveOpsEventInitializationData eventData, LiveOpsLocalization texts, ILiveOpsUiAdapter ui)
    {
        this.history = history;
        this.eventData = eventData;
        this.texts = texts;
        this.ui = ui;
        Resources.ReadyToShow += OnReadyToShow;
        Resources.DownloadComplete += OnDownloadComplete;
        Resources.DownloadFailed += FinishIfUnreadable;
    }

    public event Action? EventChanged;

    public event Action<LiveOpsEvent, LiveOpsEventState>? EventStateChanged;

    public event Action<LiveOpsEvent>? EventInitializationStateChanged;

    /// <summary>Raised when the current event has been on display for as long after its end as it may.</summary>
    public event Action? UiTimeFinished;

    /// <summary>Null until the first configuration was applied.</summary>
    public LiveOpsConfig? Config { get; private set; }

    public LiveOpsEvent? Current { get; private set; }

    LiveOpsResourceManager Resources => eventData.ResourceManager;

    LiveOpsAnalytics Analytics => eventData.Analytics;

    public void OnConfigLoaded(LiveOpsConfig? loaded, bool fromCache)
    {
        // An equal configuration keeps the list and only gives downloads and selection another
        // try.
        if (Config != null && LiveOpsConfig.Equals(Config, loaded))
        {
            Resources.StartDownloadOnNewSession();
            if (Current is { HasRefusedPacks: true }) Resources.DownloadDependencies([Current.Config]);
            TryToSelectEvent();
            return;
        }
        // Done once per selector, and before the first configuration's own downloads are
        // requested.
        if (!oldAssetsRemoved) Resources.RemoveUnusedPackages(Current?.Config, loaded, [.. history.Progress.FinishedEvents.Select(finished => finished.Id)]);
        oldAssetsRemoved = true;
        Config = loaded?.content == null ? new() : loaded;
        Analytics.ConfigUpdated(Config, fromCache, Current?.Id ?? -1);
        // The old queue has to go first, since UpdateSelected requests the packs of the new list.
        Resources.ClearDownloadQueue();
        UpdateSelected(Config.content ?? []);
    }

    /// <summary>Returns the awards that the player has earned in the configuration's events, if their ids are wanted, each with its event's id.</summary>
    public IEnumerable<(int EventId, LiveOpsRewardItem Award)> GetEarnedAwards(Predicate<int> isWanted) =>
        from entry in Config?.content ?? []
        where entry.IsValid(out _)
        let progress = StoredProgress(entry)
        where progress != null
        from award in new LiveOpsEvent(entry, progress, [], eventData).Implementation.GetEarnedAwards(isWanted)
        select (entry.id, award);

    public void UpdateState(bool allowFinish)
    {
        if (Current != null) Current.UpdateState(allowFinish);
        else TryToSelectEvent();
    }

    public void SetEventFinished()
    {
        if (Current is not { } ev) return;
        // The record is written while the event is still current; SetCurrent then clears its id
        // and stops its timers.
        history.SetEventFinished(ev.Config, ev.Progress, ev.SegmentId);
        SetCurrent(null);
    }

    public void DownloadCurrentAgain()
    {
        if (Current is not { State: LiveOpsEventState.Started } ev) return;
        Resources.Discard(ev.Config.GetPackId(LiveOpsResourceType.ResourcePack));
        SetCurrent(null);
        // SetCurrent(null) has just set this id to -1. Putting it back makes UpdateSelected take
        // the Restore path, which builds a new event from the stored progress.
        history.Progress.CurrentEventId = ev.Id;
        UpdateSelected(Config?.content ?? []);
    }

    /// <summary>Rebuilds the list of events. The current one stays, even when the configuration no longer has it.</summary>
    void UpdateSelected(List<LiveOpsEventConfig> offered)
    {
        foreach (var ev in selectable) ev.StopChecking();
        isUpdatingList = true;
        selectable.Clear();

        // Of entries with the same id the first one counts. The list is built at once because
        // IsValid reports each bad entry, and a lazy query would report it again on every pass.
        var entries = offered.Where(IsValid).DistinctBy(entry => entry.id).ToList();
        if (Current != null)
        {
            Current.Config.Update(entries.Find(entry => entry.id == Current.Id));
            selectable.Add(Current);
        }
        else if (entries.Find(entry => entry.id == history.Progress.CurrentEventId) is { } last)
        {
            Restore(last);
        }
        foreach (var entry in entries.Where(entry => entry.id != Current?.Id && !history.Progress.IsEventFinished(entry.id))) Offer(entry);

        Resources.DownloadDependencies([.. selectable.Select(ev => ev.Config)]);
        // StartChecking can raise changes that alter the list, hence the copy. The choice waits
        // until all events have been started, so that it goes by priority and not by which one
        // reports first.
        foreach (var ev in selectable.ToList()) ev.StartChecking();
        isUpdatingList = false;
        TryToSelectEvent();
    }

    bool IsValid(LiveOpsEventConfig entry)
    {
        if (entry.IsValid(out var error)) return true;
        Analytics.LiveopsValidationError(entry, LiveOpsAnalytics.FailReason.config_error, error);
        return false;
    }

    /// <summary>Makes the current event of the last run current again; its conditions were met then.</summary>
    void Restore(LiveOpsEventConfig entry)
    {
        // Progress marked as finished, or an event whose time is over, isn't restored;
        // UpdateSelected then looks for a successor among the others.
        if (StoredProgress(entry) is not { } progress || progress.IsCustomValue(LiveOpsEventProgress.Finished)) return;
        if (!history.IsEventSelectableByTime(entry, progress)) return;
        SetCurrent(AddSelectable(entry, progress, []));
    }

    void Offer(LiveOpsEventConfig entry)
    {
        var progress = StoredProgress(entry) ?? LiveOpsEventProgress.GetStartProgress(entry);
        if (!IsOnOffer(entry, progress)) return;
        // The checkers are made from the same conditions that are stored as the target, so the two
        // agree.
        progress.Target = entry.GetConditionsMeta();
        AddSelectable(entry, progress, [.. GetSelectionCheckers(progress.Target)]);
    }

    LiveOpsEvent AddSelectable(LiveOpsEventConfig entry, LiveOpsEventProgress progress, IReadOnlyList<ILiveOpsConditionChecker> checkers)
    {
        var ev = new LiveOpsEvent(entry, progress, checkers, eventData);
        ev.InitializationChanged += OnInitializationChanged;
        ev.StateChanged += OnStateChanged;
        selectable.Add(ev);
        return ev;
    }

    LiveOpsEventProgress? StoredProgress(LiveOpsEventConfig entry) => eventData.ProgressCollection.GetProgress<LiveOpsEventProgress>(entry.id);

    /// <summary>
    /// More than a test: both history calls record the event as finished when they refuse it. The
    /// order matters for that reason. Finished events are turned away first and so aren't recorded
    /// twice, and a start event is put to IsStartEventPossible only when no event is current, so a
    /// running event can't cost the player the start event.
    /// </summary>
    bool IsOnOffer(LiveOpsEventConfig entry, LiveOpsEventProgress progress) =>
        !history.Progress.IsEventFinished(entry.id)
        && history.IsEventSelectableByTime(entry, progress)
        && (!entry.start_event || Current == null && history.IsStartEventPossible(entry, progress));

    /// <summary>
    /// Yields a checker only for conditions that are set; an empty date, false or 0 asks for
    /// nothing.
    /// </summary>
    IEnumerable<ILiveOpsConditionChecker> GetSelectionCheckers(LiveopsEventConditionsMeta conditions)
    {
        var app = eventData.AppStateSender;
        if (!string.IsNullOrEmpty(conditions.start_date)) yield return new LiveOpsTimeConditionChecker();
        if (conditions.after_completing_tutorial) yield return new LiveOpsTutorialConditionChecker(app);
        if (conditions.days_since_install > 0) yield return new LiveOpsDayAfterInstallConditionChecker(history.InstallDate, LiveOpsConstants.EventStartHour);
        if (conditions.sessions_since_install > 0) yield return new LiveOpsSessionConditionChecker(app);
        if (conditions.levels_need > 0) yield return new LiveOpsLevelsNeedConditionChecker(app);
    }

    void TryToSelectEvent()
    {
        if (isUpdatingList) return;
        if (Current == null) SetCurrent(GetPriorityEvent());
        TryToInitializeSelected();
    }

    /// <summary>Returns the event to run next, and drops those whose time is over. A start event keeps all others waiting.</summary>
    LiveOpsEvent? GetPriorityEvent()
    {
        LiveOpsEvent? best = null;
        // Runs over a reversed copy, as events are removed on the way. Later entries come first
        // and GoesBefore has to be true to replace the best, so of two equal events the later one
        // in the list wins.
        foreach (var ev in Enumerable.Reverse(selectable).ToList())
        {
            var isReady = ev.InitState.HasFlag(InitState.pass_conditions);
            if (!IsOnOffer(ev.Config, ev.Progress)) selectable.Remove(ev);
            else if (ev.IsStartEvent) return isReady ? ev : null;
            else if (isReady && (best == null || GoesBefore(ev.Config, best.Config))) best = ev;
        }
        return best;
    }

    /// <summary>
    /// Compares the highest condition type of each event. Only if both rank as start_date does the
    /// earlier start decide: one that starts on Monday goes before one that starts on Tuesday.
    /// Equal events return false.
    /// </summary>
    static bool GoesBefore(LiveOpsEventConfig one, LiveOpsEventConfig other)
    {
        if (Rank(one) != Rank(other)) return Rank(one) > Rank(other);
        return Rank(one) == LiveOpsConditionType.start_date && one.GetStartDate(out var start) && other.GetStartDate(out var otherStart) && start < otherStart;

        // An event that asks for nothing has the highest rank.
        static LiveOpsConditionType Rank(LiveOpsEventConfig config) => config.GetConditions()
            .Where(condition => condition.IsReal)
            .Select(condition => condition.ConditionType)
            .DefaultIfEmpty(LiveOpsConditionType.after_completing_tutorial)
            .Max();
    }

    void TryToInitializeSelected()
    {
        // HasFlag with two flags asks for both, so packs without met conditions, or the reverse,
        // aren't enough.
        if (Current is { IsInitialized: false } ev && ev.InitState.HasFlag(InitState.download_packs | InitState.pass_conditions))
        {
            Resources.ApplyUpdates(ev.GetAllowedToUpdatePacks());
            ev.InitializeData();
        }
        FinishIfUnreadable();
    }

    /// <summary>An event that has ended is finished by its closing popup. Without its packs it gets none, and would block the next event.</summary>
    void FinishIfUnreadable()
    {
        // Applies to an event past Started that was never initialized and whose packs were refused
        // or failed to download. As it is recorded as finished, it can't be picked again, so the
        // mutual calls with TryToSelectEvent use up one event each time and come to an end.
        if (isUpdatingList || Current is not { State: > LiveOpsEventState.Started, IsInitialized: false } ev) return;
        if (!ev.HasRefusedPacks && !Resources.HasFailed(ev.Id)) return;
        SetEventFinished();
        TryToSelectEvent();
    }

    void SetCurrent(LiveOpsEvent? ev)
    {
        var previous = Current;
        if (ev == previous) return;
        // Set before the calls below, because the handlers they can trigger compare events with
        // Current.
        Current = ev;
        history.Progress.CurrentEventId = ev?.Id ?? -1;
        history.Save();
        // Both timers belong to the previous event and would otherwise fire for the new one.
        TimerBehaviour.Instance.StopTimer(endTimer);
        TimerBehaviour.Instance.StopTimer(displayTimer);
        if (previous != null)
        {
            texts.UnregisterSettings(previous.LocalizationSettings);
            selectable.Remove(previous);
            Resources.UnloadResources();
        }

        if (ev != null)
        {
            Resources.MoveToFront(ev.Id);
            ev.AddFlags(InitState.no_active_event);
            ev.StartChecking();
            ev.TryToValidateBanner();
        }
        // A restored event may already be in the Started state; others get their timers from
        // OnStateChanged. Current is read again because handlers triggered above can have replaced
        // it.
        if (Current is { State: LiveOpsEventState.Started }) ArmTimers(Current);
        EventChanged.Raise();
    }

    void ArmTimers(LiveOpsEvent ev)
    {
        // The end timer fires at the finish date and updates the state; the display timer fires at
        // the UI finish time derived from that date and only raises UiTimeFinished.
        displayTimer = TimerBehaviour.Instance.SetupTimer(LiveOpsTimeManager.GetUiFinishTime(ev.FinishDate), OnUiTimeFinished);
        endTimer = TimerBehaviour.Instance.SetupTimer(ev.FinishDate, OnTimeFinished);
    }

    void OnTimeFinished() => UpdateState(allowFinish: false);

    void OnUiTimeFinished() => UiTimeFinished?.Invoke();

    void OnInitializationChanged(LiveOpsEvent ev, InitState state, InitState previous)
    {
        if (ev == Current)
        {
            EventInitializationStateChanged.Raise(ev);
            if (state == InitState.Initialized) ui.ReadyToShowEvent();
            // Either flag, packs or conditions, can be the last one missing, so each change gives
            // initialization a try.
            TryToInitializeSelected();
        }
        else if (Current == null && (state & ~previous).HasFlag(InitState.pass_conditions))
        {
            TryToSelectEvent();
        }
    }

    void OnStateChanged(LiveOpsEvent ev, LiveOpsEventState state)
    {
        if (state == LiveOpsEventState.Started) ArmTimers(ev);
        else if (state == LiveOpsEventState.Won) Analytics.LiveOpsCompleted(ev.Config, ev.SegmentId, LiveOpsAnalytics.AMessageCompleted.progress);
        else Analytics.LiveOpsCompleted(ev.Config, ev.SegmentId, LiveOpsAnalytics.AMessageCompleted.time);
        if (ev.IsStartEvent) history.SetStartEventState(state);
        EventStateChanged.Raise(ev, state);
        // The event may just have ended without readable packs, so this comes after the state has
        // been recorded and announced.
        FinishIfUnreadable();
    }

    void OnReadyToShow(EventToDownload job)
    {
        // The job's event may have left the list since the download began; then nothing happens.
        var ev = selectable.Find(ev => ev.Id == job.Id);
        ev?.AddFlags(InitState.download_banner);
        if (ev == Current) ev?.TryToValidateBanner();
    }

    void OnDownloadComplete(EventToDownload job)
    {
        // The flag has to be set before the try below, which looks for it.
        selectable.Find(ev => ev.Id == job.Id)?.AddFlags(InitState.download_packs);
        TryToInitializeSelected();
    }
}
