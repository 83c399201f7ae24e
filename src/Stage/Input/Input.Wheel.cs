using System.Numerics;

namespace Corvane.Stages;

/// <summary>Scrolling by the wheel of a mouse, or by fingers on a touchpad.</summary>
public sealed partial class Input
{
    double wheeledAt = double.NegativeInfinity;
    Vector2 swiped;
    bool isGesture, isTouchpad;

    /// <summary>The wheel has turned by notches: up and right are positive. The seconds are those of a clock, and only tell how long it has rested.</summary>
    internal void Wheeled(Vector2 position, Vector2 notches, double seconds, bool onTouchpad)
    {
        const double pause = 0.2;
        MouseMoved(position);
        if (seconds - wheeledAt > pause) (swiped, isGesture, isTouchpad) = (Vector2.Zero, false, false);
        wheeledAt = seconds;
        // On macOS only fractions give fingers away, and their gesture may go on in whole notches.
        isTouchpad |= onTouchpad;
        // What a fine wheel turns at a stretch is a gesture too.
        isGesture |= isTouchpad || notches != Vector2.Round(notches);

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
    }
}
