using Corvane.Core;
using Corvane.Stages;

namespace Corvane.DailyChallenges;

/// <summary>Lets its object slide down into its place, once.</summary>
public sealed class DailyChallengeMovingObject(Ease curve, double delay = 0.3, double time = 1, float offset = 300) : Component
{
    protected override void OnStarted()
    {
        var place = Object.Y;
        Object.Y += offset;
        Object.MoveYTo(place, time).Delay(delay).Ease(curve).RealTime();
    }
}

/// <summary>Turns its object for as long as it is seen.</summary>
public sealed class DailyChallengeRotatingScript(float degreePerSecond) : Component
{
    Motion? turning;

    protected override void OnEnabled() => turning = Object.AngleBy(degreePerSecond, 1).Ease(Ease.Linear).Repeat(-1, Repeat.AddingUp);

    protected override void OnDisabled() => turning?.Kill();
}

/// <summary>Switches its object off on a phone that is too short for it.</summary>
public sealed class DailyChallengeObjectStateController(SceneObject parent) : Component
{
    protected override void OnStarted() =>
        Object.Active = ScreenUtils.IsTablet || parent.Height / parent.Width > DailyChallengeConstants.ShortDaysAspectLimit;
}
