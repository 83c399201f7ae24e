using System.Numerics;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>A drawing painted at one size in device pixels, by whichever thread comes first.</summary>
sealed class Raster
{
    readonly Lazy<SKImage> image;
    readonly List<Stage> waiting = [];

    public Raster(Art art, SKSizeI size)
    {
        Art = art;
        Size = size;
        image = new(Paint);
    }

    public Art Art { get; }
    public SKSizeI Size { get; }
    public bool IsReady => image.IsValueCreated;

    /// <summary>The painted image; waits for it when it isn't ready.</summary>
    public SKImage Image => image.Value;

    /// <summary>Has a worker thread paint it, and the stage drawn anew when that is done.</summary>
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
        var drawing = Art.Content;
        var info = new SKImageInfo(Size.Width, Size.Height, drawing.IsMask ? SKColorType.Alpha8 : SKImageInfo.PlatformColorType);
        using var surface = SKSurface.Create(info);
        surface.Canvas.Scale(Size.Width / drawing.Size.Width, Size.Height / drawing.Size.Height);
        drawing.Paint(surface.Canvas);
        return surface.Snapshot();
    }
}

/// <summary>The raster that a graphic shows. While the object moves it is stretched; when the size rests, a new one takes its place.</summary>
struct Shown
{
    const int LargestSide = 8192;

    Raster? raster;

    /// <summary>The best there is for a drawing in a rectangle of this size in units, or null when it isn't painted yet.</summary>
    public Raster? For(Art art, Vector2 size, Painter painter)
    {
        var now = raster;
        var wanted = Pixels(size * painter.PixelsPerUnit);
        if (now != null && now.Art == art && (painter.IsMoving || now.Size == wanted)) return now;
        // An object that is first seen while it grows will most likely come to rest unscaled.
        if (painter.IsMoving && !painter.Waits) wanted = Pixels(size * painter.RestingPixelsPerUnit);
        var next = art.At(wanted);
        if (next.IsReady || painter.Waits)
        {
            _ = next.Image;
            if (art.TellsProblem) painter.Stage.Log.Warning($"The picture \"{art.Name}\" can't be shown: {art.Problem!.Message}");
            return raster = next;
        }
        next.Order(painter.Stage);
        return (now?.Art == art ? now : art.Largest()) ?? now;
    }

    static SKSizeI Pixels(Vector2 size) => new(Pixels(size.X), Pixels(size.Y));

    static int Pixels(float length) => (int)Math.Clamp(MathF.Round(length), 1, LargestSide);
}
