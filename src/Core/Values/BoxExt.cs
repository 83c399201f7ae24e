using System.Numerics;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Tests between an obstacle and a box that is about to move.</summary>
public static class BoxExt
{
    const float Gap = 0.0085f;

    /// <summary>Whether the boxes meet once the second has moved. Unlike in <see cref="Box.Overlaps"/>, edges that touch count.</summary>
    public static bool IntersectsXY(this Box obstacle, Box moving, Vector2 addPosition = default) =>
        Vector2.LessThanOrEqualAll(obstacle.Min, moving.Max + addPosition) && Vector2.GreaterThanOrEqualAll(obstacle.Max, moving.Min + addPosition);

    /// <summary>How far a box may move along an axis to stop just short of the obstacle; zero when its planned move doesn't reach it.</summary>
    public static Vector2 AllowableDistanceXY(this Box obstacle, Box moving, Vector2 addPosition, Vector2 direction)
    {
        if (direction.EqualsXY(Vector2.UnitX) || direction.EqualsXY(Vector2.UnitY)) return StopBefore(obstacle.Min - moving.Max);
        if (direction.EqualsXY(-Vector2.UnitX) || direction.EqualsXY(-Vector2.UnitY)) return StopBefore(obstacle.Max - moving.Min);
        return Vector2.Zero;

        Vector2 StopBefore(Vector2 betweenEdges)
        {
            var room = Vector2.Dot(betweenEdges, direction);
            return Vector2.Dot(addPosition, direction) >= room ? direction * (room - Gap) : Vector2.Zero;
        }
    }
}
