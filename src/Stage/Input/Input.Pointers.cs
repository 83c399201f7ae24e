/*
 * Turns pointer positions and button changes into calls on the components of scene objects. Press
 * walks up from the object hit and stores the targets in the Pointer; Move starts and continues
 * drags with them; Release ends the press, reports a click, then the end of a drag. Hover and
 * Leave keep the pointer's list of hovered components. Handlers run at once inside Tell, which
 * logs their exceptions, so a failing one doesn't keep the rest from being called.
 */
using System.Numerics;

namespace Corvane.Stages;

/// <summary>Routes presses, clicks and drags to components.</summary>
public sealed partial class Input
{
    (SceneObject? Target, Vector2 Position, double Time) lastClick;

    void Press(Pointer pointer)
    {
        // A press that never got its release ends here without a click, so its handlers hear the
        // end before the targets are overwritten.
        if (pointer.IsDown) Release(pointer, clicks: false);
        // A second finger can't take over while the first is held, and the right and middle
        // buttons never become first.
        if (!first.IsDown && pointer.Button == MouseButton.Left) first = pointer;
        pointer.IsDown = true;
        pointer.PressFrame = stage.Time.Frame;
        pointer.PressPosition = pointer.Position;
        var hit = pointer.Over = pointer.PressedOn = stage.Screen.Hit(pointer.Position);
        pointer.Pressed = Find<IPressable>(hit);
        pointer.Clicked = Find<IClickable>(hit);
        // A press 0.1 s after a click, at nearly the same place but on another object, yields no
        // click; on the same object it counts again.
        if (pointer.Clicked != lastClick.Target && IsSecondOfTwo(pointer)) pointer.Clicked = null;
        // Runs before the handlers, so one of them can still set a new focus. A press on nothing
        // clickable clears it too.
        if (Focus != null && pointer.Clicked != Focus.Object) Focus = null;
        pointer.Dragged = Find<IDraggable>(hit);
        Tell<IPressable>(pointer.Pressed, pointer, static (c, p) => c.Pressed(p));
        // All draggables up the tree hear of the touch, since Move decides only later which one
        // follows.
        for (var at = pointer.Dragged; at != null; at = Find<IDraggable>(at.Parent))
            Tell<IDraggable>(at, pointer, static (c, p) => c.Touched(p));
    }

    /// <summary>Whether this is the second click of a double click, which must not hit what the first one opened.</summary>
    bool IsSecondOfTwo(Pointer pointer)
    {
        const double longestPause = 0.3;
        return stage.Time.Real - lastClick.Time < longestPause && Vector2.Distance(pointer.Position, lastClick.Position) < DragThreshold;
    }

    void Move(Pointer pointer, Vector2 position)
    {
        if (pointer.Position == position) return;
        pointer.Step = position - pointer.Position;
        pointer.Position = position;
        // Without a draggable no threshold applies: the press may wander and still click.
        if (!pointer.IsDown || pointer.Dragged == null) return;
        if (!pointer.IsDragging)
        {
            if (Vector2.Distance(position, pointer.PressPosition) <= DragThreshold) return;
            // From here on the press can't click, and its Released call comes before DragStarted.
            pointer.Clicked = null;
            EndPress(pointer);
            pointer.Dragged = Taker(pointer);
            // Must come before IsDragging is set, or the pointer would find itself. With null the
            // drag has no receiver, and later moves stop at the check above.
            if (IsDragged(pointer.Dragged)) pointer.Dragged = null;
            pointer.IsDragging = true;
            Tell<IDraggable>(pointer.Dragged, pointer, static (c, p) => c.DragStarted(p));
        }
        Tell<IDraggable>(pointer.Dragged, pointer, static (c, p) => c.Dragged(p));
    }

    /// <summary>Whether another finger drags it already: it can follow only one.</summary>
    bool IsDragged(SceneObject? target) =>
        fingers.Exists(f => f.IsDragging && f.Dragged == target) || Array.Exists(mouse, m => m.IsDragging && m.Dragged == target);

    /// <summary>The nearest object whose components all take the drag, or the nearest one at all.</summary>
    SceneObject? Taker(Pointer pointer)
    {
        for (var at = pointer.Dragged; at != null; at = Find<IDraggable>(at.Parent))
        {
            var takes = true;
            // Every active component is asked, even after a refusal; one that throws leaves the
            // answer as it was.
            Tell<IDraggable>(at, pointer, (c, p) => takes &= c.Takes(p));
            if (takes) return at;
        }
        return pointer.Dragged;
    }

    void Release(Pointer pointer, bool clicks)
    {
        // A second release, such as one after Abandon, does nothing.
        if (!pointer.IsDown) return;
        Releases++;
        pointer.IsDown = false;
        pointer.ReleasePosition = pointer.Position;
        EndPress(pointer);
        var clicked = pointer.Clicked;
        // The release must lead to the same clickable object, though it may hit a different child
        // of it.
        if (clicks && clicked != null && Find<IClickable>(stage.Screen.Hit(pointer.Position)) == clicked)
        {
            lastClick = (clicked, pointer.Position, stage.Time.Real);
            Tell<IClickable>(clicked, pointer, static (c, p) => c.Clicked(p));
        }
        if (pointer.IsDragging) Tell<IDraggable>(pointer.Dragged, pointer, static (c, p) => c.DragEnded(p));
        pointer.IsDragging = false;
        pointer.Clicked = pointer.Dragged = null;
    }

    void EndPress(Pointer pointer)
    {
        // Cleared before the call, so a press that became a drag isn't told Released again when it
        // ends.
        var held = pointer.Pressed;
        pointer.Pressed = null;
        Tell<IPressable>(held, pointer, static (c, p) => c.Released(p));
    }

    void Hover(Pointer pointer)
    {
        pointer.Over = stage.Screen.Hit(pointer.Position);
        reached.Clear();
        Cursor? cursor = null;
        for (var at = pointer.Over; at != null; at = at.Parent)
        {
            foreach (var component in at.ComponentList)
            {
                if (component is not IHoverable found || !component.IsActive) continue;
                // While something is pressed, no other object is hovered.
                if (pointer.IsDown && !at.Holds(pointer.PressedOn)) continue;
                reached.Add(found);
                // The nearest component that names a cursor wins.
                cursor ??= found.Cursor;
            }
        }
        // Only the mouse has negative numbers; fingers leave the cursor alone.
        if (pointer.Id < 0) Cursor = cursor ?? Cursor.Arrow;
        // The two lists swap roles, which saves a new one per call. The old one is emptied only
        // after both comparisons.
        var before = pointer.Hovered;
        (pointer.Hovered, reached) = (reached, before);
        foreach (var left in before)
            if (!pointer.Hovered.Contains(left))
                Tell(left, pointer, static (c, p) => c.PointerLeft(p));
        for (var i = 0; i < pointer.Hovered.Count; i++)
            if (!before.Contains(pointer.Hovered[i]))
                Tell(pointer.Hovered[i], pointer, static (c, p) => c.PointerCame(p));
        before.Clear();
    }

    void Leave(Pointer pointer)
    {
        pointer.Over = null;
        foreach (var left in pointer.Hovered) Tell(left, pointer, static (c, p) => c.PointerLeft(p));
        pointer.Hovered.Clear();
    }

    /// <summary>Returns the nearest object, going up, that has an active component of type T.</summary>
    static SceneObject? Find<T>(SceneObject? from) where T : class
    {
        // The search starts with the object itself; null in gives null out.
        for (var at = from; at != null; at = at.Parent)
            foreach (var component in at.ComponentList)
                if (component is T && component.IsActive) return at;
        return null;
    }

    void Tell<T>(SceneObject? target, Pointer pointer, Action<T, Pointer> call) where T : class
    {
        // A handler may remove components, or the object itself.
        for (var i = 0; target is { IsGone: false } && i < target.Components.Count; i++)
            if (target.Components[i] is T hearer && target.Components[i].IsActive)
                Tell(hearer, pointer, call);
    }

    void Tell<T>(T hearer, Pointer pointer, Action<T, Pointer> call) where T : class
    {
        // Hovered lists keep components between calls, so one may be gone by now.
        if (hearer is ILiving { IsGone: true }) return;
        try
        {
            call(hearer, pointer);
        }
        catch (Exception error)
        {
            stage.Log.Error(error, hearer);
        }
    }
}
