/*
 * Sends the tutorial's analytics events and sets the current screen id to match what covers the
 * deal. TutorialVc calls OnOpened when it is created, OnStarted once the first step has been taken
 * and OnFinished after the last popup is shown, so the id goes from the popup to the game screen
 * and back.
 */
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Tells analytics what the tutorial's panel shows and what the player does there.</summary>
public sealed class TutorialReports(
    EventManagerCorvane events, CurrentUIPlacementProvider placements, ScreenOpenedCountProvider openings, IWindowsInfoProvider windowsInfo)
{
    const string Type = "main", PopupScreenId = "tutorial_popup";
    const int FinishStep = 7;

    string Placement => placements.CurrentUIPlacement;

    public void OnOpened()
    {
        openings.IncreaseOpeningsNumberForScreen("tutorial");
        windowsInfo.CurrentScreenId = PopupScreenId;
    }

    /// <param name="step">0 for the start popup, otherwise the number of the text.</param>
    public void OnShown(int step) => events.SendTutorialDisplay(Type, Placement, GetScreenParam(step));

    public void OnAction(int step, string action) => events.SendTutorialAction(Type, GetScreenParam(step), Placement, action);

    public void OnStarted() => windowsInfo.CurrentScreenId = GameScreen.Id;

    public void OnFinished()
    {
        windowsInfo.CurrentScreenId = PopupScreenId;
        events.SendTutorialFinish(Placement);
    }

    /// <summary>
    /// TutorialVc reports texts 1 to 6 as shown, so from there 7 can arrive only through OnAction.
    /// </summary>
    static string GetScreenParam(int step) => step switch
    {
        0 => "start_window",
        FinishStep => "finish_window",
        _ => $"tutorial_step_{step}",
    };
}
