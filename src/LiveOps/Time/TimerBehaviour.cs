using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>
/// Runs actions at times of the wall clock. It reads the clock in every frame, which a resting stage still has
/// a few times a second, so a sleeping machine, a changed clock or daylight saving time cannot make a timer wrong.
/// </summary>
public sealed class TimerBehaviour : Component
{
    readonly List<TimerData> timers = [];
    bool isLogEnabled;

    /// <summary>The stage's one timer host, made on first use.</summary>
    public static TimerBehaviour Instance
    {
        get
        {
            var kept = Stage.Current.Get<Kept>();
            if (kept.Instance.Alive() is { } instance) return instance;
            var host = new SceneObject(nameof(TimerBehaviour));
            host.KeepAcrossScenes();
            return kept.Instance = host.Add(new TimerBehaviour());
        }
    }

    /// <summary>Sets whether each timer that runs is logged.</summary>
    public void Initialize(bool isLogEnabled) => this.isLogEnabled = isLogEnabled;

    /// <summary>Returns the pending timer, or null when the time has come already and the action has run.</summary>
    public TimerData? SetupTimer(DateTime target, Action action)
    {
        var timer = new TimerData(target, action);
        if (timers.Find(timer.Equals) is { } pending) return pending;
        if (target <= LiveOpsTimeManager.Now)
        {
            action();
            return null;
        }
        timers.Add(timer);
        return timer;
    }

    public void StopTimer(TimerData? timer) => timers.RemoveAll(pending => ReferenceEquals(pending, timer));

    protected override void OnUpdate()
    {
        // One at a time, since an action may stop or set other timers.
        while (FindDue() is { } due)
        {
            StopTimer(due);
            if (isLogEnabled) LiveOpsLog.Log($"The timer for {due.TargetTime:s} is due.");
            Stage.Guard(due.Callback, this);
        }
    }

    TimerData? FindDue()
    {
        TimerData? earliest = null;
        foreach (var timer in timers)
            if (earliest == null || timer.TargetTime < earliest.TargetTime)
                earliest = timer;
        return earliest?.TargetTime <= LiveOpsTimeManager.Now ? earliest : null;
    }

    /// <summary>A pending timer.</summary>
    public sealed record TimerData(DateTime TargetTime, Action Callback);

    sealed class Kept
    {
        public TimerBehaviour? Instance { get; set; }
    }
}
