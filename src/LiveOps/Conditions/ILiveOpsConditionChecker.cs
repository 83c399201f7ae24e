namespace Corvane.LiveOps;

/// <summary>Watches a start condition of an event and reports, once, when it is met.</summary>
public interface ILiveOpsConditionChecker
{
    bool IsReady { get; }

    bool IsStarted { get; }

    void Initialize(Action<ILiveOpsConditionChecker>? progressChanged, Action<ILiveOpsConditionChecker>? conditionReached);

    /// <summary>Starts to watch; a condition that holds already is reported inside this call.</summary>
    /// <param name="conditions">What the event asks for.</param>
    /// <param name="conditionsProgress">What the player has reached; the checker keeps it up to date.</param>
    void StartChecking(LiveopsEventConditionsMeta conditions, LiveopsEventConditionsMeta conditionsProgress);

    /// <summary>Stops for good.</summary>
    void StopChecking();
}
