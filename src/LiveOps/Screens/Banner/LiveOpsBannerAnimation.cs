using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>Lets the event banner pop in and fade out, where the game has no animation of its own for it.</summary>
public sealed class LiveOpsBannerAnimation(SceneObject banner, Group? canvasGroup = null, double showSeconds = 0.3, double hideSeconds = 0.3) : IBannerAnimation
{
    readonly Group group = canvasGroup ?? banner.GetBelow<Group>(withInactive: true) ?? banner.Add(new Group());
    Motion? running;

    public void Show(bool animated, Action? callback)
    {
        DoFinalize();
        var appears = animated && !banner.Active;
        banner.Active = true;
        banner.Scale = new(0.5f);
        group.Alpha = 0.15f;
        var motion = new Sequence()
            .Append(group.FadeTo(1, showSeconds).Ease(Ease.Linear))
            .Join(banner.ScaleTo(1.05f, 0.7 * showSeconds).Ease(Ease.Linear))
            .Insert(0.7 * showSeconds, banner.ScaleTo(1, 0.3 * showSeconds).Ease(Ease.Linear));
        Play(motion, appears, callback);
    }

    public void Hide(bool animated, Action? callback)
    {
        DoFinalize();
        group.Alpha = 1;
        Play(group.FadeTo(0, hideSeconds).Ease(Ease.InOutQuad).OnCompleted(() => banner.Active = false), animated && banner.Active, callback);
    }

    public void DoFinalize() => running?.Complete();

    /// <summary>Fades out, shows <paramref name="to"/> in place of <paramref name="from"/>, and fades in.</summary>
    public void ChangeView(SceneObject from, SceneObject to, Action? activateToObject, Action? callback)
    {
        if (to.Active && !from.Active)
        {
            callback?.Invoke();
            return;
        }
        DoFinalize();
        group.Alpha = 1;
        var motion = new Sequence()
            .Append(group.FadeTo(0, showSeconds))
            .Call(() =>
            {
                from.Active = false;
                to.Active = true;
                activateToObject?.Invoke();
            })
            .Append(group.FadeTo(1, showSeconds));
        Play(motion, animated: true, callback);
    }

    void Play(Motion motion, bool animated, Action? callback)
    {
        group.TakesClicks = false;
        running = motion.RealTime().OnCompleted(() =>
        {
            running = null;
            group.TakesClicks = true;
            callback?.Invoke();
        });
        if (!animated) motion.Complete();
    }
}
