using Corvane.Stages;
using Corvane.Tournaments;
using Corvane.Ui;

namespace Corvane.Game.Adapters;

/// <summary>The game's handle on the tournaments, bound only while they are switched on. It delays their popups until a suitable screen is shown.</summary>
/// <param name="controller">The module.</param>
/// <param name="windows">The module's window manager.</param>
/// <param name="canShowPopUpOnScreen">Whether a popup may open over what the game shows now.</param>
/// <param name="ui">Names the screen that the player comes from.</param>
public sealed class TournamentsWrapper(
    TournamentsController controller, WindowsManager windows, Func<bool> canShowPopUpOnScreen, ITournamentsUiAdapter ui)
    : IResultsTournament
{
    /// <summary>What the game's analytics calls the leaderboards.</summary>
    public const string TournamentsScreenId = "tournament_screen";

    RequestedPopUpType? waitingPopUp;

    public TournamentsController TournamentsController => controller;

    public WindowsManager WindowsManager => windows;

    public bool HasActiveAndVisibleTournament => controller.HasActiveAndVisibleTournament;

    /// <summary>Whether the calibration screen or the leaderboards are open.</summary>
    public bool IsScreenOpen => windows.IsOpened<TournamentsLeaderboardsScreenController>() || windows.IsOpened<TournamentsCalibrationScreenController>();

    /// <summary>Opens the tournament from the menu or from a deal, as its banner would; returns false while there is none.</summary>
    public bool OpenCurrentTournament() => IsScreenOpen || controller.OpenCurrentTournamentInfoScreen();

    /// <summary>Opens the tournament's screen in a menu that has just been loaded; returns false if there is nothing to show.</summary>
    public bool OpenTournaments()
    {
        if (!HasActiveAndVisibleTournament || controller.CurrentTournament is not { HasScreen: true }) return false;
        if (!IsScreenOpen) controller.OpenTournamentScreen(ui.GetCurrentScreenId());
        return true;
    }

    public AbstractWidgetController AddWidget(SceneObject column, Action seeAllClicked) => TournamentsWidgetController.AddTo(column, controller, seeAllClicked);

    /// <summary>Shows a popup now, or lets it wait for <see cref="ShowPendingPopUp"/>.</summary>
    public void OnShowPopUpRequested(RequestedPopUpType type)
    {
        waitingPopUp = type;
        ShowPendingPopUp();
    }

    public void ShowPendingPopUp()
    {
        if (waitingPopUp is not { } type || !canShowPopUpOnScreen()) return;
        waitingPopUp = null;
        controller.ShowPendingPopUp(type);
    }
}
