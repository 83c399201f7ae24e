using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Lets a banner appear and fade away. Unless it is given another <see cref="Entrance"/>, it shrinks into its place.</summary>
public sealed class DefaultBannerAnimation(SceneObject banner, Group? group = null, double showSeconds = 0.8, double hideSeconds = 0.8) : IBannerAnimation
{
    readonly Group? group = group ?? banner.GetBelow<Group>(withInactive: true);
    Motion? running;

    /// <summary>Puts the banner into its starting pose, and returns the motion of so many seconds that brings it to full size and alpha.</summary>
    public Func<SceneObject, Group?, double, Sequence> Entrance { get; init; } = ShrinkIn;

    public void Show(bool animated, Action? callback)
    {
        DoFinalize();
        if (banner.Active || !animated)
        {
            Finish();
            return;
        }
        banner.Active = true;
        group?.TakesClicks = false;
        Play(Entrance(banner, group, showSeconds), Finish);

        void Finish()
        {
            banner.Active = true;
            banner.Scale = new(1);
            group?.Alpha = 1;
            group?.TakesClicks = true;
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
        Play(group.FadeTo(0, hideSeconds).Ease(Ease.InOutQuad), Finish);

        void Finish()
        {
            group?.Alpha = 0;
            group?.TakesClicks = true;
            banner.Active = false;
            callback?.Invoke();
        }
    }

    /// <summary>Fades the banner out, shows another child in place of the current one, and fades it in again.</summary>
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
            .Append(group.FadeTo(0, showSeconds))
            .Call(() =>
            {
                from.Active = false;
                to.Active = true;
                activateToObject?.Invoke();
            })
            .Append(group.FadeTo(1, showSeconds))
            .RealTime()
            .OnCompleted(() => callback?.Invoke());
    }

    public void DoFinalize() => running?.Complete();

    static Sequence ShrinkIn(SceneObject banner, Group? group, double seconds)
    {
        banner.Scale = new(1.3f);
        group?.Alpha = 0;
        var motion = new Sequence().Append(banner.ScaleTo(1, seconds).Ease(Ease.Linear));
        if (group != null) motion.Join(group.FadeTo(1, seconds).Ease(Ease.Linear));
        return motion.Ease(Ease.InOutQuad);
    }

    void Play(Motion motion, Action finish) => running = motion.RealTime().OnCompleted(finish);
}
