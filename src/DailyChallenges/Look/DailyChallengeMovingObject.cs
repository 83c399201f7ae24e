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
