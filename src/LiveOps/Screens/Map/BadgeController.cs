/*
 * Shows a level's medal and plays its departure. Setup picks the picture and the starting
 * visibility, and SetState later switches the medal at once or lets it rise and then shrink to
 * nothing.
 */
using System.Numerics;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>The medal beside a level, which flies up and vanishes when it is won.</summary>
public sealed class BadgeController : Component
{
    const float StartY = -24, FinishY = 46;
    const double UpSeconds = 0.3, ScaleSeconds = 0.3;

    Motion? sequence;

    public required Image Image { get; init; }

    public static BadgeController Build(SceneObject badge)
    {
        badge.Size = new(72);
        badge.Position = new(-80, StartY);
        return badge.Add(new BadgeController { Image = badge.AddPicture("Picture") });
    }

    public void Setup(Picture? sprite, bool isShow)
    {
        Image.Picture = sprite;
        // A level without a medal has no picture, and stays hidden even if isShow is true.
        Object.Active = isShow && sprite != null;
    }

    /// <summary>Shows or hides the medal. <paramref name="onDone"/> is only called when it is animated.</summary>
    public void SetState(bool isShow, bool isAnimated, Action? onDone = null)
    {
        if (isShow || !isAnimated)
        {
            Object.Active = isShow;
            if (isAnimated) onDone?.Invoke();
            return;
        }
        // An earlier flight is finished first, so that two motions never drive the same object.
        sequence?.Complete();
        sequence = new Sequence()
            .Append(Object.MoveYTo(FinishY, UpSeconds).Ease(Ease.InOutQuad))
            .Append(Object.ScaleTo(0, ScaleSeconds).Ease(Ease.InOutQuad))
            .RealTime()
            .OnCompleted(() =>
            {
                // Position and scale go back to their resting values while the medal is hidden, so
                // that it can be shown again at full size.
                Object.Active = false;
                Object.Y = StartY;
                Object.Scale = Vector2.One;
                onDone?.Invoke();
            });
    }
}
