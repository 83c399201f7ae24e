using System.Numerics;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>What a graphic draws with: the canvas, set up for its object, and a few facts about it.</summary>
public sealed class Painter
{
    /// <summary>Skia's canvas, moved, turned and scaled to the object's own rectangle.</summary>
    public SKCanvas Canvas { get; internal set; } = null!;

    /// <summary>A paint to set up and use at once; it is reset for each graphic.</summary>
    public SKPaint Paint { get; } = new() { IsAntialias = true };

    /// <summary>The size of the object's rectangle.</summary>
    public Vector2 Size { get; internal set; }

    /// <summary>From the object's rectangle to device pixels.</summary>
    public Matrix3x2 Matrix { get; internal set; }

    /// <summary>The graphic's colour with its state's tint; <see cref="Alpha"/> is not in it.</summary>
    public Color Color { get; internal set; }

    /// <summary>What the groups above leave of the alpha.</summary>
    public float Alpha { get; internal set; }

    /// <summary>Device pixels for one unit of the rectangle, across and down.</summary>
    public Vector2 PixelsPerUnit => new(
        MathF.Sqrt(Matrix.M11 * Matrix.M11 + Matrix.M12 * Matrix.M12),
        MathF.Sqrt(Matrix.M21 * Matrix.M21 + Matrix.M22 * Matrix.M22));
}
