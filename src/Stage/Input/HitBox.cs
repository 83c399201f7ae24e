using System.Numerics;

namespace Corvane.Stages;

/// <summary>A rectangle for hit tests, independent of what is drawn. It is found while it is enabled, by its object's layer.</summary>
public sealed class HitBox : Component
{
    /// <summary>Its size in the object's own units.</summary>
    public Vector2 Size { get; set; } = Vector2.One;

    /// <summary>The distance of its middle from the object's pivot.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>The upright rectangle around it in the world.</summary>
    public Box Bounds
    {
        get
        {
            var (own, matrix) = (Box.At(Offset, Size), Object.World);
            return Box.Around([
                Vector2.Transform(own.Min, matrix), Vector2.Transform(own.Max, matrix),
                Vector2.Transform(new(own.Min.X, own.Max.Y), matrix), Vector2.Transform(new(own.Max.X, own.Min.Y), matrix)]);
        }
    }

    /// <summary>Whether a point of the world is in it.</summary>
    public bool Contains(Vector2 world) => Object.TryToLocal(world, out var own) && Box.At(Offset, Size).Contains(own);

    protected override void OnEnabled() => Stage.HitBoxes.Add(this);

    protected override void OnDisabled() => Stage.HitBoxes.Remove(this);
}

/// <summary>The enabled hit boxes of a stage. Queries fill the caller's buffer, and drop what doesn't fit.</summary>
public sealed class HitBoxes
{
    readonly List<HitBox> boxes = [];

    internal HitBoxes() { }

    /// <summary>Finds the boxes at a point of the world, by a mask of layers, and returns how many.</summary>
    public int At(Vector2 world, uint layers, Span<HitBox> found)
    {
        var count = 0;
        foreach (var box in boxes)
        {
            if (count == found.Length) break;
            if (!box.IsGone && (box.Object.Layer & layers) != 0 && box.Contains(world)) found[count++] = box;
        }
        return count;
    }

    /// <summary>Finds the boxes that reach into an upright rectangle; a turned one counts with the upright rectangle around it.</summary>
    public int In(Box area, uint layers, Span<HitBox> found)
    {
        var count = 0;
        foreach (var box in boxes)
        {
            if (count == found.Length) break;
            if (!box.IsGone && (box.Object.Layer & layers) != 0 && box.Bounds.Overlaps(area)) found[count++] = box;
        }
        return count;
    }

    internal void Add(HitBox box) => boxes.Add(box);

    internal void Remove(HitBox box) => boxes.Remove(box);
}
