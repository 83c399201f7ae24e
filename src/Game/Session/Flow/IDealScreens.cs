using Corvane.Ui;

namespace Corvane.Game.Session;

/// <summary>What <see cref="DealFlow"/> asks of the screens over the table.</summary>
public interface IDealScreens
{
    /// <summary>Calls back as soon as no window covers the game screen, which may be at once.</summary>
    void WhenUncovered(Action then);

    /// <summary>Hides the game screen's numbers and buttons at once.</summary>
    void HideHud();

    /// <summary>Shows them again, and keeps the game screen from being replaced when the device turns.</summary>
    void PrepareForResults();

    /// <summary>Opens the results of the deal's mode.</summary>
    void OpenWinScreen();

    /// <summary>Closes the screens that lie over the game screen.</summary>
    void BackToGameScreen(IWindowTransition? transition);
}
