using System.Numerics;

namespace Corvane.Stages;

/// <summary>The object's transform: a rectangle anchored to its parent's rectangle. Up is positive, angles grow counter-clockwise.</summary>
public sealed partial class SceneObject
{
    static readonly Vector2 Middle = new(0.5f, 0.5f);

    Vector2 anchorMin = Middle, anchorMax = Middle, pivot = Middle, position, growth, scale = Vector2.One;
    float angle, turn;

    /// <summary>The canvas on this object, if it has one.</summary>
    internal Canvas? Canvas { get; set; }

    /// <summary>The canvases attached to this object's camera.</summary>
    internal List<SceneObject>? Carried { get; set; }

    bool fresh;
    Vector2 size, local;
    Matrix3x2 world = Matrix3x2.Identity;

    /// <summary>The anchor of the lower left corner in the parent: 0, 0 is the parent's lower left, 1, 1 its upper right.</summary>
    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Set(ref anchorMin, value, true);
    }

    /// <summary>The anchor of the upper right corner in the parent.</summary>
    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Set(ref anchorMax, value, true);
    }

    /// <summary>Both anchors, for an object that keeps its size; reads the lower left one.</summary>
    public Vector2 Anchor
    {
        get => anchorMin;
        set => (AnchorMin, AnchorMax) = (value, value);
    }

    /// <summary>The point of the own rectangle that is placed, and around which it turns and scales.</summary>
    public Vector2 Pivot
    {
        get => pivot;
        set => Set(ref pivot, value, true);
    }

    /// <summary>The pivot's distance from the anchors.</summary>
    public Vector2 Position
    {
        get => position;
        set => Set(ref position, value, false);
    }

    public float X
    {
        get => position.X;
        set => Position = position with { X = value };
    }

    public float Y
    {
        get => position.Y;
        set => Position = position with { Y = value };
    }

    /// <summary>How much larger the rectangle is than the space between its anchors.</summary>
    public Vector2 Growth
    {
        get => growth;
        set => Set(ref growth, value, true);
    }

    /// <summary>The measured size; writing it keeps the anchors.</summary>
    public Vector2 Size
    {
        get
        {
            Measure();
            return size;
        }
        set => Growth = value - ParentSize * (anchorMax - anchorMin);
    }

    public float Width
    {
        get => Size.X;
        set => Size = new(value, Size.Y);
    }

    public float Height
    {
        get => Size.Y;
        set => Size = new(Size.X, value);
    }

    /// <summary>The distance of the lower left corner from its anchor.</summary>
    public Vector2 LowerLeft
    {
        get => position - growth * pivot;
        set
        {
            var upperRight = UpperRight;
            Growth = upperRight - value;
            Position = value + growth * pivot;
        }
    }

    /// <summary>The distance of the upper right corner from its anchor.</summary>
    public Vector2 UpperRight
    {
        get => position + growth * (Vector2.One - pivot);
        set
        {
            var lowerLeft = LowerLeft;
            Growth = value - lowerLeft;
            Position = lowerLeft + growth * pivot;
        }
    }

    /// <summary>The own rectangle around the pivot.</summary>
    public Box Bounds => new(-Size * pivot, Size * (Vector2.One - pivot));

    public Vector2 Scale
    {
        get => scale;
        set => Set(ref scale, value, false);
    }

    /// <summary>Rotation in degrees, counter-clockwise.</summary>
    public float Angle
    {
        get => angle;
        set
        {
            if (angle == value) return;
            angle = value;
            Moved();
        }
    }

    /// <summary>Rotation about the vertical axis in degrees, as a card turns over: at 90 the object is seen from its edge.</summary>
    public float Turn
    {
        get => turn;
        set
        {
            if (turn == value) return;
            turn = value;
            Moved();
        }
    }

    /// <summary>The pivot's place relative to the parent's pivot.</summary>
    public Vector2 LocalPosition
    {
        get
        {
            Measure();
            return local;
        }
        set => Position = value - AnchorPoint;
    }

    /// <summary>The pivot's place in the world.</summary>
    public Vector2 WorldPosition
    {
        get => World.Translation;
        set => LocalPosition = Parent == null ? value : Parent.ToLocal(value);
    }

    public float WorldAngle
    {
        get => (Parent?.WorldAngle ?? 0) + angle;
        set => Angle = value - (Parent?.WorldAngle ?? 0);
    }

    public Vector2 WorldScale
    {
        get => (Parent?.WorldScale ?? Vector2.One) * scale;
        set
        {
            var above = Parent?.WorldScale ?? Vector2.One;
            Scale = new(above.X == 0 ? 0 : value.X / above.X, above.Y == 0 ? 0 : value.Y / above.Y);
        }
    }

    /// <summary>The direction that is up for this object, in the world.</summary>
    public Vector2 Up => Vector2.Normalize(Vector2.TransformNormal(Vector2.UnitY, World));

    /// <summary>From the own space (around the pivot) to the world.</summary>
    public Matrix3x2 World
    {
        get
        {
            Measure();
            return world;
        }
    }

    public Vector2 ToWorld(Vector2 point) => Vector2.Transform(point, World);

    public Vector2 ToLocal(Vector2 worldPoint) =>
        TryToLocal(worldPoint, out var point) ? point : Vector2.Zero;

    /// <summary>Converts a world point to local space; returns false for an object that is scaled to nothing, or seen from its edge.</summary>
    internal bool TryToLocal(Vector2 worldPoint, out Vector2 point)
    {
        var answer = Matrix3x2.Invert(World, out var inverse);
        point = answer ? Vector2.Transform(worldPoint, inverse) : default;
        return answer;
    }

    /// <summary>Writes the corners in the world: lower left, upper left, upper right, lower right.</summary>
    public void GetCorners(Span<Vector2> corners)
    {
        var (min, max, matrix) = (Bounds.Min, Bounds.Max, World);
        corners[0] = Vector2.Transform(min, matrix);
        corners[1] = Vector2.Transform(new(min.X, max.Y), matrix);
        corners[2] = Vector2.Transform(max, matrix);
        corners[3] = Vector2.Transform(new(max.X, min.Y), matrix);
    }

    /// <summary>The smallest upright rectangle around the object in the world, or in the space of another object.</summary>
    public Box BoundsIn(SceneObject? space = null)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        GetCorners(corners);
        if (space != null)
            foreach (ref var corner in corners)
                corner = space.ToLocal(corner);
        return Box.Around(corners);
    }

    /// <summary>Fills the parent, but for these distances from its edges.</summary>
    public SceneObject Fill(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        (AnchorMin, AnchorMax) = (Vector2.Zero, Vector2.One);
        (LowerLeft, UpperRight) = (new(left, bottom), new(-right, -top));
        return this;
    }

    /// <summary>Keeps a distance from one edge of the parent, and a size along that direction.</summary>
    public void Inset(Edge edge, float distance, float length)
    {
        var across = edge is Edge.Left or Edge.Right;
        var far = edge is Edge.Right or Edge.Top;
        var anchor = far ? 1f : 0f;
        var at = far ? -distance - length * (1 - (across ? pivot.X : pivot.Y)) : distance + length * (across ? pivot.X : pivot.Y);
        if (across)
        {
            (AnchorMin, AnchorMax) = (anchorMin with { X = anchor }, anchorMax with { X = anchor });
            (Growth, Position) = (growth with { X = length }, position with { X = at });
        }
        else
        {
            (AnchorMin, AnchorMax) = (anchorMin with { Y = anchor }, anchorMax with { Y = anchor });
            (Growth, Position) = (growth with { Y = length }, position with { Y = at });
        }
    }

    Vector2 ParentSize => Parent?.Size ?? Vector2.Zero;

    Vector2 AnchorPoint => Parent is not { } parent
        ? Vector2.Zero
        : parent.Size * (anchorMin + (anchorMax - anchorMin) * pivot - parent.pivot);

    void Set(ref Vector2 field, Vector2 value, bool reshapes)
    {
        if (field == value) return;
        field = value;
        Moved();
        if (reshapes) Stage.Changes.Layout(this);
    }

    /// <summary>Invalidates the cached transform.</summary>
    internal void Moved()
    {
        if (!fresh) return;
        Stage.Changes.Picture();
        Stale();
    }

    void Stale()
    {
        if (!fresh) return;
        fresh = false;
        foreach (var child in children) child.Stale();
        if (Carried == null) return;
        foreach (var canvas in Carried) canvas.Stale();
    }

    void Measure()
    {
        if (fresh) return;
        fresh = true;
        if (Canvas is { Camera: not null } canvas)
        {
            (size, world) = (canvas.UnitSize, canvas.Place);
            local = world.Translation;
            return;
        }
        size = ParentSize * (anchorMax - anchorMin) + growth;
        local = AnchorPoint + position;
        var x = turn == 0 ? scale.X : scale.X * MathF.Cos(turn * MathF.PI / 180);
        if (angle == 0)
        {
            world = new Matrix3x2(x, 0, 0, scale.Y, local.X, local.Y);
        }
        else
        {
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            world = new Matrix3x2(x * cos, x * sin, -scale.Y * sin, scale.Y * cos, local.X, local.Y);
        }
        if (Parent != null) world *= Parent.World;
    }
}
