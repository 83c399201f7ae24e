namespace Corvane.Ui;

/// <summary>The orientations that a window or a template serves.</summary>
[Flags]
public enum LumoScreenOrientation
{
    Nothing = 0,
    Portrait = 1,
    Landscape = 2,
    Everything = 3,
}
