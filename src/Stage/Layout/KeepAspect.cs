namespace Corvane.Stages;

/// <summary>Keeps the proportions of its object.</summary>
public sealed class KeepAspect : Arranger
{
    AspectBy by;
    float ratio = 1;

    public AspectBy By { get => by; set => Set(ref by, value); }

    /// <summary>Width divided by height.</summary>
    public float Ratio { get => ratio; set => Set(ref ratio, value); }

    internal override void Shape(Axis axis)
    {
        if (by is AspectBy.Width or AspectBy.Height)
        {
            if (axis == Axis.Vertical && by == AspectBy.Width) Object.SetLength(axis, Object.Width / ratio);
            else if (axis == Axis.Horizontal && by == AspectBy.Height) Object.SetLength(axis, Object.Height * ratio);
            if (by == AspectBy.Height) Check(Object.Height * ratio);
            return;
        }
        var room = Object.Parent?.Size ?? default;
        var wideRoom = room.X > room.Y * ratio;
        var width = wideRoom == (by == AspectBy.Covering) ? room.X : room.Y * ratio;
        Object.SetLength(axis, axis == Axis.Horizontal ? width : width / ratio);
        Check(width);
    }

    /// <summary>A width that follows from a height is only right in the next round, as widths come first.</summary>
    void Check(float width)
    {
        if (Math.Abs(Object.Width - width) > 0.01f) Stage.Changes.Layout(Object);
    }
}
