using System.Numerics;

namespace Corvane.Stages;

/// <summary>Distances from the edges of a rectangle to what lies in it.</summary>
public readonly record struct Margins(float Left = 0, float Bottom = 0, float Right = 0, float Top = 0)
{
    /// <summary>The same distance from all four edges.</summary>
    public static Margins All(float distance) => new(distance, distance, distance, distance);

    /// <summary>What they take away from the rectangle's size.</summary>
    public Vector2 Size => new(Left + Right, Bottom + Top);
}
