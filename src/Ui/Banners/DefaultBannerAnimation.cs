using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Lets a banner shrink into its place as it appears, and fade away.</summary>
public sealed class DefaultBannerAnimation(SceneObject banner, Group? group = null) : IBannerAnimation
{
    const double Seconds = 0.8;
    const float StartScale = 1.3f;

    readonly Group? group = group ?? banner.GetBelow<Group>(withInactive: true);
    Motion? running;

    public void Show(bool animated, Action? callback)
    {
        DoFinalize();
        if (banner.Active || !animated)
        {
            Finish();
            return;
        }
        banner.Active = true;
        banner.Scale = new(StartScale);
        var motion = new Sequence().Append(banner.ScaleTo(1, Seconds).Ease(Ease.Linear));
        if (group != null)
        {
            (group.Alpha, group.TakesClicks) = (0, false);
            motion.Join(group.FadeTo(1, Seconds).Ease(Ease.Linear));
        }
        Play(motion, Finish);

        void Finish()
        {
            banner.Active = true;
            banner.Scale = new(1);
            if (group != null) (group.Alpha, group.TakesClicks) = (1, true);
            callback?.Invoke();
        }
    }

    public void Hide(bool animated, Action? callback)
    {
        DoFinalize();
        if (!banner.Active || !animated || group == null)
        {
            Finish();
            return;
        }
        group.TakesClicks = false;
        Play(new Sequence().Append(group.FadeTo(0, Seconds).Ease(Ease.Linear)), Finish);

        void Finish()
        {
            if (group != null) (group.Alpha, group.TakesClicks) = (0, true);
            banner.Active = false;
            callback?.Invoke();
        }
    }

    /// <summary>Fades the banner out, shows another child in place of the present one, and fades it in again.</summary>
    /// <exception cref="InvalidOperationException">The banner has no <see cref="Group"/> to fade.</exception>
    public void ChangeView(SceneObject from, SceneObject to, Action? activateToObject, Action? callback)
    {
        if (to.Active && !from.Active)
        {
            callback?.Invoke();
            return;
        }
        if (group == null) throw new InvalidOperationException($"{banner} has no group to fade.");

        DoFinalize();
        group.Alpha = 1;
        running = new Sequence()
            .Append(group.FadeTo(0, Seconds))
            .Call(() =>
            {
                from.Active = false;
                to.Active = true;
                activateToObject?.Invoke();
            })
            .Append(group.FadeTo(1, Seconds))
            .RealTime()
            .OnCompleted(() => callback?.Invoke());
    }

    public void DoFinalize() => running?.Complete();

    void Play(Sequence motion, Action finish) => running = motion.Ease(Ease.InOutQuad).RealTime().OnCompleted(finish);
}
