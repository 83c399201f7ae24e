namespace Corvane.Stages;

/// <summary>How a length follows what is inside.</summary>
public enum FitTo
{
    Nothing,
    Min,
    Preferred,
}

/// <summary>Gives its object the size that its content asks for.</summary>
public sealed class Fit : Arranger
{
    FitTo width, height;

    public FitTo Width { get => width; set => Set(ref width, value); }
    public FitTo Height { get => height; set => Set(ref height, value); }

    /// <summary>The parent's layout, which runs next, needs this length.</summary>
    internal override void Measure(Axis axis) => Shape(axis);

    internal override void Shape(Axis axis)
    {
        var to = axis == Axis.Horizontal ? width : height;
        if (to == FitTo.Nothing) return;
        var wish = Object.GetWish(axis);
        Object.SetLength(axis, to == FitTo.Min ? wish.Min : wish.Preferred);
    }
}

/// <summary>How an object keeps its proportions.</summary>
public enum AspectBy
{
    /// <summary>The height follows the width.</summary>
    Width,

    /// <summary>The width follows the height.</summary>
    Height,

    /// <summary>As large as fits into the parent.</summary>
    Inside,

    /// <summary>The smallest size that covers the parent.</summary>
    Covering,
}
