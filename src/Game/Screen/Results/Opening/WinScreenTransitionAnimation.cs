using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>Fades the ground of a results screen in, and then what comes first on it.</summary>
public sealed class WinScreenTransitionAnimation(Group background, Group content, WinScreenTransitionAnimationConfig config)
{
    public void Play(bool instant, Action onComplete)
    {
        background.Alpha = content.Alpha = 0;
        var sequence = new Sequence()
            .Append(background.FadeTo(1, config.BackgroundFadeInDuration).Ease(config.Ease))
            .Append(content.FadeTo(1, config.GameViewFakeFadeInDuration).Ease(config.Ease))
            .On(background)
            .OnCompleted(onComplete);
        if (instant) sequence.Complete();
    }
}
