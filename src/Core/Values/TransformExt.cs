/*
 * Lets a caller change one coordinate in a single call. Each method reads the whole vector from
 * the object, makes a changed copy and assigns that back, so the other coordinate is written again
 * with the value just read.
 */
using System.Numerics;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Changes one coordinate of an object's place in the world, or of its own scale.</summary>
public static class TransformExt
{
    public static void SetPositionX(this SceneObject obj, float x) => obj.WorldPosition = obj.WorldPosition with { X = x };

    public static void SetPositionY(this SceneObject obj, float y) => obj.WorldPosition = obj.WorldPosition with { Y = y };

    public static void AddPositionX(this SceneObject obj, float x) => obj.WorldPosition += new Vector2(x, 0);

    public static void AddPositionY(this SceneObject obj, float y) => obj.WorldPosition += new Vector2(0, y);

    public static void SetScaleX(this SceneObject obj, float x) => obj.Scale = obj.Scale with { X = x };

    public static void SetScaleY(this SceneObject obj, float y) => obj.Scale = obj.Scale with { Y = y };

    /// <summary>
    /// Changes only the sign, so a scale of (2, 3) becomes (-2, 3), and a second call restores it.
    /// </summary>
    public static void FlipX(this SceneObject obj) => obj.Scale *= new Vector2(-1, 1);

    public static void FlipY(this SceneObject obj) => obj.Scale *= new Vector2(1, -1);
}
