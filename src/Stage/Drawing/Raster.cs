using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>A drawing rasterised at one size in device pixels and in one tint, by whichever thread needs it first.</summary>
sealed class Raster
{
    /// <summary>From this many pixels on, gradients would show banding.</summary>
    const int Large = 250_000;

    /// <summary>From this many pixels on, painting takes several frames.</summary>
    const int Huge = 1_000_000;

    readonly List<Stage> waiting = [];
    Lazy<SKImage> image;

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

    /// <summary>Whether a worker thread is to paint it, and will have the stages drawn anew that wait for it.</summary>
    public bool IsOrdered
    {
        get
        {
            lock (waiting) return waiting.Count > 0;
        }
    }

    /// <summary>The colour that is in the image already; an image in white takes any.</summary>
    public SKColor Tint { get; }

    /// <summary>Transparent pixels around the image. They smooth its edges at any rotation, in a third of the time of anti-aliasing.</summary>
    public int Margin { get; private set; }

    /// <summary>Whether it is the drawing in its natural size made smaller, and not the one for this size.</summary>
    public bool IsMiniature { get; init; }

    /// <summary>Whether the image is known to hide all that is behind it.</summary>
    public bool IsOpaque { get; private set; }

    /// <summary>When a graphic last asked for it, in the real time of that graphic's stage.</summary>
    public double WantedAt { get; set; }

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
        stage.Screen.OnOrdered?.Invoke(this);
        Task.Run(() =>
        {
            if (Pixels > Huge && Art.Largest(Tint) == null) PaintSketch(stage);
            _ = Image;
            lock (waiting)
            {
                foreach (var next in waiting) next.Post(next.Changes.Picture);
                waiting.Clear();
            }
        });
    }

    /// <summary>Frees the image, which is painted anew when it is wanted again. Nothing may be drawing it.</summary>
    public void Release()
    {
        Art.Forget(this);
        var painted = image;
        image = new(Paint);
        painted.Value.Dispose();
    }

    /// <summary>Paints the drawing small, for the stage to stretch instead of holding its frames back.</summary>
    void PaintSketch(Stage stage)
    {
        var scale = MathF.Sqrt(Large / 4f / Pixels);
        Art.PaintAhead(new(Math.Max(1, (int)(Size.Width * scale)), Math.Max(1, (int)(Size.Height * scale))), Tint);
        stage.Post(stage.Changes.Picture);
    }

    SKImage Paint()
    {
        try
        {
            var drawing = Art.Content;
            return Paint(drawing.Refit == null || IsMiniature ? drawing : drawing.Refit(Size));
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
        var whole = new SKImageInfo(Size.Width, Size.Height);
        using var memory = SKData.Create(whole.BytesSize);
        using var pixels = new SKPixmap(whole, memory.Data);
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
        return SKImage.FromPixels(IsOpaque ? whole.WithAlphaType(SKAlphaType.Opaque) : whole, memory);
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

    Raster? raster, ordered;
    Color seen;
    SKSizeI expected;

    /// <summary>Whether it shows this drawing, and that hides all that is behind it.</summary>
    public readonly bool IsOpaque(Art art) => raster is { IsReady: true, IsOpaque: true } now && now.Art == art;

    /// <summary>The best there is for a drawing in a rectangle of this size in units, or null when nothing is painted yet.</summary>
    public Raster? For(Art art, Vector2 size, Color color, Painter painter)
    {
        if (raster is { IsReady: false }) raster = null;
        raster?.WantedAt = painter.Stage.Time.Real;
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
        // A place too far away for a float leaves a size that is no number.
        if (drawn is not { X: >= 0.5f and < float.PositiveInfinity, Y: >= 0.5f and < float.PositiveInfinity }) return null;
        var pixels = Pixels(drawn);
        if (painter.Borrows && art.Largest(tint) is { } painted && IsSimilar(painted.Size, drawn)) return painted;
        if (painter.IsReshaping)
        {
            // A growing object most likely ends at scale 1, so that size is painted once and stretched meanwhile.
            var resting = Pixels(size * painter.RestingPixelsPerUnit);
            // One that would then be far larger than the window has units of its own, and keeps its small scale.
            if (Covers(resting, Pixels(2 * painter.Stage.Screen.Size))) resting = pixels;
            pixels = now != null && (Covers(now.Size, resting) || Covers(now.Size, pixels)) ? now.Size : resting;
        }
        if (now != null && now.Size == pixels && now.Tint == tint) return now;

        if (pixels != expected && !painter.Waits && (now ?? (expected.IsEmpty ? null : art.Largest(tint))) is { } meanwhile)
        {
            // While the object or the window is being resized, each frame asks for another size.
            expected = pixels;
            painter.Stage.Changes.Picture();
            return meanwhile;
        }
        if (ordered is { IsOrdered: true } && ordered.Art == art && !painter.Waits) return Meanwhile(now, art, pixels, tint, painter);
        expected = pixels;
        var next = art.At(pixels, tint, painter.Stage.Screen.Size);
        next.WantedAt = painter.Stage.Time.Real;
        if (!next.IsReady && !painter.Waits)
        {
            ordered = next;
            // Looked up before the order, so that it doesn't depend on how quick the worker thread is.
            var standIn = Meanwhile(now, art, pixels, tint, painter);
            next.Order(painter.Stage);
            return standIn;
        }
        _ = next.Image;
        if (art.TakeProblem() is { } problem) painter.Stage.Log.Warning($"The picture \"{art.Name}\" can't be shown: {problem.Message}");
        ordered = null;
        return raster = next;
    }

    /// <summary>What is shown until the raster that was ordered is painted.</summary>
    readonly Raster? Meanwhile(Raster? now, Art art, SKSizeI pixels, SKColor tint, Painter painter)
    {
        // Stretched further than this, a new picture is a blur: the one before it is better.
        const int mostStretched = 4;
        now ??= art.Largest(tint);
        if (now == null || now.Size.Width * mostStretched < pixels.Width) now = raster ?? now;
        painter.Lacks |= now == null && painter.IsInView;
        return now;
    }

    /// <summary>Whether an image stays sharp, smooth and in proportion when it is stretched to another size.</summary>
    static bool IsSimilar(SKSizeI painted, Vector2 drawn)
    {
        var scale = drawn / new Vector2(painted.Width, painted.Height);
        return scale.X is > 0.4f and < 1.1f && MathF.Abs(scale.X / scale.Y - 1) < 0.03f;
    }

    static bool Covers(SKSizeI one, SKSizeI other) => one.Width >= other.Width && one.Height >= other.Height;

    static SKSizeI Pixels(Vector2 size) => new(Pixels(size.X), Pixels(size.Y));

    static int Pixels(float length) => (int)Math.Clamp(MathF.Round(length), 1, LongestSide);
}
