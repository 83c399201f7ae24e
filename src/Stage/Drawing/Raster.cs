using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>A drawing rasterised at one size in device pixels and in one tint, by whichever thread needs it first.</summary>
sealed class Raster
{
    /// <summary>From this many pixels on, gradients would show banding.</summary>
    const int Large = 250_000;

    readonly Lazy<SKImage> image;
    readonly List<Stage> waiting = [];

    public Raster(Art art, SKSizeI size, SKColor tint, SKImage? painted = null)
    {
        Art = art;
        Size = size;
        Tint = tint;
        image = painted == null ? new(Paint) : new(painted);
        // The garbage collector doesn't see the native pixels, and would let large pictures pile up.
        GC.AddMemoryPressure(Pixels * 4);
    }

    ~Raster() => GC.RemoveMemoryPressure(Pixels * 4);

    public Art Art { get; }
    public SKSizeI Size { get; }
    public long Pixels => (long)Size.Width * Size.Height;
    public bool IsReady => image.IsValueCreated;

    /// <summary>The colour that is in the image already; an image in white takes any.</summary>
    public SKColor Tint { get; }

    /// <summary>Transparent pixels around the image. They smooth its edges at any rotation, in a third of the time of anti-aliasing.</summary>
    public int Margin { get; private set; }

    /// <summary>Whether the image is known to hide all that is behind it.</summary>
    public bool IsOpaque { get; private set; }

    /// <summary>The painted image; waits for it when it isn't ready.</summary>
    public SKImage Image => image.Value;

    /// <summary>Paints it on a worker thread, and then requests a redraw.</summary>
    public void Order(Stage stage)
    {
        lock (waiting)
        {
            if (waiting.Contains(stage)) return;
            waiting.Add(stage);
            if (waiting.Count > 1) return;
        }
        Task.Run(() =>
        {
            _ = Image;
            lock (waiting)
            {
                foreach (var next in waiting) next.Post(next.Changes.Picture);
                waiting.Clear();
            }
        });
    }

    SKImage Paint()
    {
        try
        {
            var drawing = Art.Content;
            return Paint(drawing.Refit == null ? drawing : drawing.Refit(Size));
        }
        catch (Exception error)
        {
            return Paint(Art.Fail(error));
        }
    }

    SKImage Paint(Art.Drawing drawing)
    {
        if (Pixels > Large) return PaintFinely(drawing);
        Margin = 1;
        using var surface = SKSurface.Create(new SKImageInfo(Size.Width + 2 * Margin, Size.Height + 2 * Margin));
        surface.Canvas.ClipRect(SKRect.Create(Margin, Margin, Size.Width, Size.Height));
        Paint(drawing, surface.Canvas, new(Margin, Margin));
        return surface.Snapshot();
    }

    /// <summary>Paints at a higher colour depth, in strips on all cores, and dithers the result to avoid banding.</summary>
    SKImage PaintFinely(Art.Drawing drawing)
    {
        const int strip = 128;
        using var whole = new SKBitmap(new SKImageInfo(Size.Width, Size.Height));
        using var pixels = whole.PeekPixels();
        Parallel.For(0, (Size.Height + strip - 1) / strip, i =>
        {
            var info = new SKImageInfo(Size.Width, Math.Min(strip, Size.Height - i * strip));
            using var fine = SKSurface.Create(info.WithColorType(SKColorType.RgbaF16));
            Paint(drawing, fine.Canvas, new(0, -i * strip));
            using var painted = fine.Snapshot();
            using var coarse = SKSurface.Create(info, pixels.GetPixels(0, i * strip), whole.RowBytes);
            using var scattered = new SKPaint { IsDither = true, BlendMode = SKBlendMode.Src };
            coarse.Canvas.DrawImage(painted, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest), scattered);
        });
        IsOpaque = !MemoryMarshal.Cast<byte, uint>(pixels.GetPixelSpan()).ContainsAnyInRange(0u, 0xFEFFFFFFu);
        // An opaque image is drawn four times as fast.
        return SKImage.FromPixelCopy(IsOpaque ? pixels.WithAlphaType(SKAlphaType.Opaque) : pixels);
    }

    void Paint(Art.Drawing drawing, SKCanvas canvas, SKPoint corner)
    {
        canvas.Translate(corner);
        canvas.Scale(Size.Width / drawing.Size.Width, Size.Height / drawing.Size.Height);
        drawing.Paint(canvas);
        if (Tint != SKColors.White) canvas.DrawColor(Tint, SKBlendMode.Modulate);
    }
}

/// <summary>The raster that a graphic shows. While the object is reshaped it is stretched; when size and colour rest, a new one takes its place.</summary>
struct Shown
{
    const int LongestSide = 8192;

    Raster? raster;
    Color seen;
    SKSizeI expected;

    /// <summary>Whether it shows this drawing, and that hides all that is behind it.</summary>
    public readonly bool IsOpaque(Art art) => raster is { IsReady: true, IsOpaque: true } now && now.Art == art;

    /// <summary>The best there is for a drawing in a rectangle of this size in units, or null when nothing is painted yet.</summary>
    public Raster? For(Art art, Vector2 size, Color color, Painter painter)
    {
        var now = raster?.Art == art ? raster : null;
        var tint = color.ToSkia().WithAlpha(255);
        if (raster != null && !painter.Waits && color with { A = 1 } != seen)
        {
            // A colour that changes is multiplied in while drawing; one more frame shows whether it rests.
            tint = SKColors.White;
            painter.Stage.Changes.Picture();
        }
        seen = color with { A = 1 };
        var drawn = size * painter.PixelsPerUnit;
        if (Math.Min(drawn.X, drawn.Y) < 0.5f) return null;
        var pixels = Pixels(drawn);
        if (painter.IsReshaping)
        {
            // A growing object most likely ends at scale 1, so that size is painted once and stretched meanwhile.
            var resting = Pixels(size * painter.RestingPixelsPerUnit);
            pixels = now != null && (Covers(now.Size, resting) || Covers(now.Size, pixels)) ? now.Size : resting;
        }
        if (now != null && now.Size == pixels && now.Tint == tint) return now;

        if (now != null && pixels != expected && !painter.Waits)
        {
            // While the window is being resized, each frame asks for another size.
            expected = pixels;
            painter.Stage.Changes.Picture();
            return now;
        }
        expected = pixels;
        var next = art.At(pixels, tint, painter.Stage.Screen.Size);
        if (!next.IsReady && !painter.Waits)
        {
            next.Order(painter.Stage);
            now ??= art.Largest(tint) ?? raster;
            painter.Lacks |= now == null;
            return now;
        }
        _ = next.Image;
        if (art.TakeProblem() is { } problem) painter.Stage.Log.Warning($"The picture \"{art.Name}\" can't be shown: {problem.Message}");
        return raster = next;
    }

    static bool Covers(SKSizeI one, SKSizeI other) => one.Width >= other.Width && one.Height >= other.Height;

    static SKSizeI Pixels(Vector2 size) => new(Pixels(size.X), Pixels(size.Y));

    static int Pixels(float length) => (int)Math.Clamp(MathF.Round(length), 1, LongestSide);
}
