namespace Corvane.Ui;

/// <summary>Holds the id of the screen on top, whichever window manager shows it.</summary>
public interface IWindowsInfoProvider
{
    /// <summary>Null until a screen has opened. Setting it also tells the ads plug-in.</summary>
    string? CurrentScreenId { get; set; }

    /// <summary>Tells the ads plug-in the current screen again.</summary>
    void SetActiveScreenToModule();
}
