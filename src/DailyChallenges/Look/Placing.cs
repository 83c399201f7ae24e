using System.Numerics;
using Corvane.Stages;

namespace Corvane.DailyChallenges;

/// <summary>Rectangles that pass from one window to another, whatever their cameras, sizes and mirroring.</summary>
public static class Placing
{
    /// <summary>Returns the object's rectangle in fractions of the window: 0, 0 is its lower left corner.</summary>
    public static Box GetViewportCorners(this SceneObject seen)
    {
        var screen = seen.Stage.Screen;
        return Box.Around([screen.FromLocal(seen.Bounds.Min, seen) / screen.Size, screen.FromLocal(seen.Bounds.Max, seen) / screen.Size]);
    }

    /// <summary>Returns a rectangle, given in fractions of the window, in the object's own space.</summary>
    public static Box FromViewport(this SceneObject space, Box corners)
    {
        var screen = space.Stage.Screen;
        return Box.Around([screen.ToLocal(corners.Min * screen.Size, space), screen.ToLocal(corners.Max * screen.Size, space)]);
    }

    /// <summary>Lays the object on a rectangle that is measured from its parent's lower left corner.</summary>
    internal static void PlaceAt(this SceneObject placed, Box box)
    {
        placed.Anchor = Vector2.Zero;
        placed.Size = box.Size;
        placed.Position = box.Center;
    }

    /// <summary>Adds a square child in the middle.</summary>
    internal static SceneObject AddSquare(this SceneObject parent, string name, float side)
    {
        var square = parent.AddChild(name);
        square.Size = new(side);
        return square;
    }
}
