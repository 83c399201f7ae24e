using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Reports when a drag of the left button or a finger begins and ends on its object, and when the wheel turns over it.</summary>
public sealed class DragListener : Component, IDraggable, IWheelable
{
    public event Action? DragStarted;

    /// <summary>Called with 1 after a drag to the left, with -1 for the other way, and with 0 when it ended where it began.</summary>
    public event Action<int>? DragEnded;

    /// <summary>Called with 1 when the wheel turns down or right, and with -1 for the other way.</summary>
    public event Action<int>? Wheeled;

    void IDraggable.DragStarted(Pointer pointer)
    {
        if (pointer.Button == MouseButton.Left) DragStarted?.Invoke();
    }

    void IDraggable.DragEnded(Pointer pointer)
    {
        if (pointer.Button == MouseButton.Left) DragEnded?.Invoke(-Math.Sign(pointer.WayIn(Object).X));
    }

    bool IWheelable.Wheeled(Pointer pointer)
    {
        var pages = pointer.PagesIn(Object);
        if (pages != 0) Wheeled?.Invoke(pages);
        return true;
    }
}
