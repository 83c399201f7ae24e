using System.Collections.Concurrent;
using System.Numerics;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>A soft shadow: how far it spreads, how far it falls, and its colour.</summary>
public sealed record Shadow(float Blur, float Drop, Color Color)
{
    static readonly ConcurrentDictionary<(float, float), Art> Drawn = [];

    internal float Margin => Blur * 1.5f;

    /// <summary>The shadow of a small rectangle, to be stretched: blurring one while a frame is drawn would be far too slow.</summary>
    internal Art ArtFor(float corner) => Drawn.GetOrAdd((corner, Blur), static key =>
    {
        var (corner, blur) = key;
        var side = SideFor(corner, blur);
        return new("A shadow", () => new(new(side, side), canvas =>
        {
            using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur / 2);
            using var paint = new SKPaint { IsAntialias = true, MaskFilter = soft };
            var inner = SKRect.Create(blur * 1.5f, blur * 1.5f, side - blur * 3, side - blur * 3);
            canvas.DrawRoundRect(inner, corner, corner, paint);
        }) { IsMask = true });
    });

    internal float SideFor(float corner) => SideFor(corner, Blur);

    static float SideFor(float corner, float blur) => 2 * (corner + blur * 3 + 1);
}

/// <summary>A rectangle with a colour or gradient; it may have round corners, a border and a shadow.</summary>
public sealed class Panel : Graphic
{
    float corner, borderWidth;
    Color border = Color.Clear;
    Shadow? shadow;
    Shown shadowShown, filledShown;
    Art? filled;
    (Gradient, SKSizeI, SKRect, float) filledWith;

    public Panel() { }

    public Panel(Color color, float corner = 0) => (Color, this.corner) = (color, corner);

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
        set => Set(ref shadow, value);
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
        // The colour ends under the middle of the border, lest it shine out at the edge.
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
        paint.Color = border.ToSkia(painter.Alpha);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = width;
        canvas.DrawRoundRect(rect, round, round, paint);
    }

    /// <summary>Draws a gradient that rests from a picture of it: over a whole window it would take longer than all else together.</summary>
    bool DrawKept(Painter painter, SKRect rect, SKSizeI pixels, float round)
    {
        if (Gradient == null || painter.Waits || painter.IsReshaping) return false;
        if (filledWith != (Gradient, pixels, rect, round))
        {
            filledWith = (Gradient, pixels, rect, round);
            filled = null;
            Redraw();
            return false;
        }
        var gradient = Gradient;
        filled ??= new("A gradient", () => new(pixels, canvas =>
        {
            using var shader = gradient.ToShader(rect, Color.White);
            using var paint = new SKPaint { IsAntialias = true, Shader = shader };
            canvas.DrawRoundRect(rect, round, round, paint);
        }));
        var raster = filledShown.For(filled, painter.Size, painter.Color, painter);
        if (raster?.Art != filled) return false;
        painter.Draw(raster, SKRect.Create(painter.Size.X, painter.Size.Y), painter.Color);
        return true;
    }

    void DrawShadow(Painter painter, Shadow falls, float radius)
    {
        var side = falls.SideFor(radius);
        if (shadowShown.For(falls.ArtFor(radius), new(side), Color.White, painter) is not { } raster) return;
        var rect = SKRect.Create(painter.Size.X, painter.Size.Y);
        rect.Inflate(falls.Margin, falls.Margin);
        rect.Offset(0, falls.Drop);
        painter.DrawStretched(raster, rect, Margins.All(side / 2 - 1), side, falls.Color with { A = falls.Color.A * painter.Color.A });
    }
}
