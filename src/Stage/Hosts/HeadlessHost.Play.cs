using System.Numerics;

namespace Corvane.Stages;

/// <summary>Simulated mouse, touch and keyboard input. Positions are in pixels, up is positive. Input is delivered in the next frame, and what follows a release in the one after.</summary>
public sealed partial class HeadlessHost
{
    /// <summary>The finger number that stands for the mouse.</summary>
    public const int Mouse = -1;

    Input Input => Stage.Input;

    /// <summary>The foremost active object whose path ends with these names; fails when there is none.</summary>
    public SceneObject Find(string path)
    {
        SceneObject? found = null;
        foreach (var scene in Stage.Scenes.All()) Look(scene.Root);
        return found ?? throw new InvalidOperationException($"There is no active \"{path}\" in\n{Describe()}");

        void Look(SceneObject at)
        {
            if (!at.IsActive) return;
            if (at.Path == path || at.Path.EndsWith("/" + path, StringComparison.Ordinal)) found = at;
            foreach (var child in at.Children) Look(child);
        }
    }

    /// <summary>The pixel in the middle of an object.</summary>
    public Vector2 PlaceOf(SceneObject seen)
    {
        var place = Do(() => Stage.Screen.FromLocal(seen.Bounds.Center, seen));
        return new(MathF.Round(place.X), MathF.Round(place.Y));
    }

    /// <summary>Clicks an object as a player would; fails, and says what is in the way, when a player could not.</summary>
    public void Tap(string path, int finger = Mouse) => Tap(Find(path), finger);

    /// <summary>Clicks an object as a player would; fails, and says what is in the way, when a player could not.</summary>
    public void Tap(SceneObject target, int finger = Mouse)
    {
        var place = PlaceOf(target);
        Do(() => CheckReach(target, place));
        Tap(place, finger);
    }

    /// <summary>Clicks a place: one frame down, one frame up.</summary>
    public void Tap(Vector2 place, int finger = Mouse)
    {
        Press(place, finger);
        Advance();
        Release(place, finger);
        Advance();
    }

    /// <summary>Presses, moves evenly over the frames of so many seconds, and lets go.</summary>
    public void Drag(Vector2 from, Vector2 to, double seconds = 0.25, int finger = Mouse)
    {
        Press(from, finger);
        Advance();
        var steps = Math.Max(1, (int)Math.Round(seconds / FrameSeconds));
        for (var step = 1; step <= steps; step++)
        {
            Move(Vector2.Lerp(from, to, (float)step / steps), finger);
            Advance();
        }
        Release(to, finger);
        Advance();
    }

    public void Press(Vector2 place, int finger = Mouse, MouseButton button = MouseButton.Left) => events.Add(() =>
    {
        if (finger < 0) Input.MousePressed(button, place);
        else Input.FingerPressed(finger, place);
    });

    public void Move(Vector2 place, int finger = Mouse) => events.Add(() =>
    {
        if (finger < 0) Input.MouseMoved(place);
        else Input.FingerMoved(finger, place);
    });

    public void Release(Vector2 place, int finger = Mouse, MouseButton button = MouseButton.Left) => events.Add(() =>
    {
        if (finger < 0) Input.MouseReleased(button, place);
        else Input.FingerReleased(finger, place);
    });

    /// <summary>Turns the wheel by notches; up is positive. On a touchpad, fingers turn it by a tenth for each point.</summary>
    public void Wheel(Vector2 place, float notches, bool onTouchpad = false)
    {
        events.Add(() => Input.Wheeled(place, new(0, notches), Stage.Time.Real, onTouchpad));
        Advance();
    }

    /// <summary>Presses a key for one frame.</summary>
    public void Type(Key key, Modifiers modifiers = Modifiers.None)
    {
        Hold(key, modifiers);
        Advance();
        LetGo(key);
    }

    /// <summary>Presses a key without letting go; <paramref name="again"/> is what the system does while it is held.</summary>
    public void Hold(Key key, Modifiers modifiers = Modifiers.None, bool again = false) => events.Add(() => Input.KeyPressed(key, modifiers, again));

    public void LetGo(Key key) => events.Add(() => Input.KeyReleased(key));

    /// <summary>Types a text.</summary>
    public void Type(string text)
    {
        events.Add(() => Input.Typed(text));
        Advance();
    }

    void CheckReach(SceneObject target, Vector2 place)
    {
        Stage.Screen.Settle();
        if (!new Box(Vector2.Zero, PixelSize).Contains(place)) throw new InvalidOperationException($"{target} is outside the window, at {place}.");
        var hit = Stage.Screen.Hit(place, onCanvas: true);
        if (hit == null)
        {
            if (target.GetAbove<Canvas>() == null) return;
            throw new InvalidOperationException($"{target} takes no clicks.");
        }
        // A click on a caption is one on the button that it belongs to.
        var (answers, asked) = (hit.GetAbove<IClickable>(), target.GetAbove<IClickable>());
        if (answers == null ? !target.Holds(hit) : answers != asked) throw new InvalidOperationException($"{target} is covered by {hit}.");
    }
}
