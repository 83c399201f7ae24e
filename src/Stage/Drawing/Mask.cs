using System.Numerics;

namespace Corvane.Stages;

/// <summary>Cuts everything below its object to the object's rectangle, which may have round corners.</summary>
public sealed class Mask : Component
{
    float corner;

    /// <summary>The radius of the corners; 0 is much faster.</summary>
    public float Corner
    {
        get => corner;
        set
        {
            corner = value;
            if (Object != null) Stage.Changes.Picture();
        }
    }

    /// <summary>The next enabled mask further up, as the drawing order was last made.</summary>
    internal Mask? Parent { get; set; }

    internal bool Shows(Vector2 worldPoint) =>
        Object.TryToLocal(worldPoint, out var own) && Object.Bounds.Contains(own) && (Parent?.Shows(worldPoint) ?? true);
}
