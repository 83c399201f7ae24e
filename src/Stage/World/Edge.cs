namespace Corvane.Stages;

/// <summary>An edge of a rectangle.</summary>
public enum Edge
{
    Left,
    Right,
    Top,
    Bottom,
}
