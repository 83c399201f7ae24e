using System.Numerics;

namespace Corvane.Stages;

/// <summary>Gives keys to the control that has the focus, and moves the focus with them.</summary>
public sealed partial class Input
{
    internal void KeyPressed(Key key, Modifiers modifiers = Modifiers.None, bool repeated = false)
    {
        // Whoever holds Enter or Space on "Undo" wants one move back, not the whole deal.
        if (repeated && key is Key.Enter or Key.Space) return;
        usesKeys = true;
        held.Add(key);
        Modifiers = modifiers;
        var heard = false;
        if (Focus is { } listener && CanReach(listener)) stage.Guard(() => heard = listener.KeyPressed(key, modifiers), listener);
        // A key that a control consumed doesn't reach the game.
        if (heard || MoveFocus(key, modifiers) || Scroll(key) || repeated) return;
        pressed.Add(key);
    }

    internal void KeyReleased(Key key) => held.Remove(key);

    /// <summary>Delivers typed text, as the input method composed it.</summary>
    internal void Typed(string text)
    {
        if (Focus is { } listener && CanReach(listener)) stage.Guard(() => listener.Typed(text), listener);
    }

    /// <summary>Whether a player could click the control: nothing covers it, and it would react.</summary>
    bool CanReach(Control control) => control.IsUsable && HitIn(control.Object)?.GetAbove<IClickable>() == control;

    /// <summary>Whether nothing covers the scroll view.</summary>
    bool CanReach(ScrollView scroll) => scroll.View.Holds(HitIn(scroll.View));

    /// <summary>Whether a player could click the control, perhaps after scrolling to it.</summary>
    bool CanFind(Control control) =>
        ScrollViewsOf(control).LastOrDefault(scroll => scroll.Hides(control.Object)) is { } hiding
            ? control.IsUsable && CanReach(hiding)
            : CanReach(control);

    /// <summary>The foremost object that takes clicks in the middle of another one.</summary>
    SceneObject? HitIn(SceneObject place) => stage.Screen.Hit(stage.Screen.FromLocal(place.Bounds.Center, place));

    /// <summary>Goes on to the next control with Tab, and from there to the nearest in a direction with the arrows.</summary>
    bool MoveFocus(Key key, Modifiers modifiers)
    {
        var way = key switch
        {
            Key.Left => -Vector2.UnitX,
            Key.Right => Vector2.UnitX,
            Key.Up => Vector2.UnitY,
            Key.Down => -Vector2.UnitY,
            _ => Vector2.Zero,
        };
        if (key != Key.Tab && (way == Vector2.Zero || Focus == null)) return false;
        var all = stage.Scenes.FindAll<Control>().FindAll(CanFind);
        var at = Focus == null ? -1 : all.IndexOf(Focus);
        var next = key == Key.Tab ? Following() : at < 0 ? null : NearestTo(all[at].Object.BoundsIn().Center);
        if (next == null) return false;
        foreach (var scroll in ScrollViewsOf(next)) scroll.Reveal(next.Object);
        Focus = next;
        return true;

        Control? Following()
        {
            if (all.Count == 0) return null;
            var back = modifiers.HasFlag(Modifiers.Shift);
            return all[at < 0 ? back ? all.Count - 1 : 0 : (at + (back ? all.Count - 1 : 1)) % all.Count];
        }

        Control? NearestTo(Vector2 from)
        {
            return all.Where(c => Along(c) > 0.001f).MinBy(c => Along(c) + 3 * Across(c));

            float Along(Control control) => Vector2.Dot(control.Object.BoundsIn().Center - from, way);
            float Across(Control control) => Math.Abs(Vector2.Dot(control.Object.BoundsIn().Center - from, new(way.Y, way.X)));
        }
    }

    /// <summary>Scrolls what is in view, if it can be.</summary>
    bool Scroll(Key key) => stage.Scenes.FindAll<ScrollView>().Exists(scroll => CanReach(scroll) && scroll.Scroll(key));

    /// <summary>The scroll views that a control is in, the innermost first.</summary>
    static IEnumerable<ScrollView> ScrollViewsOf(Control control)
    {
        for (var at = control.Object; at != null; at = at.Parent)
            if (at.Get<ScrollView>() is { } scroll)
                yield return scroll;
    }
}
