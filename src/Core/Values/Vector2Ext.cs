using System.Numerics;

namespace Corvane.Core;

public static class Vector2Ext
{
    /// <summary>Whether both coordinates are closer than <paramref name="epsilon"/>.</summary>
    public static bool EqualsXY(this Vector2 vector, Vector2 targetVector, float epsilon = 0.00001f)
    {
        var difference = Vector2.Abs(vector - targetVector);
        return difference.X < epsilon && difference.Y < epsilon;
    }
}
