namespace Corvane.Ui;

/// <summary>Lets a screen choose the style of the device's status bar.</summary>
public interface IUiUtilsAdapter
{
    StatusBarStyle StatusBarStyle { get; set; }
}
