using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>How the screens of the menu scene start and continue games.</summary>
public interface IMenuScene
{
    /// <summary>Starts a game for the main screen, which takes no more input from then on.</summary>
    void StartNewGame(GameMode mode, string placement);

    void StartNewDefaultModeGame(string placement);

    /// <summary>Starts a game: the tutorial as from the settings, the daily deal of the date that was selected last.</summary>
    void StartGame(GameMode mode, string placement);

    /// <summary>Goes on with the game of the default mode that was left.</summary>
    void ContinueGame();
}
