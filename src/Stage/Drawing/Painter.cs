using System.Numerics;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>The drawing context of a graphic: Skia's canvas, transformed for its object, with colour and scale.</summary>
public sealed class Painter
{
    static readonly SKSamplingOptions Exact = new(SKFilterMode.Nearest);
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    // Kept for tinting: an atlas of one picture needs no new filter for each colour.
    readonly SKRect[] part = new SKRect[1];
    readonly SKColor[] tint = new SKColor[1];
    readonly SKRotationScaleMatrix[] place = new SKRotationScaleMatrix[1];

    /// <summary>Skia's canvas, moved, turned and scaled to the object's own rectangle.</summary>
    public SKCanvas Canvas { get; private set; } = null!;

    /// <summary>A shared paint, which is reset for each graphic.</summary>
    public SKPaint Paint { get; } = new() { IsAntialias = true };

    /// <summary>The size of the object's rectangle.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>From the object's rectangle to device pixels. An upright object whose size rests has its corner on a whole pixel.</summary>
    public Matrix3x2 Matrix { get; private set; }

    /// <summary>The graphic's colour with its state's tint; <see cref="Alpha"/> is not in it.</summary>
    public Color Color { get; internal set; }

    /// <summary>The combined alpha of the groups above.</summary>
    public float Alpha { get; private set; }

    /// <summary>Whether the object is being scaled or turned: what is painted for one size is then only stretched.</summary>
    public bool IsReshaping { get; private set; }

    /// <summary>Device pixels for one unit of the rectangle, across and down.</summary>
    public Vector2 PixelsPerUnit { get; private set; }

    /// <summary>Device pixels for one unit of an object that nothing scales.</summary>
    internal float RestingPixelsPerUnit { get; set; }

    /// <summary>Whether this is a capture, which waits for pictures that aren't painted yet.</summary>
    internal bool Waits { get; set; }

    /// <summary>Whether this drawing makes do with pictures that were painted for a similar size, since a frame waits for it.</summary>
    internal bool Borrows { get; set; }

    /// <summary>Whether the object's rectangle reaches into the window and the masks above it.</summary>
    internal bool IsInView => !Canvas.QuickReject(SKRect.Create(Size.X, Size.Y));

    /// <summary>Whether something in view could not be drawn at all, because its picture isn't painted yet.</summary>
    internal bool Lacks { get; set; }

    /// <summary>Whether this is an extra pass beside the window's, which must not affect the tracking of what moves.</summary>
    internal bool IsAside { get; set; }

    internal Stage Stage { get; set; } = null!;
    internal Graphic Graphic { get; private set; } = null!;

    /// <summary>Sets the paint up with the graphic's colour, or with its gradient over an area.</summary>
    public void Ink(SKRect area) => Ink(area, ref Graphic.Shading);

    /// <summary>The same for one of several areas, each of which keeps its own shader.</summary>
    internal void Ink(SKRect area, ref Shading shading)
    {
        if (Graphic.Gradient is { } gradient)
        {
            Paint.Shader = shading.For(gradient, area, Color with { A = 1 });
            Paint.Color = SKColors.White.WithAlpha(Color.ToSkia(Alpha).Alpha);
            // Dithering hides banding but doubles the time, so it is used only for captures.
            Paint.IsDither = Waits;
        }
        else
        {
            Paint.Color = Color.ToSkia(Alpha);
        }
    }

    /// <summary>Sets everything up for a graphic.</summary>
    internal void Begin(SKCanvas canvas, Graphic graphic, Matrix3x2 matrix, float alpha)
    {
        Canvas = canvas;
        Graphic = graphic;
        Size = graphic.Object.Size;
        Color = graphic.StateColor == Color.White ? graphic.Color : graphic.Color * graphic.StateColor;
        Alpha = alpha;
        Paint.Reset();
        Paint.IsAntialias = true;

        var rested = matrix.Translation;
        IsReshaping = false;
        if (!Waits && !IsAside)
        {
            ref var drawn = ref graphic.Drawn;
            if (drawn == matrix)
            {
                graphic.Rested = rested;
            }
            else
            {
                IsReshaping = drawn.M11 != matrix.M11 || drawn.M12 != matrix.M12 || drawn.M21 != matrix.M21 || drawn.M22 != matrix.M22;
                drawn = matrix;
                rested = graphic.Rested;
                // One more frame shows where it comes to rest.
                Stage.Changes.Picture();
            }
        }
        // Drawing between pixels is blurred and ten times slower. The displacement is rounded, not the position, so that objects that move together stay aligned.
        if (IsUpright(ref matrix) && !IsReshaping) matrix.Translation = Whole(rested) + Whole(matrix.Translation - rested);
        Matrix = matrix;
        PixelsPerUnit = new(new Vector2(matrix.M11, matrix.M12).Length(), new Vector2(matrix.M21, matrix.M22).Length());
        canvas.SetMatrix(ToSkia(matrix));
    }

    /// <summary>Flips the rectangle horizontally, for content that must not be mirrored.</summary>
    internal void Unmirror()
    {
        Matrix = new Matrix3x2(-1, 0, 0, 1, Size.X, 0) * Matrix;
        Canvas.SetMatrix(ToSkia(Matrix));
    }

    /// <summary>Draws what was painted for a rectangle, multiplied with a colour.</summary>
    internal void Draw(Raster raster, SKRect rect, Color color) => Draw(raster, color, EnterPixels(rect, raster.Size) ? Exact : Smooth);

    /// <summary>The same for a rectangle that is moved within the object's.</summary>
    internal void Draw(Raster raster, SKRect rect, Color color, Matrix3x2 place)
    {
        Canvas.SetMatrix(ToSkia(Stretch(rect, raster.Size) * place * Matrix));
        Draw(raster, color, Smooth);
    }

    void Draw(Raster raster, Color color, SKSamplingOptions sampling)
    {
        var (multiplied, margin) = (color.ToSkia(Alpha), raster.Margin);
        Paint.Color = multiplied;
        Paint.IsAntialias = margin == 0;
        if (IsPlain(raster, multiplied))
        {
            Canvas.DrawImage(raster.Image, -margin, -margin, sampling, Paint);
            return;
        }
        Paint.Color = SKColors.White.WithAlpha(multiplied.Alpha);
        part[0] = SKRect.Create(raster.Size.Width + 2 * margin, raster.Size.Height + 2 * margin);
        place[0] = new(1, 0, -margin, -margin);
        tint[0] = multiplied.WithAlpha(255);
        Canvas.DrawAtlas(raster.Image, part, place, tint, SKBlendMode.Modulate, sampling, Paint);
    }

    /// <summary>Draws what was painted so that its edges keep their size and its middle is stretched over the rectangle.</summary>
    internal void DrawStretched(Raster raster, SKRect rect, Margins edges, float naturalWidth, Color color)
    {
        var scale = raster.Size.Width / naturalWidth;
        var size = new SKSizeI(Pixels(rect.Width), Pixels(rect.Height));
        // Whatever the edges are, Skia needs a middle to stretch.
        var (left, top) = (Math.Min(Pixels(edges.Left), raster.Size.Width - 1), Math.Min(Pixels(edges.Top), raster.Size.Height - 1));
        var (right, bottom) = (Math.Max(raster.Size.Width - Pixels(edges.Right), left + 1), Math.Max(raster.Size.Height - Pixels(edges.Bottom), top + 1));
        var middle = new SKRectI(left, top, right, bottom);
        var filter = EnterPixels(rect, size) ? SKFilterMode.Nearest : SKFilterMode.Linear;
        var multiplied = color.ToSkia(Alpha);
        Paint.Color = multiplied;
        using var tinting = IsPlain(raster, multiplied) ? null : SKColorFilter.CreateBlendMode(multiplied.WithAlpha(255), SKBlendMode.Modulate);
        Paint.ColorFilter = tinting;
        var over = SKRect.Create(size.Width, size.Height);
        over.Inflate(raster.Margin, raster.Margin);
        middle.Offset(raster.Margin, raster.Margin);
        Canvas.DrawImageNinePatch(raster.Image, middle, over, filter, Paint);

        int Pixels(float units) => Math.Max(1, (int)MathF.Round(units * scale));
    }

    /// <summary>
    /// Sets the canvas up for pixels of a rectangle that was painted at a size in pixels.
    /// Returns true when it is upright and unscaled, so that its pixels map one to one onto the screen.
    /// </summary>
    internal bool EnterPixels(SKRect rect, SKSizeI painted)
    {
        var matrix = Stretch(rect, painted) * Matrix;
        var meets = IsUpright(ref matrix) && !IsReshaping && IsWhole(matrix.M11 + matrix.M12, painted.Width) && IsWhole(matrix.M21 + matrix.M22, painted.Height);
        if (meets)
        {
            matrix = new(MathF.Round(matrix.M11), MathF.Round(matrix.M12), MathF.Round(matrix.M21), MathF.Round(matrix.M22), matrix.M31, matrix.M32);
            matrix.Translation = Whole(matrix.Translation);
        }
        Canvas.SetMatrix(ToSkia(matrix));
        return meets;

        static bool IsWhole(float scale, int length) => MathF.Abs(MathF.Abs(scale) - 1) * length < 0.51f;
    }

    /// <summary>Whether the rotation is a multiple of 90 degrees; rounding errors in the matrix are removed.</summary>
    static bool IsUpright(ref Matrix3x2 matrix)
    {
        const float tiny = 1e-5f;
        if (MathF.Abs(matrix.M12) <= tiny * MathF.Abs(matrix.M22) && MathF.Abs(matrix.M21) <= tiny * MathF.Abs(matrix.M22))
        {
            matrix.M12 = matrix.M21 = 0;
            return true;
        }
        if (MathF.Abs(matrix.M22) > tiny * MathF.Abs(matrix.M21) || MathF.Abs(matrix.M11) > tiny * MathF.Abs(matrix.M21)) return false;
        matrix.M11 = matrix.M22 = 0;
        return true;
    }

    static Vector2 Whole(Vector2 v) => new(MathF.Round(v.X), MathF.Round(v.Y));

    static Matrix3x2 Stretch(SKRect rect, SKSizeI painted) =>
        new(rect.Width / painted.Width, 0, 0, rect.Height / painted.Height, rect.Left, rect.Top);

    /// <summary>Whether an image can be drawn as it is: its colour is in it already, or needs nothing.</summary>
    internal static bool IsPlain(Raster raster, SKColor color) => raster.Tint != SKColors.White || color.WithAlpha(255) == SKColors.White;

    internal static SKMatrix ToSkia(Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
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
