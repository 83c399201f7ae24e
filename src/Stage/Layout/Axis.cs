namespace Corvane.Stages;

/// <summary>A direction in which a rectangle has a length.</summary>
public enum Axis
{
    Horizontal,
    Vertical,
}
