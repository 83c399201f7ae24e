using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>What the settings and their option screens ask of the scene that they are opened in.</summary>
public interface ISettingsHost
{
    /// <summary>Whether the number of suits applies to what is played here.</summary>
    bool CanChooseSuits { get; }

    /// <summary>Tells the screen below where the player comes back from.</summary>
    void SetPlacement(string placement);

    /// <summary>Closes everything above the main screen or the game screen.</summary>
    void ReturnToScreen(IWindowTransition? transition);

    void StartTutorial();

    /// <summary>Starts a new game, as the carried Vegas total has been reset.</summary>
    void StartOver(string placement);
}
