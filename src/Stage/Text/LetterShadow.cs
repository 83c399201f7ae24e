/*
 * Renders the outline into a bitmap and reuses it, so drawing again needs no new blur. Draw picks
 * a pixel density, calls Paint if the image doesn't serve, then draws it. Paint sets image, area
 * and scale together, as they must match.
 */
using System.Numerics;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>A soft shadow under letters: the same letters, thickened and blurred, and painted only once.</summary>
sealed class LetterShadow(SKPath outline, float size) : IDisposable
{
    SKImage? image;
    SKRect area;
    float scale;

    /// <summary>Draws it with its letters' 0, 0 at a place.</summary>
    public void Draw(Painter painter, Vector2 at)
    {
        var wanted = painter.IsReshaping ? painter.RestingPixelsPerUnit : painter.PixelsPerUnit.Y;
        // Paint divides by this.
        if (wanted == 0) return;
        // While reshaping, an existing image serves at whatever scale it has.
        if (image == null || wanted != scale && !painter.IsReshaping) Paint(wanted);
        var rect = area;
        rect.Offset(at.X, at.Y);
        var sampling = new SKSamplingOptions(painter.EnterPixels(rect, image!.Info.Size) ? SKFilterMode.Nearest : SKFilterMode.Linear);
        // The image already holds the shadow's own 0.2 opacity; this only fades it further.
        painter.Paint.Color = SKColors.White.WithAlpha(Color.White.ToSkia(painter.Color.A * painter.Alpha).Alpha);
        painter.Canvas.DrawImage(image, 0, 0, sampling, painter.Paint);
    }

    public void Dispose()
    {
        image?.Dispose();
        outline.Dispose();
    }

    void Paint(float pixelsPerUnit)
    {
        scale = pixelsPerUnit;
        area = outline.TightBounds;
        // Room for the stroke's outer half, 0.05 of the size, and three blur sigmas, 0.24.
        area.Inflate(size * 0.4f, size * 0.4f);
        // Whole pixels: 10.3 units at scale 2 make 21 pixels, so 10.5 units.
        area.Size = new(MathF.Ceiling(area.Width * scale) / scale, MathF.Ceiling(area.Height * scale) / scale);
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, size * 0.08f);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = Color.Black.ToSkia(0.2f),
            Style = SKPaintStyle.StrokeAndFill,
            StrokeWidth = size * 0.1f,
            StrokeJoin = SKStrokeJoin.Round,
            MaskFilter = soft,
        };
        using var surface = SKSurface.Create(new SKImageInfo(Pixels(area.Width), Pixels(area.Height)));
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(-area.Left, -area.Top);
        surface.Canvas.DrawPath(outline, paint);
        image?.Dispose();
        image = surface.Snapshot();

        // Rounding removes the float error of that division.
        int Pixels(float length) => (int)Math.Clamp(MathF.Round(length * scale), 1, 4096);
    }
}
