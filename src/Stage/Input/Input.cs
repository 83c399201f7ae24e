using System.Numerics;

namespace Corvane.Stages;

/// <summary>The state of mouse, touch and keyboard. The host feeds it; controls get events at once, and other code polls it.</summary>
public sealed partial class Input
{
    readonly Stage stage;
    readonly Pointer[] mouse;
    readonly List<Pointer> fingers = [];
    readonly Dictionary<long, Pointer> touching = [];
    readonly HashSet<Key> held = [];
    readonly HashSet<Key> pressed = [];
    List<IHoverable> reached = [];
    Control? focus;
    bool mouseIsHere, usesKeys;

    /// <summary>The left button or the finger that went down last while nothing was held. Code that reads the pointer once a frame sees only this one.</summary>
    Pointer first;

    internal Input(Stage stage)
    {
        this.stage = stage;
        mouse = [new(stage, -1, MouseButton.Left), new(stage, -2, MouseButton.Right), new(stage, -3, MouseButton.Middle)];
        first = mouse[0];
    }

    /// <summary>Pixels that a press may wander before it becomes a drag.</summary>
    public float DragThreshold => 10 * stage.Screen.Density;

    /// <summary>Whether multi-touch is enabled.</summary>
    public bool ManyFingers { get; set; } = true;

    /// <summary>Where the left button or the first finger last went down.</summary>
    public Vector2 PressPosition => first.PressPosition;

    /// <summary>Where the left button or the first finger is held, and then where it went up. By the end of that frame a quick hand has moved on.</summary>
    public Vector2 HeldPosition => first.IsDown ? first.Position : first.ReleasePosition;

    /// <summary>The cursor to show.</summary>
    public Cursor Cursor { get; private set; }

    /// <summary>The control that has the keyboard focus, or null. While something covers it, keys pass it by.</summary>
    public Control? Focus
    {
        get => focus.Alive();
        set
        {
            if (focus == value) return;
            var before = focus;
            focus = value;
            Tell(before);
            Tell(value);

            void Tell(Control? control)
            {
                if (control.Alive() == null) return;
                control!.ShowState();
                stage.Guard(() => control.FocusMoved(control == focus), control);
            }
        }
    }

    /// <summary>The control whose focus is to be seen: the last input was a key, and the next one would reach it.</summary>
    internal Control? Marked { get; private set; }

    /// <summary>Whether the button is held, or the first finger for the left one.</summary>
    public bool IsDown(MouseButton button) => PointerOf(button).IsDown;

    /// <summary>Whether the button went down in this frame, or the first finger for the left one.</summary>
    public bool WentDown(MouseButton button) => PointerOf(button).PressFrame == stage.Time.Frame;

    public bool IsDown(Key key) => held.Contains(key);

    /// <summary>What was held together with the key that went down last.</summary>
    public Modifiers Modifiers { get; private set; }

    /// <summary>Whether the key went down in this frame.</summary>
    public bool WentDown(Key key) => pressed.Contains(key);

    /// <summary>Whether something of a canvas that takes clicks is at a place of the screen.</summary>
    public bool IsOverInterface(Vector2 place) => stage.Screen.Hit(place, onCanvas: true) != null;

    /// <summary>Whether anything is pressed.</summary>
    internal bool IsBusy => touching.Count > 0 || Array.Exists(mouse, static m => m.IsDown);

    /// <summary>How many presses have ended. The host keeps what follows a release for the next frame, so that code that reads the pointer once a frame misses no click.</summary>
    internal int Releases { get; private set; }

    /// <summary>Clears the per-frame state; runs before the host's events.</summary>
    internal void BeginFrame() => pressed.Clear();

    /// <summary>Updates what is under the mouse and whether the focus is covered, since objects move too; runs after the host's events.</summary>
    internal void EndReports()
    {
        if (mouseIsHere) Hover(mouse[0]);
        var marked = usesKeys && Focus is { } control && CanReach(control) ? control : null;
        if (marked == Marked) return;
        Marked = marked;
        stage.Changes.Picture();
    }

    internal void MouseMoved(Vector2 position)
    {
        mouseIsHere = true;
        usesKeys = false;
        foreach (var button in mouse) Move(button, position);
    }

    internal void MousePressed(MouseButton button, Vector2 position)
    {
        MouseMoved(position);
        Press(mouse[(int)button]);
    }

    internal void MouseReleased(MouseButton button, Vector2 position)
    {
        MouseMoved(position);
        Release(mouse[(int)button], clicks: true);
    }

    /// <summary>The mouse has left the window.</summary>
    internal void MouseLeft()
    {
        mouseIsHere = false;
        Leave(mouse[0]);
        Cursor = Cursor.Arrow;
    }

    /// <summary>A finger came down; the system's number for it may be any.</summary>
    internal void FingerPressed(long finger, Vector2 position)
    {
        usesKeys = false;
        if (!ManyFingers && touching.Count > 0) return;
        var pointer = fingers.Find(f => !touching.ContainsValue(f));
        if (pointer == null) fingers.Add(pointer = new(stage, fingers.Count, MouseButton.Left));
        touching[finger] = pointer;
        pointer.Position = position;
        Press(pointer);
        Hover(pointer);
    }

    internal void FingerMoved(long finger, Vector2 position)
    {
        if (!touching.TryGetValue(finger, out var pointer)) return;
        Move(pointer, position);
        Hover(pointer);
    }

    /// <summary>A finger was lifted, or the system cancelled the touch.</summary>
    internal void FingerReleased(long finger, Vector2 position, bool taken = false)
    {
        FingerMoved(finger, position);
        if (!touching.Remove(finger, out var pointer)) return;
        Release(pointer, clicks: !taken);
        Leave(pointer);
    }

    /// <summary>Cancels every press without a click, when the window loses focus.</summary>
    internal void Abandon()
    {
        held.Clear();
        foreach (var button in mouse) Release(button, clicks: false);
        foreach (var (finger, pointer) in touching.ToArray()) FingerReleased(finger, pointer.Position, taken: true);
    }

    Pointer PointerOf(MouseButton button) => button == MouseButton.Left ? first : mouse[(int)button];
}
