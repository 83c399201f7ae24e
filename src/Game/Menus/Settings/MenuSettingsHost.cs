/*
 * Answers the settings' requests when they were opened over the main screen: placements go to that
 * screen, and new games and the tutorial start through the menu scene.
 */
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>The settings over the main screen.</summary>
public sealed class MenuSettingsHost(WindowsManager windows, IMenuScene scene, CorvaneAbTestsController groups, CurrentUIPlacementProvider placements)
    : ISettingsHost
{
    public bool CanChooseSuits => groups.NewLoop;

    /// <summary>
    /// The main screen may be inactive under the settings, so inactive ones are searched too;
    /// without one nothing is set.
    /// </summary>
    public void SetPlacement(string placement) => windows.Object.GetBelow<MainScreenViewController>(withInactive: true)?.SetPlacement(placement);

    public void ReturnToScreen(IWindowTransition? transition) => windows.BackToSelectWindow<MainScreenViewController>(transition);

    public void StartTutorial()
    {
        placements.CurrentUIPlacement = MainScreenViewController.MainScreenName;
        scene.StartNewGame(GameMode.Tutorial, "main_screen_new_game");
    }

    public void StartOver(string placement) => scene.StartNewDefaultModeGame(placement);
}
