using Corvane.Core;
using Corvane.Stages;

namespace Corvane.DailyChallenges;

/// <summary>Switches its object off on a phone that is too short for it.</summary>
public sealed class DailyChallengeObjectStateController(SceneObject parent) : Component
{
    protected override void OnStarted() =>
        Object.Active = ScreenUtils.IsTablet || parent.Height / parent.Width > DailyChallengeConstants.ShortDaysAspectLimit;
}
