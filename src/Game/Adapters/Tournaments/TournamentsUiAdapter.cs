using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Tournaments;
using Corvane.Ui;

namespace Corvane.Game.Adapters;

/// <summary>Changes between the game's screens and those of the tournaments.</summary>
/// <remarks><paramref name="gameWindows"/> and <paramref name="openDeal"/> return those of the present scene, or null.</remarks>
public sealed class TournamentsUiAdapter(
    Func<WindowsManager?> gameWindows, Func<DealFlow?> openDeal, MainScreenFeatures mainScreen, EventManagerCorvane events,
    CurrentUIPlacementProvider placement, IUiUtilsAdapter statusBar, GameSceneOnlyModeProvider gameSceneOnly)
    : ITournamentsUiAdapter
{
    public event Action? HideTournamentsUi;

    public void OpenStartScreen()
    {
        statusBar.StatusBarStyle = StatusBarStyle.Dark;
        LeaveScreen(TournamentsWrapper.TournamentsScreenId, "back");
        mainScreen.Screen?.Open();
    }

    public bool CloseStartScreen()
    {
        if (openDeal() is { } deal)
        {
            deal.GoToMenu(ScreenType.Tournaments);
            return gameSceneOnly.GameSceneOnlyModeEnabled;
        }
        statusBar.StatusBarStyle = StatusBarStyle.Light;
        gameWindows()?.CloseAll();
        LeaveScreen("main_screen", "tournament");
        return true;
    }

    public string GetCurrentScreenId() => gameWindows()?.GetTop()?.ScreenId ?? "";

    public void CloseTournamentsUi() => HideTournamentsUi?.Invoke();

    /// <summary>Reports the action by which the player leaves a screen, and makes that screen the placement of the next one.</summary>
    public void LeaveScreen(string screenId, string action)
    {
        placement.CurrentUIPlacement = screenId;
        events.SendScreenAction(screenId, action);
    }
}
