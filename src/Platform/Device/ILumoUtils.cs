using Corvane.Ui;

namespace Corvane.Platform;

/// <summary>The states of the rate dialog.</summary>
public enum RateDialogState
{
    shown,
    closed,
    rated,
    canceled,
}

/// <summary>Small services of the device.</summary>
public interface ILumoUtils
{
    event Action<RateDialogState>? RateDialogStateChanged;

    /// <summary>Raised with the player's answer whether the game may show notifications.</summary>
    event Action<bool>? RequestForNotificationsResult;

    StatusBarStyle StatusBar { get; set; }

    /// <summary>Whether the status bar was last shown, not hidden.</summary>
    bool IsStatusBarShowLastInvoke { get; }

    /// <summary>Starts the services, once.</summary>
    void Initialize();

    /// <summary>Asks the player to rate the game; false when they won't be asked.</summary>
    bool ShowRateDialog(int delayMilliseconds);

    void ShowStatusBar();

    void HideStatusBar();

    /// <summary>Tells the ads plug-in which screen is open.</summary>
    void SetActiveScreenToModule(string screenId, bool toLowerCase);

    /// <summary>The device's language, like "de-DE".</summary>
    string GetLocalizationCode();

    void RequestPermissionForNotifications();

    /// <summary>The free disk space for the player's files.</summary>
    long GetAvailableDiskMemoryBytes();
}
