using Corvane.Stages;

namespace Corvane.DailyChallenges;

/// <summary>Turns its object for as long as it is seen.</summary>
public sealed class DailyChallengeRotatingScript(float degreePerSecond) : Component
{
    Motion? turning;

    protected override void OnEnabled() => turning = Object.AngleBy(degreePerSecond, 1).Ease(Ease.Linear).Repeat(-1, Repeat.AddingUp);

    protected override void OnDisabled() => turning?.Kill();
}
