/*
 * Starts the inner checkers with its own target and progress records and asks, whenever one of
 * them is met, whether all are ready.
 */
namespace Corvane.LiveOps;

/// <summary>Is ready when all of its checkers are; without any, at once.</summary>
public sealed class AggregateConditionChecker(IReadOnlyList<ILiveOpsConditionChecker> checkers) : LiveOpsConditionCheckerBase
{
    protected override void OnStartChecking()
    {
        if (checkers.Count == 0) OnConditionReached();
        foreach (var checker in checkers.Reverse())
        {
            // The callbacks must be in place first, because a checker may report inside
            // StartChecking.
            checker.Initialize(_ => OnProgressChanged(), _ => OnOneReached());
            checker.StartChecking(Target, Current);
        }
    }

    protected override void OnStopChecking()
    {
        foreach (var checker in checkers) checker.StopChecking();
    }

    void OnOneReached()
    {
        if (checkers.All(checker => checker.IsReady)) OnConditionReached();
    }
}
