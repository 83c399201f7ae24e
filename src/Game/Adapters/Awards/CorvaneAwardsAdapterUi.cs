using Corvane.Awards;
using Corvane.Core;
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Adapters;

/// <summary>What the menu does when the awards screen comes and goes: it reports both, and on a phone makes room.</summary>
public sealed class CorvaneAwardsAdapterUi(
    IDeviceTypeProvider device,
    EventManagerCorvane events,
    ScreenOpenedCountProvider openings,
    IWindowsInfoProvider windowsInfo,
    MainScreenFeatures mainScreen) : IAwardsAdapterUi
{
    const string AwardsScreenId = "trophy_room", MainScreenId = "main_screen";

    public event Action? OnExitRequested;

    /// <summary>The manager of the present menu scene.</summary>
    public WindowsManager? WindowsManager { get; set; }

    public bool IsAwardsOpened { get; private set; }

    /// <summary>The main screen on a phone, where the awards screen covers it whole.</summary>
    IWindowController? CoveredWindow => device.IsTablet() ? null : WindowsManager.Alive()?.GetTop();

    public void RequestAwardsExit() => OnExitRequested?.Invoke();

    public void OnAwardsOpened()
    {
        IsAwardsOpened = true;
        CoveredWindow?.Hide(beforePopup: false, playAnimation: true, null);
        ReportScreen(AwardsScreenId, placement: MainScreenId);
    }

    public void OnAwardsStartClosing(ICloseAwardsSceneReason? reason)
    {
        events.SendScreenAction(AwardsScreenId, "done");
        IsAwardsOpened = false;
        CoveredWindow?.Show(playAnimation: false, null);
    }

    public void OnSceneClosed(ICloseAwardsSceneReason? reason)
    {
        mainScreen.Screen?.SetTouchBlockerActive(false);
        ReportScreen(MainScreenId, placement: AwardsScreenId);
    }

    void ReportScreen(string screenId, string placement)
    {
        openings.IncreaseOpeningsNumberForScreen(screenId);
        events.SendScreenDisplay(screenId, placement);
        windowsInfo.CurrentScreenId = screenId;
    }
}
