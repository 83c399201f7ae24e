using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>Has the caption on its object say one of several texts, chosen by a value; at first the first one.</summary>
public class LiveOpsLocalizedConditionalText<T>(params (T Condition, string Key)[] pairs) : Component
{
    /// <summary>Shows the text for a value; a value without one changes nothing.</summary>
    public void SetCondition(T condition)
    {
        if (Array.Find(pairs, pair => EqualityComparer<T>.Default.Equals(pair.Condition, condition)).Key is { } key) Get<Caption>()?.Says(key);
    }

    protected override void OnCreated()
    {
        if (pairs.Length > 0) SetCondition(pairs[0].Condition);
    }
}

/// <summary>Has the caption on its object say the text for an award's quality.</summary>
public sealed class LiveOpsLocalizedConditionalRewardValue(params (RewardValue Condition, string Key)[] pairs)
    : LiveOpsLocalizedConditionalText<RewardValue>(pairs);
