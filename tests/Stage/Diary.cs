/*
 * Turns pointer events into lines of text in a list that the caller supplies, so that a test can
 * compare a whole sequence at once; each line starts with the object's name, which lets several
 * diaries share one list.
 */
using Corvane.Stages;

namespace Corvane.Tests;

/// <summary>Notes what the pointers do to its object.</summary>
sealed class Diary(List<string> lines) : Component, IPressable, IClickable, IDraggable, IWheelable
{
    public void Pressed(Pointer pointer) => Write("pressed", pointer);
    public void Released(Pointer pointer) => Write("released", pointer);
    public void Clicked(Pointer pointer) => Write("clicked", pointer);
    public void DragStarted(Pointer pointer) => Write("drag from " + pointer.PressPosition.X, pointer);
    public void DragEnded(Pointer pointer) => Write("drag ended", pointer);

    public bool Wheeled(Pointer pointer)
    {
        Write(FormattableString.Invariant($"wheel {pointer.Wheel.Y}"), pointer);
        return true;
    }

    /// <summary>
    /// Invariant formatting writes 12.5 with a point in any culture.
    /// </summary>
    void Write(string what, Pointer pointer) => lines.Add(FormattableString.Invariant($"{Object.Name}: {what} by {pointer.Id} at {pointer.Position.X}"));
}
