using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.LiveOps;
using Corvane.Ui;

namespace Corvane.Game.Adapters;

/// <summary>Opens and closes the menu's windows around those of the events.</summary>
/// <param name="mainScreen">Reaches the main screen.</param>
/// <param name="events">Hears of the screens that the player sees.</param>
/// <param name="openings">Counts them.</param>
/// <param name="placements">Learns where the player comes from.</param>
/// <param name="statusBar">Follows the screen's colours.</param>
/// <param name="audio">Plays the clicks.</param>
/// <param name="alertOf">Makes the message that says why an event can't be opened.</param>
/// <param name="liveOps">Returns the module, which is made after its adapters.</param>
public sealed class CorvaneLiveOpsUiAdapter(
    MainScreenFeatures mainScreen, EventManagerCorvane events, ScreenOpenedCountProvider openings, CurrentUIPlacementProvider placements,
    StatusBarProvider statusBar, AudioManager audio, Func<LiveOpsAlertPopupType, WindowsManager, LumoPopupData> alertOf,
    Func<LiveOpsController> liveOps) : ILiveOpsUiAdapter
{
    public const string LiveopsScreenId = "event";

    const string MainScreenId = "main_screen";

    public event Action? HideLiveOpsUi;

    /// <summary>Never raised: no popup of the game opens over an event's screen.</summary>
    public event Action<bool>? AppPopupStateChanged { add { } remove { } }

    /// <summary>The window manager of the menu scene that was loaded last.</summary>
    public WindowsManager? WindowsManager { get; set; }

    public bool IsLoadingScreenOpened { get; private set; }

    public void OpenStartScreen()
    {
        placements.CurrentUIPlacement = LiveopsScreenId;
        mainScreen.Screen?.Open();
        statusBar.SetStyle(StatusBarStyle.Dark);
    }

    public void CloseStartScreen()
    {
        mainScreen.Screen?.Close();
        statusBar.SetStyle(StatusBarStyle.Light);
        ReportOpened(MainScreenId);
        events.SendScreenAction(MainScreenId, LiveopsScreenId);
    }

    /// <summary>Counts and reports an opening of the event screen.</summary>
    public void ReportOpened(string placement)
    {
        openings.IncreaseOpeningsNumberForScreen(LiveopsScreenId);
        events.SendScreenDisplay(LiveopsScreenId, placement);
    }

    public void OpenLoadingScreen()
    {
        IsLoadingScreenOpened = true;
        WindowsManager?.Open<LoadingScreen, Action?>(() =>
        {
            audio.PlaySound(SoundType.ButtonClick);
            IsLoadingScreenOpened = false;
        });
    }

    public void ReadyToShowEvent()
    {
        if (!IsLoadingScreenOpened) return;
        WindowsManager?.CloseAll();
        if (liveOps().CurrentEvent is { State: LiveOpsEventState.Started }) liveOps().OpenLiveOpsFromBanner();
        else OpenStartScreen();
    }

    public void OpenAlertPopup(LiveOpsAlertPopupType alertPopupType)
    {
        if (WindowsManager is not { } windows) return;
        var alert = alertOf(alertPopupType, windows);
        alert = alert with { Button1Data = WithClick(alert.Button1Data), Button2Data = alert.Button2Data is { } second ? WithClick(second) : null };
        windows.Open<LumoPopupController, LumoPopupData>(alert, isPopup: true);
        windows.OnEscape = alert.Button1Data.ButtonClick;
    }

    public void ForceHideLiveOpsUi() => HideLiveOpsUi?.Invoke();

    LumoPopupButtonData WithClick(LumoPopupButtonData button) =>
        button.ButtonClick == null ? button : button with { ButtonClick = button.ButtonClick + (() => audio.PlaySound(SoundType.ButtonClick)) };
}
