using System.Numerics;

namespace Corvane.Stages;

/// <summary>An orthographic camera that shows the world around its object in the window.</summary>
public sealed class Camera : Component
{
    float height = 10;
    uint sees = uint.MaxValue;
    Color? background;

    /// <summary>World units from the lower to the upper edge of the window.</summary>
    public float Height
    {
        get => height;
        set
        {
            if (height == value) return;
            height = value;
            Object?.Moved();
        }
    }

    /// <summary>Which objects it sees, by their layers.</summary>
    public uint Sees
    {
        get => sees;
        set
        {
            sees = value;
            Object?.Stage.Changes.Picture();
        }
    }

    /// <summary>Cameras with a higher number draw over those with a lower one.</summary>
    public int Depth { get; init; }

    /// <summary>Whether it is off-screen: it then renders only through a <see cref="CameraView"/> and into pictures.</summary>
    public bool IsAside { get; init; }

    /// <summary>What it paints before the objects; null leaves what is there.</summary>
    public Color? Background
    {
        get => background;
        set
        {
            background = value;
            Object?.Stage.Changes.Picture();
        }
    }

    /// <summary>The part of the world in view.</summary>
    public Box View => Box.At(Object.WorldPosition, new(height * Stage.Screen.Aspect, height));

    /// <summary>Takes a picture of what it sees now, switched on or not. The part is in pixels of the screen, up being positive; without one it is the whole screen.</summary>
    public Picture TakePicture(Box? part = null) =>
        Picture.Painted(Stage.Screen.Take(this, part ?? new(Vector2.Zero, Stage.Screen.Size)));

    /// <summary>How many pixels a unit of the world takes up.</summary>
    public float PixelsPerUnit => Stage.Screen.Size.Y / height;

    /// <summary>From the world to a place on the screen in pixels; up is positive.</summary>
    public Vector2 ToScreen(Vector2 world) => (world - View.Min) * PixelsPerUnit;

    /// <summary>From a place on the screen in pixels to the world.</summary>
    public Vector2 ToWorld(Vector2 screen) => screen / PixelsPerUnit + View.Min;

    /// <summary>From the world to a fraction of the screen: 0, 0 is its lower left corner.</summary>
    public Vector2 ToFraction(Vector2 world) => (world - View.Min) / View.Size;

    /// <summary>From the world to Skia's pixels, where down is positive.</summary>
    internal Matrix3x2 ToDevice
    {
        get
        {
            var (scale, min) = (PixelsPerUnit, View.Min);
            return new(scale, 0, 0, -scale, -min.X * scale, Stage.Screen.Size.Y + min.Y * scale);
        }
    }
}
