namespace Corvane.LiveOps;

/// <summary>Waits for a moment of the wall clock.</summary>
public abstract class DateConditionChecker : LiveOpsConditionCheckerBase
{
    TimerBehaviour.TimerData? timer;

    /// <summary>The moment from which the condition holds; <see cref="DateTime.MinValue"/> when it always does.</summary>
    public abstract DateTime TargetDate { get; }

    protected override void OnStartChecking() => timer = TimerBehaviour.Instance.SetupTimer(TargetDate, OnConditionReached);

    protected override void OnStopChecking() => TimerBehaviour.Instance.StopTimer(timer);
}

/// <summary>Waits for the event's start date.</summary>
public sealed class LiveOpsTimeConditionChecker : DateConditionChecker
{
    public override DateTime TargetDate => Target.GetStartDate(out var start) ? start : DateTime.MinValue;
}

/// <summary>Waits for an hour of the day that lies some days after the install.</summary>
public sealed class LiveOpsDayAfterInstallConditionChecker(DateTime installDate, int startHour) : DateConditionChecker
{
    public override DateTime TargetDate =>
        Target.days_since_install > 0 ? installDate.Date.AddHours(startHour).AddDays(Target.days_since_install) : DateTime.MinValue;
}
