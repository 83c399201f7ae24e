using System.Numerics;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>The source of a picture. It is opened once, on a worker thread, and rasterised once for each size in device pixels.</summary>
sealed class Art(string name, Func<Art.Drawing> open)
{
    /// <summary>A natural size, and the code that paints at that size.</summary>
    internal sealed record Drawing(SKSize Size, Action<SKCanvas> Paint)
    {
        /// <summary>The drawing for another size in pixels, where it isn't just the same one stretched.</summary>
        public Func<SKSizeI, Drawing>? Refit { get; init; }
    }

    /// <summary>The cache limit in pixels for each drawing; a graphic that shows an evicted raster still holds it.</summary>
    const long MostPixels = 6_000_000;

    readonly Lazy<Drawing> drawing = new(open);
    readonly List<Raster> rasters = [];
    Vector2? paintedFor;
    Exception? problem;
    volatile Raster? standIn;

    public string Name => name;

    public bool HasStandIn => standIn != null;

    public long KeptPixels
    {
        get
        {
            lock (rasters) return rasters.Sum(r => r.Pixels);
        }
    }

    /// <summary>The drawing, or what is shown in place of one that can't be read.</summary>
    public Drawing Content
    {
        get
        {
            try
            {
                return drawing.Value;
            }
            catch (Exception error)
            {
                return Fail(error);
            }
        }
    }

    /// <summary>Records why the drawing can't be shown, and returns the placeholder.</summary>
    public Drawing Fail(Exception error)
    {
        problem = error;
        return Placeholder;
    }

    /// <summary>Returns the error only on the first call, so that it is logged once.</summary>
    public Exception? TakeProblem() => problem == null ? null : Interlocked.Exchange(ref problem, null);

    /// <summary>Returns the raster for a size in device pixels and a tint; it may not be painted yet. Rasters for other window sizes are evicted.</summary>
    public Raster At(SKSizeI size, SKColor tint, Vector2 windowSize)
    {
        lock (rasters)
        {
            var found = rasters.Find(r => r.Size == size && r.Tint == tint)
                ?? (standIn is { } ready && ready.Size == size && ready.Tint == tint ? ready : new Raster(this, size, tint));
            if (paintedFor != null && windowSize != paintedFor) rasters.Clear();
            paintedFor = windowSize;
            rasters.Remove(found);
            rasters.Add(found);
            while (rasters.Count > 1 && KeptPixels > MostPixels) rasters.RemoveAt(0);
            return found;
        }
    }

    /// <summary>Paints the drawing on this thread, as what <see cref="Largest"/> falls back on at any size of window.</summary>
    public void PaintAhead(SKSizeI size, SKColor tint)
    {
        var raster = new Raster(this, size, tint) { IsMiniature = true };
        _ = raster.Image;
        standIn = raster;
    }

    /// <summary>Takes an image as what is painted at its own size, so that it can be shown at once.</summary>
    public void Keep(SKImage image)
    {
        lock (rasters) rasters.Add(new(this, new(image.Width, image.Height), SKColors.White, image));
    }

    public void Forget(Raster raster)
    {
        lock (rasters) rasters.Remove(raster);
    }

    /// <summary>
    /// Returns the largest painted raster that can take the tint, to be stretched until the right one is ready. One that a worker thread paints counts
    /// only once the frame for it is requested.
    /// </summary>
    public Raster? Largest(SKColor tint)
    {
        var largest = standIn;
        lock (rasters)
        {
            foreach (var raster in rasters)
                if (raster.IsReady && !raster.IsOrdered && (raster.Tint == tint || raster.Tint == SKColors.White) && raster.Pixels > (largest?.Pixels ?? 0))
                    largest = raster;
        }
        return largest;
    }

    /// <summary>A crossed-out frame, so that what is missing is seen.</summary>
    static Drawing Placeholder { get; } = new(new(64, 64), canvas =>
    {
        using var paint = new SKPaint { IsAntialias = true, Color = new(0xD2, 0x3A, 0xC8), Style = SKPaintStyle.Stroke, StrokeWidth = 3 };
        canvas.DrawRect(2, 2, 60, 60, paint);
        canvas.DrawLine(2, 2, 62, 62, paint);
        canvas.DrawLine(62, 2, 2, 62, paint);
    });
}
