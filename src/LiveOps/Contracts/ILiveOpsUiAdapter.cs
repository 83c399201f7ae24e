namespace Corvane.LiveOps;

/// <summary>Why an event cannot be opened.</summary>
public enum LiveOpsAlertPopupType
{
    NoInternet,
    NoDiskSpace,
    SomethingWrong,
}

/// <summary>The game's windows around those of the module.</summary>
public interface ILiveOpsUiAdapter
{
    /// <summary>Raised when the game wants the module's topmost window closed.</summary>
    event Action? HideLiveOpsUi;

    /// <summary>Raised with true when a popup of the game opens, with false when it closes.</summary>
    event Action<bool>? AppPopupStateChanged;

    void OpenStartScreen();

    void CloseStartScreen();

    /// <summary>Shows the loading screen while the event is not ready.</summary>
    void OpenLoadingScreen();

    /// <summary>Called when the current event has become ready.</summary>
    void ReadyToShowEvent();

    void OpenAlertPopup(LiveOpsAlertPopupType alertPopupType);
}
