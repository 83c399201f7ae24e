namespace Corvane.LiveOps;

/// <summary>One event as it runs: it collects what it needs to start, keeps its record, and decides when it is won or over.</summary>
public partial class LiveOpsEvent : IReportedEvent
{
    readonly LiveOpsEventInitializationData data;
    readonly AggregateConditionChecker checker;

    public LiveOpsEvent(
        LiveOpsEventConfig config, LiveOpsEventProgress progress, IReadOnlyList<ILiveOpsConditionChecker> checkers, LiveOpsEventInitializationData data)
    {
        this.data = data;
        Config = config;
        Progress = progress;
        // A salvaged record may have lost its end, which would then count as reached.
        if (progress is { State: LiveOpsEventState.Started, FinishTimeLong: 0 }) progress.FinishTimeLong = StartDate.AddSeconds(config.duration).ToLiveOpsLong();
        checker = new(checkers);
        checker.Initialize(null, _ => AddFlags(InitState.pass_conditions));
        Implementation = LiveOpsImplementationFactory.GetImplementation(config.seasonal_type, this, data);
    }

    /// <summary>Raised with the event, its new flags and its previous ones.</summary>
    public event Action<LiveOpsEvent, InitState, InitState>? InitializationChanged;

    /// <summary>Raised with the event and its new state.</summary>
    public event Action<LiveOpsEvent, LiveOpsEventState>? StateChanged;

    public LiveOpsEventConfig Config { get; }

    public LiveOpsEventProgress Progress { get; private set; }

    public LiveOpsStageBasedEvent Implementation { get; }

    public InitState InitState { get; private set; }

    /// <summary>Whether the event can be played.</summary>
    public bool IsInitialized => InitState == InitState.Initialized;

    public int Id => Config.id;

    public string AnalyticsId => Config.analytics_id ?? "";

    public LiveOpsEventType EventType => Config.seasonal_type;

    public bool IsStartEvent => Config.start_event;

    public bool IsUniversal => Config.is_universal;

    public bool IsLevelPreview => Config.is_preview;

    public int LevelPackId => Config.GetPackId(LiveOpsResourceType.LevelsPack).Id;

    public DateTime StartDate => Progress.StartTimeLong.FromLiveopsLong();

    public DateTime FinishDate => Progress.FinishTimeLong.FromLiveopsLong();

    public int SegmentId => Progress.Segment;

    public LiveOpsEventState State => Progress.State;

    public Type ProgressType => Implementation.ProgressType;

    public int CompletePercent => Implementation.CompletePercent;

    /// <summary>Starts to watch the start conditions, once.</summary>
    public void StartChecking()
    {
        if (!checker.IsStarted) checker.StartChecking(Config.GetConditionsMeta(), Progress.Current);
    }

    public void StopChecking() => checker.StopChecking();

    /// <summary>Starts the event, unless it has started before.</summary>
    public void StartEvent()
    {
        if (State == LiveOpsEventState.Idle) SetState(LiveOpsEventState.Started);
    }

    /// <summary>Ends a started event that is won or whose time is up; returns whether it did.</summary>
    /// <param name="allowFinish">False leaves the player the last chance to finish the level being played.</param>
    public bool UpdateState(bool allowFinish)
    {
        if (State != LiveOpsEventState.Started) return false;
        if (IsInitialized && Implementation.CheckWinCondition())
        {
            Progress.ActualFinishTimeLong = LiveOpsTimeManager.Now.ToLiveOpsLong();
            SetState(LiveOpsEventState.Won);
            return true;
        }
        if (LiveOpsTimeManager.Now < FinishDate) return false;
        var isOnDisplay = LiveOpsTimeManager.Now <= LiveOpsTimeManager.GetUiFinishTime(FinishDate);
        if (!allowFinish && IsInitialized && isOnDisplay && Implementation.IsLastChance()) return false;

        Progress.ActualFinishTimeLong = Progress.FinishTimeLong;
        // An event that ran out while the game was closed has not read its levels yet, so only the marker tells of a won one.
        var hasWonLevels = Progress.EventStage > 0 || CompletePercent > 0 || IsCustomValue(LiveOpsEventProgress.HasDoneLevels);
        SetState(hasWonLevels ? LiveOpsEventState.Lost : LiveOpsEventState.Missed);
        return true;
    }

    public void SetLevelProgress(string levelId, float progress)
    {
        if (Implementation.SetLevelProgress(levelId, progress)) Save();
    }

    public void SetLevelComplete(string levelId)
    {
        SetLevelProgress(levelId, 1);
        UpdateState(allowFinish: false);
    }

    /// <summary>Grants the rewards that are due now and keeps them until they are shown; returns whether there were any.</summary>
    public bool ApplyReward()
    {
        if (GetAvailableReward() is not { } rewards) return false;
        data.ApplyReward(Id, rewards);
        Progress.NotVisitedReward = rewards;
        Save();
        return true;
    }

    /// <summary>Marks the granted rewards as shown; returns whether there were any.</summary>
    public bool VisitReward()
    {
        if (Progress.NotVisitedReward == null) return false;
        Progress.NotVisitedReward = null;
        Save();
        return true;
    }

    public void StageFinished(int finishedStage)
    {
        Progress.EventStage = finishedStage + 1;
        Save();
    }

    public void SetSegment(int segment)
    {
        data.Analytics.LiveopsSegmentChanged(Config, Progress.Segment);
        Progress.Segment = segment;
        Save();
    }

    /// <summary>Sends one of <see cref="LiveOpsConstants.OnBoardingStep"/>, unless it was sent for this event before.</summary>
    public void ReportOnBoarding(string step)
    {
        if (Progress.CompletedOnBoardingSteps.Contains(step)) return;
        data.Analytics.LiveOpsOnBoarding(this, step);
        Progress.CompletedOnBoardingSteps.Add(step);
        Save();
    }

    /// <summary>Takes the progress of another copy of the game; returns whether anything changed.</summary>
    public bool Merge(ILiveOpsProgressCollection syncCollection, LiveOpsEventProgress? syncProgress)
    {
        if (syncProgress == null) return false;
        var recordChanged = Progress.Merge(syncProgress);
        var levelsChanged = Implementation.OnMerge(syncCollection);
        if (!recordChanged && !levelsChanged) return false;
        Save();
        UpdateState(allowFinish: false);
        return true;
    }

    public bool IsCustomValue(string key) => Progress.IsCustomValue(key);

    public bool GetCustomValue(string key, out string? value) => Progress.GetCustomValue(key, out value);

    /// <summary>Stores a value; returns whether it is a new one.</summary>
    public bool SetCustomValue(string key, string? value = null)
    {
        if (!Progress.SetCustomValue(key, value)) return false;
        Save();
        return true;
    }

    public List<LiveOpsRewardItem>? GetAvailableReward() => Implementation.GetAvailableReward();

    public List<LiveOpsRewardItem>? GetAvailableReward(int completeLevels) => Implementation.GetAvailableReward(completeLevels);

    /// <summary>Returns null until the level pack has been read.</summary>
    public IReadOnlyList<LiveOpsLevel>? GetAllLevels() => Implementation.IsInitialized ? Implementation.LevelsProgress.Levels : null;

    public LiveOpsLevel? GetLevel(string levelId) => IsInitialized ? Implementation.FindLevel(levelId) : null;

    /// <summary>Returns the levels of the stage that holds a level, or null.</summary>
    public IReadOnlyList<LiveOpsLevel>? GetStageLevels(string levelId) => GetLevel(levelId) is { } level ? Implementation.GetLevels(level.Stage) : null;

    internal void AddFlags(InitState flags)
    {
        const InitState showable = InitState.validate_res | InitState.validate_local;
        var previous = InitState;
        var next = previous | flags;
        if (next == previous) return;

        InitState = next;
        if (next.HasFlag(InitState.ReadyToStart)) StartEvent();
        if (next == InitState.Initialized) SetCustomValue(LiveOpsEventProgress.WasInitialized);
        data.Analytics.LiveOpsInitState(this, next);
        if (next.HasFlag(showable) && !previous.HasFlag(showable)) data.InitializeEventData(this);
        InitializationChanged?.Invoke(this, next, previous);
    }

    /// <summary>Sets the event's times and its segment.</summary>
    protected virtual void OnStarted()
    {
        var start = Config.GetStartDate(out var scheduled) ? scheduled : LiveOpsTimeManager.Now;
        Progress.StartTimeLong = start.ToLiveOpsLong();
        Progress.FinishTimeLong = start.AddSeconds(Config.duration).ToLiveOpsLong();
        Progress.Segment = Math.Max(0, data.AppStateSender.GetContentSegment());
        data.Analytics.LiveOpsStarted(this);
    }

    protected virtual void OnLost() { }

    protected virtual void OnWon() { }

    protected virtual void OnMissed() { }

    void SetState(LiveOpsEventState value)
    {
        if (value == State) return;
        Action onEntered = value switch
        {
            LiveOpsEventState.Started => OnStarted,
            LiveOpsEventState.Lost => OnLost,
            LiveOpsEventState.Won => OnWon,
            LiveOpsEventState.Missed => OnMissed,
            _ => throw new ArgumentOutOfRangeException(nameof(value), value, null),
        };
        Progress.State = value;
        if (value != LiveOpsEventState.Started) data.Analytics.LiveopsFinish(Config, Progress);
        onEntered();
        StateChanged?.Invoke(this, value);
        Save();
    }

    void Save() => data.ProgressCollection.SetProgress(Id, Progress);
}
