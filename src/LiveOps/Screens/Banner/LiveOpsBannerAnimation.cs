using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>Lets the event banner pop in and fade out, where the game has no animation of its own for it.</summary>
public static class LiveOpsBannerAnimation
{
    public static DefaultBannerAnimation Create(SceneObject banner, Group? group = null, double showSeconds = 0.3, double hideSeconds = 0.3) =>
        new(banner, group, showSeconds, hideSeconds) { Entrance = PopIn };

    static Sequence PopIn(SceneObject banner, Group? group, double seconds)
    {
        banner.Scale = new(0.5f);
        group?.Alpha = 0.15f;
        var motion = new Sequence()
            .Append(banner.ScaleTo(1.05f, 0.7 * seconds).Ease(Ease.Linear))
            .Append(banner.ScaleTo(1, 0.3 * seconds).Ease(Ease.Linear));
        return group == null ? motion : motion.Insert(0, group.FadeTo(1, seconds).Ease(Ease.Linear));
    }
}
