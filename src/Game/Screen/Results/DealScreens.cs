/*
 * Passes the requests of a deal's end on to the providers of the game screen and the results, and
 * keeps no state of its own.
 */
using Corvane.Game.Session;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>The game screen and the results, as the end of a deal uses them.</summary>
public sealed class DealScreens(GameScreenProvider gameScreens, WinScreenProvider winScreens) : IDealScreens
{
    public void WhenUncovered(Action then) => gameScreens.WhenUncovered(then);

    /// <summary>
    /// Without a current game screen there is nothing to hide, and the call does nothing.
    /// </summary>
    public void HideHud() => gameScreens.CurrentGameScreen?.HideUI(instant: true, null);

    public void PrepareForResults()
    {
        // The HUD comes back at once, undoing HideHud, before reopening the game screen is
        // blocked.
        gameScreens.CurrentGameScreen?.ShowUI(instant: true, null);
        gameScreens.BlockGameScreenReopen();
    }

    public void OpenWinScreen() => winScreens.OpenWinScreen();

    public void BackToGameScreen(IWindowTransition? transition) => gameScreens.BackToGameScreen(transition, out _);
}
