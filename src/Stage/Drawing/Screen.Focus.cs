using System.Numerics;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>Shows which control has the keyboard focus.</summary>
public sealed partial class Screen
{
    /// <summary>Draws a ring around the graphic that the control tints: black between two white lines, so that it shows on any ground, also around a white button.</summary>
    void DrawFocus(SKCanvas canvas)
    {
        const float cornerOfOthers = 8;
        if (stage.Input.Marked is not { IsActive: true, Target.Object: { } shown } || CameraOf(shown) is not { } camera) return;
        var world = shown.BoundsIn();
        var (min, max) = (camera.ToScreen(world.Min), camera.ToScreen(world.Max));
        var corner = (shown.Get<Panel>()?.Corner ?? cornerOfOthers) * (max.X - min.X) / shown.Width;
        corner = Math.Min(corner, Math.Min(max.X - min.X, max.Y - min.Y) / 2);

        var line = MathF.Round(2 * Density);
        var ring = new SKRect(min.X, size.Y - max.Y, max.X, size.Y - min.Y);
        ring.Inflate(1.5f * line, 1.5f * line);
        ring.Intersect(SKRect.Create(1.5f * line, 1.5f * line, size.X - 3 * line, size.Y - 3 * line));
        corner += 1.5f * line;
        canvas.ResetMatrix();
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 3 * line, Color = SKColors.White };
        canvas.DrawRoundRect(ring, corner, corner, paint);
        paint.StrokeWidth = line;
        paint.Color = SKColors.Black;
        canvas.DrawRoundRect(ring, corner, corner, paint);
    }
}
