/*
 * Carries a checker through its life: Initialize sets the callbacks, StartChecking hands over the
 * records and runs the subclass, and both readiness and StopChecking lead to End. An ended checker
 * has lost its callbacks, so whatever the subclass still calls reports nothing.
 */
namespace Corvane.LiveOps;

/// <summary>A checker that reports nothing more once it is ready or stopped.</summary>
public abstract class LiveOpsConditionCheckerBase : ILiveOpsConditionChecker
{
    Action<ILiveOpsConditionChecker>? progressChanged;
    Action<ILiveOpsConditionChecker>? conditionReached;

    public bool IsReady { get; private set; }

    public bool IsStarted { get; private set; }

    protected LiveopsEventConditionsMeta Target { get; private set; } = new();

    protected LiveopsEventConditionsMeta Current { get; private set; } = new();

    public void Initialize(Action<ILiveOpsConditionChecker>? progressChanged, Action<ILiveOpsConditionChecker>? conditionReached)
    {
        this.progressChanged = progressChanged;
        this.conditionReached = conditionReached;
    }

    public void StartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta conditionsProgress)
    {
        IsStarted = true;
        Target = conditions;
        Current = conditionsProgress;
        OnStartChecking();
    }

    public void StopChecking()
    {
        // A checker that never started or is already ready has nothing left to drop.
        if (IsStarted && !IsReady) End();
    }

    protected abstract void OnStartChecking();

    /// <summary>Drops subscriptions and timers; runs when the checker is stopped and when it is ready.</summary>
    protected abstract void OnStopChecking();

    protected void OnProgressChanged() => progressChanged?.Invoke(this);

    protected void OnConditionReached()
    {
        // End clears the field, so the callback is copied first. IsReady is set before the call
        // because an aggregate reads it inside the callback.
        var reached = conditionReached;
        IsReady = true;
        End();
        reached?.Invoke(this);
    }

    void End()
    {
        Initialize(null, null);
        OnStopChecking();
    }
}
