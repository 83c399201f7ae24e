using System.Numerics;
using Corvane.Stages;
using SkiaSharp;

namespace Corvane.LiveOps;

/// <summary>Draws one piece of a map's path. It comes in at the lower edge and is upright at each of its bends.</summary>
/// <param name="bends">From the bottom up: x from -1 to 1 across the object, y from 0 to 1 up it.</param>
public sealed class MapPath(Vector2[] bends) : Graphic
{
    const float Width = 40, Verge = 4, StepLength = 3, Roundness = 0.6f;

    SKPath? line;
    Vector2 lineSize;

    /// <summary>Where the path leaves the piece, from -1 to 1.</summary>
    public float Exit => bends[^1].X;

    /// <summary>Returns the point of the path at a share of its way, as an anchor in its object. Each bend is reached at the share of its height.</summary>
    public Vector2 AnchorAt(float way)
    {
        var next = Math.Max(1, Array.FindIndex(bends, bend => bend.Y >= way));
        var from = bends[next - 1];
        var to = bends[next];
        var t = (way - from.Y) / (to.Y - from.Y);
        // A cubic curve whose two handles stand upright.
        var across = t * t * (3 - 2 * t);
        var up = across + 3 * Roundness * t * (1 - t) * (1 - 2 * t);
        return new((float.Lerp(from.X, to.X, across) + 1) / 2, float.Lerp(from.Y, to.Y, up));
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
