using System.Numerics;

namespace Corvane.Stages;

/// <summary>A component that draws something in its object's rectangle.</summary>
public abstract class Graphic : Component
{
    Color color = Color.White, stateColor = Color.White;
    Sorting? sorting;
    Gradient? gradient;
    Motion? tinting;

    /// <summary>The colour that what is drawn is multiplied with.</summary>
    public Color Color
    {
        get => color;
        set => Set(ref color, value);
    }

    /// <summary>Colours that run over it and are multiplied with what it shows.</summary>
    public Gradient? Gradient
    {
        get => gradient;
        set => Set(ref gradient, value);
    }

    /// <summary>Its own place in the drawing order; without one it has its canvas's.</summary>
    public Sorting? Sorting
    {
        get => sorting;
        set
        {
            if (sorting == value) return;
            sorting = value;
            if (IsActive) Stage.Changes.Order();
        }
    }

    /// <summary>Whether hit tests find it, even when its alpha is 0.</summary>
    public bool TakesClicks { get; set; } = true;

    /// <summary>A second tint, which controls fade to show their state.</summary>
    internal Color StateColor
    {
        get => stateColor;
        private set => Set(ref stateColor, value);
    }

    /// <summary>Where it was when it was last drawn in the window.</summary>
    internal Matrix3x2 Drawn;

    /// <summary>Where it last rested in the window.</summary>
    internal Vector2 Rested;

    /// <summary>What its gradient was last drawn with.</summary>
    internal Shading Shading;

    /// <summary>Fades the second tint, by which a control shows its state; it leaves <see cref="Color"/> alone.</summary>
    public virtual void Tint(Color tint, double seconds)
    {
        tinting?.Kill();
        tinting = null;
        var from = stateColor;
        if (from == tint) return;
        if (seconds > 0) tinting = Moves.Count(0, 1, seconds, share => StateColor = Color.Lerp(from, tint, share)).RealTime();
        else StateColor = tint;
    }

    /// <summary>Whether it covers its whole rectangle opaquely, given an opaque colour.</summary>
    protected internal virtual bool IsOpaque => false;

    /// <summary>Draws into a rectangle of the object's size; 0, 0 is its upper left corner and down is positive.</summary>
    protected internal abstract void Draw(Painter painter);

    /// <summary>Whether a point of the object's own space (around the pivot) is on it.</summary>
    protected internal virtual bool Covers(Vector2 point) => Object.Bounds.Contains(point);

    /// <summary>Requests a redraw, unless its object is inactive.</summary>
    protected void Redraw()
    {
        if (Object is { IsActive: true }) Stage.Changes.Picture();
    }

    /// <summary>Sets a field and requests a redraw if its value changed.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Redraw();
    }
}
