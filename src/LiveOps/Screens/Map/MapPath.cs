using System.Numerics;
using Corvane.Stages;
using SkiaSharp;

namespace Corvane.LiveOps;

/// <summary>Draws one piece of a map's path. It comes in at the lower edge and is upright at each of its bends.</summary>
/// <param name="bends">From the bottom up: x from -1 to 1 across the object, y from 0 to 1 up it.</param>
public sealed class MapPath(Vector2[] bends) : Graphic
{
    const float Width = 40, Verge = 4, StepLength = 4;

    SKPath? line;
    Vector2 lineSize;

    /// <summary>Where the path leaves the piece, from -1 to 1.</summary>
    public float Exit => bends[^1].X;

    /// <summary>Returns the point of the path at a height from 0 to 1, as an anchor in its object.</summary>
    public Vector2 AnchorAt(float height)
    {
        var next = Math.Max(1, Array.FindIndex(bends, bend => bend.Y >= height));
        var (from, to) = (bends[next - 1], bends[next]);
        var x = float.Lerp(from.X, to.X, Ease.InOutSine.At((height - from.Y) / (to.Y - from.Y)));
        return new((x + 1) / 2, height);
    }

    protected override void Draw(Painter painter)
    {
        if (line == null || lineSize != painter.Size) line = Trace(painter.Size);
        painter.Ink(default);
        var paint = painter.Paint;
        var color = paint.Color;
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeJoin = SKStrokeJoin.Round;
        paint.StrokeWidth = Width + 2 * Verge;
        paint.Color = color.WithAlpha((byte)(color.Alpha * 0.35f));
        painter.Canvas.DrawPath(line, paint);
        paint.StrokeWidth = Width;
        paint.Color = color;
        painter.Canvas.DrawPath(line, paint);
    }

    protected override void OnDestroyed() => line?.Dispose();

    SKPath Trace(Vector2 size)
    {
        line?.Dispose();
        lineSize = size;
        var end = bends[^1].Y;
        var steps = (int)(size.Y * end / StepLength);
        using var path = new SKPathBuilder();
        // It begins a little below its edge, so that no seam shows between two pieces.
        path.MoveTo(AnchorAt(0).X * size.X, size.Y + 0.5f);
        for (var i = 0; i <= steps; i++)
        {
            var point = AnchorAt(Math.Min(end, end * i / steps));
            path.LineTo(point.X * size.X, (1 - point.Y) * size.Y);
        }
        path.RLineTo(0, -0.5f);
        return path.Detach();
    }
}
