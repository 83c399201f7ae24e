using System.Numerics;

namespace Corvane.Stages;

/// <summary>A finger, or one mouse button, as controls receive it. Positions are in screen pixels, up is positive.</summary>
public sealed class Pointer
{
    readonly Stage stage;

    internal Pointer(Stage stage, int id, MouseButton button)
    {
        this.stage = stage;
        Id = id;
        Button = button;
    }

    /// <summary>The number of the finger from 0; -1, -2 and -3 are the mouse with its left, right and middle button.</summary>
    public int Id { get; }

    public MouseButton Button { get; }

    public Vector2 Position { get; internal set; }

    /// <summary>Where it was when it went down.</summary>
    public Vector2 PressPosition { get; internal set; }

    /// <summary>How far it has moved since the last event.</summary>
    public Vector2 Step { get; internal set; }

    /// <summary>Notches that the wheel has turned; away from the player is up.</summary>
    public Vector2 Wheel { get; internal set; }

    public bool IsDown { get; internal set; }

    /// <summary>True once a press has passed the drag threshold and a component follows it.</summary>
    public bool IsDragging { get; internal set; }

    /// <summary>The foremost object under it that takes clicks.</summary>
    public SceneObject? Over { get; internal set; }

    /// <summary>Its place in the own space of an object.</summary>
    public Vector2 In(SceneObject space) => stage.Screen.ToLocal(Position, space);

    /// <summary>How far it is from where it went down, in the own space of an object.</summary>
    public Vector2 WayIn(SceneObject space) => In(space) - stage.Screen.ToLocal(PressPosition, space);

    /// <summary>How far the wheel scrolls the own space of an object, if a notch is so many units there. Fingers on a touchpad scroll as far as they move.</summary>
    public Vector2 WheelIn(SceneObject space, float notch)
    {
        const float pointsPerNotch = 10;
        return IsOnTouchpad ? stage.Screen.ToLocal(Position + Wheel * pointsPerNotch * stage.Screen.Density, space) - In(space) : Wheel * notch;
    }

    /// <summary>Where the wheel turns the pages of an object: 1 is on, -1 is back. A gesture on a touchpad turns only one; what is left of it gives 0.</summary>
    public int PagesIn(SceneObject space) =>
        Math.Abs(Swipe.X) > Math.Abs(Swipe.Y) ? Math.Sign(Swipe.X * space.WorldScale.X) : -Math.Sign(Swipe.Y);

    /// <summary>Whether fingers on a touchpad turn the wheel.</summary>
    internal bool IsOnTouchpad { get; set; }

    /// <summary>Notches that count for turning pages.</summary>
    internal Vector2 Swipe { get; set; }

    /// <summary>Where it was when it went up.</summary>
    internal Vector2 ReleasePosition { get; set; }

    /// <summary>The number of the frame in which it went down.</summary>
    internal long PressFrame { get; set; } = -1;

    /// <summary>What was under it when it went down.</summary>
    internal SceneObject? PressedOn { get; set; }

    internal SceneObject? Pressed { get; set; }
    internal SceneObject? Clicked { get; set; }
    internal SceneObject? Dragged { get; set; }

    /// <summary>The components that it hovers over.</summary>
    internal List<IHoverable> Hovered { get; set; } = [];
}
