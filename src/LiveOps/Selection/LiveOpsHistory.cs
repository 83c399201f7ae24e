/*
 * Loads and saves one progress record and judges events by it. Load has to run first, as Progress
 * is blank until then; the selector also writes the current event's id into it and calls Save. The
 * two methods that judge an event aren't pure: a refusal goes through SetEventFinished, which
 * updates the event's progress and the record, saves, and then raises EventFinished.
 */
using Corvane.Core;

namespace Corvane.LiveOps;

/// <summary>Keeps the player's <see cref="LiveOpsCommonProgress"/>, and decides by it which events can still be offered.</summary>
sealed class LiveOpsHistory(IDataProvider store, ILiveOpsProgressCollection collection, ILiveOpsAppStateSender app, LiveOpsAnalytics analytics)
{
    /// <summary>Raised with an event's id and its last state.</summary>
    public event Action<int, LiveOpsEventState>? EventFinished;

    public LiveOpsCommonProgress Progress { get; private set; } = new();

    public DateTime InstallDate => Progress.InstallDateLong.FromLiveopsLong();

    /// <summary>Reads the record or makes the first one; returns false when an incompatible version of the module wrote it.</summary>
    public bool Load()
    {
        var installed = app.InstallDate.ToLiveOpsLong();
        Progress = store.GetValue<LiveOpsCommonProgress?>(LiveOpsCommonProgress.Key, null) ?? new()
        {
            AppVersion = LiveOpsSettings.AppVersion,
            ModuleVersion = LiveOpsConstants.Version,
            InstallModuleVersion = LiveOpsConstants.Version,
            InstallDateLong = installed,
            UpdateModuleDateLong = installed,
        };
        // The earliest install date known is kept, so a later one reported by the app doesn't make
        // the player newer.
        Progress.InstallDateLong = Math.Min(Progress.InstallDateLong, installed);

        // Read before it is overwritten, as the result depends on the version that wrote the
        // record.
        var previous = Progress.ModuleVersion;
        if (previous != LiveOpsConstants.Version)
        {
            if (string.IsNullOrEmpty(previous)) Progress.InstallModuleVersion = LiveOpsConstants.FirstModuleVersion;
            Progress.ModuleVersion = LiveOpsConstants.Version;
            Progress.UpdateModuleDateLong = LiveOpsTimeManager.Now.ToLiveOpsLong();
        }
        Save();
        return previous == LiveOpsConstants.Version || LiveOpsConstants.IsCommonVersionCompatible(previous);
    }

    public void Save() => store.SetValue(LiveOpsCommonProgress.Key, Progress);

    /// <summary>Returns whether an event's time is not over yet. One that is over is recorded as finished.</summary>
    public bool IsEventSelectableByTime(LiveOpsEventConfig config, LiveOpsEventProgress progress)
    {
        var isStarted = progress.State >= LiveOpsEventState.Started;
        var start = progress.StartTimeLong.FromLiveopsLong();
        // An event that hasn't started and has no start date can't run out. A started one counts
        // from its own start time instead.
        if (!isStarted && !config.GetStartDate(out start)) return true;

        var now = LiveOpsTimeManager.Now;
        // Once set, the flag stays. An event that was shown sets it too, in SetEventFinished.
        if (!Progress.IsOldUser && app.InstallDate.AddSeconds(LiveOpsConstants.OldUserTime) < now)
        {
            Progress.IsOldUser = true;
            Save();
        }
        var end = start.AddSeconds(config.duration);
        if (isStarted && WasShown(progress)) end = end.AddSeconds(LiveOpsConstants.ShowFinishUiTime);
        else if (!Progress.IsOldUser) end = end.AddSeconds(-(double)config.duration_min);
        if (end >= now) return true;

        // An unstarted event becomes Missed and a running one Lost; an outcome reached earlier
        // stays as it is.
        if (!isStarted) progress.State = LiveOpsEventState.Missed;
        if (progress.State == LiveOpsEventState.Started)
        {
            progress.State = LiveOpsEventState.Lost;
            analytics.LiveopsFinish(config, progress);
            analytics.LiveOpsCompleted(config, segment: 0, LiveOpsAnalytics.AMessageCompleted.time);
        }
        SetEventFinished(config, progress, LiveOpsAnalytics.NoSegment);
        return false;
    }

    /// <summary>Returns whether a start event is the player's first. One that comes too late for that is recorded as finished.</summary>
    public bool IsStartEventPossible(LiveOpsEventConfig config, LiveOpsEventProgress progress)
    {
        // A start event accepted once stays accepted, even after the limits below have passed.
        if (progress.IsCustomValue(LiveOpsEventProgress.StartEvent)) return true;
        if (Progress.IsOldUser || Progress.FinishedEvents.Exists(finished => finished.State != LiveOpsEventState.Missed) || IsPastLimits(config))
        {
            SetEventFinished(config, new() { State = LiveOpsEventState.Missed }, LiveOpsAnalytics.NoSegment);
            return false;
        }
        progress.SetCustomValue(LiveOpsEventProgress.StartEvent, "");
        collection.SetProgress(config.id, progress);
        return true;
    }

    public void SetEventFinished(LiveOpsEventConfig config, LiveOpsEventProgress progress, int segment)
    {
        analytics.LiveOpsFinished(config, segment, WasShown(progress));
        if (progress.SetCustomValue(LiveOpsEventProgress.Finished, "")) collection.SetProgress(config.id, progress);
        if (WasShown(progress)) Progress.IsOldUser = true;
        // Nothing here looks for an existing entry with this id, so callers check IsEventFinished
        // first.
        Progress.FinishedEvents.Add(new(config.id, progress.FinishTimeLong, progress.State));
        if (config.start_event) SetStartEventState(progress.State);
        Save();
        // Raised after saving, so handlers find the record complete.
        EventFinished?.Invoke(config.id, progress.State);
    }

    /// <summary>Raises the state of the start event; its first outcome stays for good.</summary>
    public void SetStartEventState(LiveOpsEventState state)
    {
        // The state only rises, and once it is above Started no later call changes it.
        if (Progress.StartEventState > LiveOpsEventState.Started || Progress.StartEventState >= state) return;
        Progress.StartEventState = state;
        Save();
    }

    static bool WasShown(LiveOpsEventProgress progress) => progress.IsCustomValue(LiveOpsEventProgress.BannerShown);

    bool IsPastLimits(LiveOpsEventConfig config)
    {
        var limits = config.GetConditionsMeta();
        // A limit of 0 is off. Days go by calendar date: with 3, the third day after the install
        // still counts and the fourth is too late. With 5 sessions, the sixth is too late.
        return limits.max_days_after_install > 0 && LiveOpsTimeManager.Now.Date > InstallDate.Date.AddDays(limits.max_days_after_install)
            || limits.max_sessions_after_install > 0 && app.SessionNumber > limits.max_sessions_after_install;
    }
}
