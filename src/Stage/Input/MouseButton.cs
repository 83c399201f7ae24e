namespace Corvane.Stages;

/// <summary>A button of the mouse; a finger counts as the left one.</summary>
public enum MouseButton
{
    Left,
    Right,
    Middle,
}
