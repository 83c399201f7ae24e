using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Ui;

namespace Corvane.Game.App;

/// <summary>Reports and counts the windows that the menu and the game scene open.</summary>
sealed class WindowTracker(EventManagerCorvane events, ScreenOpenedCountProvider openings, CurrentUIPlacementProvider placements)
{
    public void OnWindowOpened(IWindowController window, bool countsAlerts)
    {
        if (window is not ICountedWindow { AllowAnalytics: true }) return;
        var placement = placements.CurrentUIPlacement;
        if (window is IReportedScreen) events.SendScreenDisplay(window.ScreenId, placement);
        if (window is SettingsScreenVc) events.SendSettingsDisplay(placement);
        if (window is IReportedAlert) events.SendAlertDisplay(window.ScreenId, placement);
        if (window is not IReportedAlert || countsAlerts) openings.IncreaseOpeningsNumberForScreen(window.ScreenId);
    }

    /// <summary>Reports the screen that the player finds on coming back from the background.</summary>
    public void OnResumed(string screenId) => events.SendScreenDisplay(screenId, "background");
}
