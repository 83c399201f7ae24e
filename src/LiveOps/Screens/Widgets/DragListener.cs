using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Reports when a drag begins and ends on its object, and when the wheel turns over it.</summary>
public sealed class DragListener : Component, IDraggable, IWheelable
{
    float notches;

    public event Action? DragStarted;

    public event Action? DragEnded;

    /// <summary>Called with 1 when the wheel turns down or right, and with -1 for the other way.</summary>
    public event Action<int>? Wheeled;

    void IDraggable.DragStarted(Pointer pointer) => DragStarted?.Invoke();

    void IDraggable.DragEnded(Pointer pointer) => DragEnded?.Invoke();

    bool IWheelable.Wheeled(Pointer pointer)
    {
        // The small steps of a touchpad add up to one notch.
        notches += pointer.Wheel.X != 0 ? pointer.Wheel.X : -pointer.Wheel.Y;
        if (Math.Abs(notches) < 1) return true;
        Wheeled?.Invoke(Math.Sign(notches));
        notches = 0;
        return true;
    }
}
