using System.Numerics;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>Cuts everything below its object to the object's rectangle, which may have round corners, or to the shape of a graphic.</summary>
public sealed class Mask : Component
{
    readonly SKRoundRect rounded = new();
    float corner;
    Graphic? shape;

    /// <summary>The radius of the corners; 0 is much faster.</summary>
    public float Corner
    {
        get => corner;
        set
        {
            corner = value;
            if (Object != null) Stage.Changes.Picture();
        }
    }

    /// <summary>A graphic on the same object that is not seen itself: the others show only where it would be. This takes far longer than a rectangle.</summary>
    public Graphic? Shape
    {
        get => shape.Alive();
        set
        {
            shape = value;
            if (Object != null) Stage.Changes.Order();
        }
    }

    /// <summary>Whether this mask, or one further up, cuts to a shape.</summary>
    internal bool HasShapes => Shape != null || Parent is { HasShapes: true };

    /// <summary>The next enabled mask further up, as the drawing order was last made.</summary>
    internal Mask? Parent { get; set; }

    /// <summary>Narrows the canvas, which is set up for the object's rectangle, to it.</summary>
    internal void Clip(SKCanvas canvas)
    {
        var rect = new SKRect(0, 0, Object.Size.X, Object.Size.Y);
        if (corner <= 0)
        {
            canvas.ClipRect(rect);
            return;
        }
        rounded.SetRect(rect, corner, corner);
        canvas.ClipRoundRect(rounded, antialias: true);
    }

    internal bool Shows(Vector2 worldPoint) =>
        Object.TryToLocal(worldPoint, out var own) && Object.Bounds.Contains(own) && (Parent?.Shows(worldPoint) ?? true);
}
