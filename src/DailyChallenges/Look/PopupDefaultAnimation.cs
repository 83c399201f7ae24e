/*
 * Fades the background and content groups and scales the content in one sequence in real time.
 * Showing runs its logic before the motion, and hiding runs it after. Both first complete the
 * sequence kept in the running field, so two never drive the same values.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DailyChallenges;

/// <summary>Lets a popup of the module spring up over its dimmed background, and shrink away again.</summary>
public sealed class PopupDefaultAnimation(Group background, Group content) : Component, IShowAnimation, IHideAnimation
{
    const float SmallScale = 0.8f;

    Motion? running;

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        running?.Complete();
        background.Alpha = 0;
        content.Alpha = 0;
        content.Object.Scale = new(SmallScale);
        showLogic();
        Play(1, contentSeconds: 0.25, content.Object.ScaleTo(1, 0.4).Ease(Ease.OutBack), onComplete);
    }

    public void PlayHide(Action hideLogic, Action? onComplete)
    {
        running?.Complete();
        // The joined delegate runs hideLogic first and then onComplete, and a null onComplete
        // leaves hideLogic alone.
        Play(0, contentSeconds: 0.2, content.Object.ScaleTo(SmallScale, 0.2).Ease(Ease.Linear), hideLogic + onComplete);
    }

    void Play(float alpha, double contentSeconds, Motion scaling, Action? onComplete) => running = new Sequence()
        .Append(background.FadeTo(alpha, 0.3).Ease(Ease.Linear))
        .Join(content.FadeTo(alpha, contentSeconds).Ease(Ease.Linear))
        .Join(scaling)
        .RealTime()
        .OnCompleted(() => onComplete?.Invoke());
}
