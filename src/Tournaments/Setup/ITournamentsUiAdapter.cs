namespace Corvane.Tournaments;

/// <summary>The game's screens around those of the tournament.</summary>
public interface ITournamentsUiAdapter
{
    /// <summary>Raised when the game wants the module's topmost window closed.</summary>
    event Action? HideTournamentsUi;

    /// <summary>Shows the game's main screen after a tournament screen has closed.</summary>
    void OpenStartScreen();

    /// <summary>Makes room for a tournament screen. Returns false if that takes a change of scene, after which the game opens the screen itself.</summary>
    bool CloseStartScreen();

    /// <summary>Returns the id of the game's present screen, or "".</summary>
    string GetCurrentScreenId();
}
