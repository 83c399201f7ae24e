using System.Numerics;

namespace Corvane.Stages;

/// <summary>An upright rectangle; up is positive.</summary>
public readonly record struct Box(Vector2 Min, Vector2 Max)
{
    public Vector2 Size => Max - Min;
    public Vector2 Center => (Min + Max) / 2;
    public float Width => Max.X - Min.X;
    public float Height => Max.Y - Min.Y;

    /// <summary>A rectangle of this size around a point.</summary>
    public static Box At(Vector2 center, Vector2 size) => new(center - size / 2, center + size / 2);

    /// <summary>The smallest rectangle around these points.</summary>
    public static Box Around(ReadOnlySpan<Vector2> points)
    {
        var (min, max) = (points[0], points[0]);
        foreach (var point in points) (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        return new(min, max);
    }

    public bool Contains(Vector2 point) => point.X >= Min.X && point.X <= Max.X && point.Y >= Min.Y && point.Y <= Max.Y;

    /// <summary>Whether all of another one lies within, but for what rounding does.</summary>
    public bool Contains(Box other)
    {
        var slack = Size * 1e-5f;
        return other.Min.X >= Min.X - slack.X && other.Min.Y >= Min.Y - slack.Y && other.Max.X <= Max.X + slack.X && other.Max.Y <= Max.Y + slack.Y;
    }

    public bool Overlaps(Box other) => Min.X < other.Max.X && other.Min.X < Max.X && Min.Y < other.Max.Y && other.Min.Y < Max.Y;
}
