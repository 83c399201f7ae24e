using System.Numerics;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>What a graphic draws with: the canvas, set up for its object, and a few facts about it.</summary>
public sealed class Painter
{
    /// <summary>Skia's canvas, moved, turned and scaled to the object's own rectangle.</summary>
    public SKCanvas Canvas { get; internal set; } = null!;

    /// <summary>A paint to set up and use at once; it is as good as new for each graphic.</summary>
    public SKPaint Paint { get; } = new() { IsAntialias = true };

    /// <summary>The size of the object's rectangle.</summary>
    public Vector2 Size { get; internal set; }

    /// <summary>From the object's rectangle to device pixels.</summary>
    public Matrix3x2 Matrix { get; internal set; }

    /// <summary>The graphic's colour with its state's tint; <see cref="Alpha"/> is not in it.</summary>
    public Color Color { get; internal set; }

    /// <summary>What the groups above leave of the alpha.</summary>
    public float Alpha { get; internal set; }

    /// <summary>Whether the object has moved since it was last drawn. What rests lies on whole pixels, and is painted anew when its size has changed.</summary>
    public bool IsMoving { get; internal set; }

    /// <summary>Device pixels for one unit of the rectangle, across and down.</summary>
    public Vector2 PixelsPerUnit => new(
        MathF.Sqrt(Matrix.M11 * Matrix.M11 + Matrix.M12 * Matrix.M12),
        MathF.Sqrt(Matrix.M21 * Matrix.M21 + Matrix.M22 * Matrix.M22));

    /// <summary>Device pixels for one unit of an object that nothing scales.</summary>
    internal float RestingPixelsPerUnit { get; set; }

    /// <summary>Whether this drawing is kept, and so waits for pictures that aren't ready.</summary>
    internal bool Waits { get; set; }

    internal Stage Stage { get; set; } = null!;

    internal Graphic Graphic { get; set; } = null!;

    /// <summary>
    /// Sets the canvas up for pixels of a rectangle that was painted at <paramref name="painted"/> pixels.
    /// Where it rests upright in its true size, each pixel meets one of the screen, and the answer is true.
    /// </summary>
    internal bool EnterPixels(SKRect rect, SKSizeI painted)
    {
        var scale = new Vector2(rect.Width / painted.Width, rect.Height / painted.Height);
        var matrix = new Matrix3x2(scale.X, 0, 0, scale.Y, rect.Left, rect.Top) * Matrix;
        var upright = MathF.Abs(matrix.M12) * painted.Width < 0.1f && MathF.Abs(matrix.M21) * painted.Height < 0.1f;
        var trueSize = MathF.Abs(MathF.Abs(matrix.M11) - 1) * painted.Width < 0.51f && MathF.Abs(MathF.Abs(matrix.M22) - 1) * painted.Height < 0.51f;
        if (upright && trueSize)
        {
            matrix = new(MathF.Sign(matrix.M11), 0, 0, MathF.Sign(matrix.M22), matrix.M31, matrix.M32);
            if (!IsMoving) matrix.Translation = new(MathF.Round(matrix.M31), MathF.Round(matrix.M32));
        }
        Canvas.SetMatrix(ToSkia(matrix));
        return upright && trueSize && !IsMoving;
    }

    /// <summary>Draws an image in a rectangle so that its edges keep their size and its middle is stretched.</summary>
    internal void DrawStretched(Raster raster, SKRect rect, Edges edges, float naturalWidth)
    {
        var scale = raster.Size.Width / naturalWidth;
        var size = new SKSizeI(Whole(rect.Width), Whole(rect.Height));
        var middle = new SKRectI(Whole(edges.Left), Whole(edges.Top), raster.Size.Width - Whole(edges.Right), raster.Size.Height - Whole(edges.Bottom));
        EnterPixels(rect, size);
        Canvas.DrawImageNinePatch(raster.Image, middle, SKRect.Create(size.Width, size.Height), SKFilterMode.Linear, Paint);

        int Whole(float units) => (int)MathF.Round(units * scale);
    }

    /// <summary>Sets the paint up with the graphic's colour, or with its gradient over an area.</summary>
    public void Ink(SKRect area) => Ink(area, ref Graphic.Shading);

    /// <summary>The same for one of several areas, each of which keeps its own shader.</summary>
    internal void Ink(SKRect area, ref Shading shading)
    {
        if (Graphic.Gradient is { } gradient)
        {
            Paint.Shader = shading.For(gradient, area, Color with { A = 1 });
            Paint.Color = SKColors.White.WithAlpha(Color.ToSkia(Alpha).Alpha);
            Paint.IsDither = true;
        }
        else
        {
            Paint.Color = Color.ToSkia(Alpha);
        }
    }

    /// <summary>Sets the paint up to multiply a picture with a colour, and with what is left of the alpha.</summary>
    internal void Tint(ref Tint tint, Color color)
    {
        var skia = color.ToSkia(Alpha);
        Paint.Color = SKColors.White.WithAlpha(skia.Alpha);
        Paint.ColorFilter = tint.For(skia.WithAlpha(255));
    }

    internal static SKMatrix ToSkia(Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}

/// <summary>The filter that multiplies a graphic with its colour, kept until the colour changes; white needs none.</summary>
struct Tint
{
    SKColor color;
    SKColorFilter? filter;

    public SKColorFilter? For(SKColor wanted)
    {
        if (wanted == SKColors.White) return null;
        if (filter != null && color == wanted) return filter;
        filter?.Dispose();
        color = wanted;
        return filter = SKColorFilter.CreateBlendMode(wanted, SKBlendMode.Modulate);
    }
}

/// <summary>The shader of a gradient, kept until the gradient, its area or its tint changes.</summary>
struct Shading
{
    (Gradient, SKRect, Color) of;
    SKShader? shader;

    public SKShader For(Gradient gradient, SKRect area, Color tint)
    {
        if (shader != null && ReferenceEquals(of.Item1, gradient) && of.Item2 == area && of.Item3 == tint) return shader;
        shader?.Dispose();
        of = (gradient, area, tint);
        return shader = gradient.ToShader(area, tint);
    }
}
