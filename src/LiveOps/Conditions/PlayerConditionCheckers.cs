/*
 * Each checker waits for something the player reaches: it listens to an event of the app while it
 * has to wait, writes what was reached into the progress record, and reports once that is enough,
 * which also removes the listener through OnStopChecking.
 */
namespace Corvane.LiveOps;

/// <summary>Waits for a session number.</summary>
public sealed class LiveOpsSessionConditionChecker(ILiveOpsAppStateSender app) : LiveOpsConditionCheckerBase
{
    protected override void OnStartChecking()
    {
        // Subscribing comes first because Count may reach the target at once and unsubscribe; in
        // the other order the handler would stay attached.
        app.SessionChanged += OnSessionChanged;
        Count(app.SessionNumber);
    }

    protected override void OnStopChecking() => app.SessionChanged -= OnSessionChanged;

    /// <summary>
    /// Adds one to the recorded number instead of asking the app again: with 2 recorded, a new
    /// session gives 3.
    /// </summary>
    void OnSessionChanged() => Count(Current.sessions_since_install + 1);

    void Count(int sessions)
    {
        Current.sessions_since_install = sessions;
        if (sessions >= Target.sessions_since_install) OnConditionReached();
        else OnProgressChanged();
    }
}

/// <summary>Waits for a number of won deals.</summary>
public sealed class LiveOpsLevelsNeedConditionChecker(ILiveOpsAppStateSender app) : LiveOpsConditionCheckerBase
{
    protected override void OnStartChecking()
    {
        app.NotLiveOpsLevelComplete += OnLevelComplete;
        Count();
    }

    protected override void OnStopChecking() => app.NotLiveOpsLevelComplete -= OnLevelComplete;

    void OnLevelComplete()
    {
        Count();
        if (!IsReady) OnProgressChanged();
    }

    void Count()
    {
        Current.levels_need = app.LevelsComplete;
        if (Current.levels_need >= Target.levels_need) OnConditionReached();
    }
}

/// <summary>Waits until the game's tutorial is completed, which it may have been long ago.</summary>
public sealed class LiveOpsTutorialConditionChecker(ILiveOpsAppStateSender app) : LiveOpsConditionCheckerBase
{
    protected override void OnStartChecking()
    {
        // If the tutorial is already complete nothing is subscribed, and the removal in
        // OnStopChecking has no effect.
        if (Current.after_completing_tutorial || app.IsTutorialComplete) OnTutorialComplete();
        else app.TutorialComplete += OnTutorialComplete;
    }

    protected override void OnStopChecking() => app.TutorialComplete -= OnTutorialComplete;

    void OnTutorialComplete()
    {
        Current.after_completing_tutorial = true;
        OnConditionReached();
    }
}
