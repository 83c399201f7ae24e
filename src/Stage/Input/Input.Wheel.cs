using System.Numerics;

namespace Corvane.Stages;

/// <summary>Tells fingers on a touchpad from the wheel of a mouse, which the window system reports alike.</summary>
public sealed partial class Input
{
    double wheeledAt = double.NegativeInfinity;
    Vector2 swiped;
    bool isGesture, isTouchpad;

    /// <summary>The wheel has turned by notches: up and right are positive. The seconds are those of a clock, and only tell how long it has rested.</summary>
    internal void Wheeled(Vector2 position, Vector2 notches, double seconds)
    {
        const double pause = 0.2;
        MouseMoved(position);
        if (seconds - wheeledAt > pause) (swiped, isGesture, isTouchpad) = (Vector2.Zero, false, false);
        wheeledAt = seconds;
        // A plain wheel turns by whole notches, and a fine one by parts of 120. Some systems report a touchpad as a fine wheel, at the right speed.
        isGesture |= !IsWhole(notches);
        isTouchpad |= !IsWhole(notches * 120);

        var hasTurned = swiped.Length() >= 1;
        if (!hasTurned) swiped += notches;
        var pointer = mouse[0];
        pointer.Wheel = notches;
        pointer.IsOnTouchpad = isTouchpad;
        pointer.Swipe = !isGesture ? notches : !hasTurned && swiped.Length() >= 1 ? swiped : Vector2.Zero;
        var used = false;
        for (var at = Find<IWheelable>(stage.Screen.Hit(position)); at != null && !used; at = Find<IWheelable>(at.Parent))
            Tell<IWheelable>(at, pointer, (c, p) => used |= c.Wheeled(p));
        pointer.Wheel = Vector2.Zero;

        static bool IsWhole(Vector2 v) => Vector2.Distance(v, Vector2.Round(v)) < 0.001f;
    }
}
