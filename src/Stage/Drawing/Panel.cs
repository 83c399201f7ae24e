using SkiaSharp;

namespace Corvane.Stages;

/// <summary>A rectangle with a colour or gradient; it may have round corners, a border and a shadow.</summary>
public sealed class Panel : Graphic
{
    const int LargePixels = 1_000_000;

    float corner, borderWidth;
    Color border = Color.Clear;
    Shadow? shadow;
    SKMaskFilter? softness;
    Shown filledShown;
    Art? filled;
    (Gradient, SKSizeI, SKRect, float) filledWith;

    public Panel() { }

    public Panel(Color color, float corner = 0)
    {
        Color = color;
        this.corner = corner;
    }

    /// <summary>The radius of the corners; at most half the shorter side, so that any large number gives a pill.</summary>
    public float Corner
    {
        get => corner;
        set => Set(ref corner, value);
    }

    /// <summary>The colour of the border, which lies within the rectangle.</summary>
    public Color Border
    {
        get => border;
        set => Set(ref border, value);
    }

    public float BorderWidth
    {
        get => borderWidth;
        set => Set(ref borderWidth, value);
    }

    public Shadow? Shadow
    {
        get => shadow;
        set
        {
            softness?.Dispose();
            softness = null;
            Set(ref shadow, value);
        }
    }

    protected internal override bool IsOpaque => corner <= 0 && Gradient == null && (borderWidth <= 0 || border.A >= 1);

    protected internal override void Draw(Painter painter)
    {
        var (canvas, paint, size) = (painter.Canvas, painter.Paint, painter.Size);
        var radius = Math.Min(corner, Math.Min(size.X, size.Y) / 2);
        if (shadow != null) DrawShadow(painter, shadow, radius);

        var scale = painter.PixelsPerUnit;
        var pixels = new SKSizeI(Math.Max(1, (int)MathF.Round(size.X * scale.X)), Math.Max(1, (int)MathF.Round(size.Y * scale.Y)));
        painter.EnterPixels(SKRect.Create(size.X, size.Y), pixels);
        var rect = SKRect.Create(pixels.Width, pixels.Height);
        var round = radius * scale.X;
        // The fill ends under the middle of the border, so that it doesn't show at the outer edge.
        var width = borderWidth > 0 ? Math.Max(1, borderWidth * scale.X) : 0;
        rect.Inflate(-width / 2, -width / 2);
        round = Math.Max(0, round - width / 2);
        if (painter.Color.A > 0 && !DrawKept(painter, rect, pixels, round))
        {
            painter.Ink(rect);
            if (round > 0) canvas.DrawRoundRect(rect, round, round, paint);
            else canvas.DrawRect(rect, paint);
        }
        if (width == 0) return;
        paint.Shader = null;
        // Drawing a kept gradient switches it off.
        paint.IsAntialias = true;
        paint.Color = border.ToSkia(painter.Alpha);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = width;
        canvas.DrawRoundRect(rect, round, round, paint);
    }

    /// <summary>Draws an unchanging gradient from a cached picture: over a whole window it would take longer than the rest of the frame.</summary>
    bool DrawKept(Painter painter, SKRect rect, SKSizeI pixels, float round)
    {
        if (Gradient == null || painter.Waits || painter.IsReshaping) return false;
        if (filledWith == default) filledWith = (Gradient, pixels, rect, round);
        if (filledWith != (Gradient, pixels, rect, round))
        {
            filledWith = (Gradient, pixels, rect, round);
            filled = null;
            Redraw();
            return false;
        }
        filled ??= Fill(Gradient, rect, pixels, round);
        var raster = filledShown.For(filled, painter.Size, painter.Color, painter);
        // With nothing to show yet the frame is held back, so a large gradient isn't drawn in vain.
        if (raster == null && painter.Lacks && pixels.Width * pixels.Height > LargePixels) return true;
        if (raster?.Art != filled) return false;
        painter.Draw(raster, SKRect.Create(painter.Size.X, painter.Size.Y), painter.Color);
        return true;
    }

    /// <summary>A separate method, because one that creates a closure allocates it on every call.</summary>
    static Art Fill(Gradient gradient, SKRect rect, SKSizeI pixels, float round) => new("A gradient", () => new(pixels, canvas =>
    {
        using var shader = gradient.ToShader(rect, Color.White);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawRoundRect(rect, round, round, paint);
    }));

    /// <summary>Skia keeps the blurred edges of a rectangle and only stretches them, as long as nothing turns it.</summary>
    void DrawShadow(Painter painter, Shadow falls, float radius)
    {
        painter.Paint.MaskFilter = softness ??= SKMaskFilter.CreateBlur(SKBlurStyle.Normal, falls.Blur / 2);
        painter.Paint.Color = falls.Color.ToSkia(painter.Alpha * painter.Color.A);
        painter.Canvas.DrawRoundRect(0, falls.Drop, painter.Size.X, painter.Size.Y, radius, radius, painter.Paint);
        painter.Paint.MaskFilter = null;
    }
}
