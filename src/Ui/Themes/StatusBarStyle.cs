namespace Corvane.Ui;

/// <summary>The styles of the system's status bar.</summary>
public enum StatusBarStyle
{
    Default,
    Light,
    Dark,
}
