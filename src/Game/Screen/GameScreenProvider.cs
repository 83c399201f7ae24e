using Corvane.Game.Table;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Opens the game screen of a scene, and brings the player back to it.</summary>
public sealed class GameScreenProvider(WindowsManager windows) : IGameScreenProvider
{
    /// <summary>The game screen, and all that may lie over it.</summary>
    public static UiSceneSettings Templates => new UiSceneSettings()
        .Add(GameScreenVc.Build)
        .Add(GameMenuVc.Build)
        .Add(LumoPopupView.Build);

    /// <summary>The game screen that was opened last.</summary>
    public IGameScreen? CurrentGameScreen { get; private set; }

    /// <param name="placement">Where the player comes from.</param>
    public IGameScreen OpenGameScreen(string placement) => CurrentGameScreen = windows.Open<GameScreenVc, string>(placement);

    /// <summary>Closes whatever lies over the game screen.</summary>
    /// <param name="transition">How the screen on top leaves.</param>
    /// <param name="screenChanged">Whether a new game screen had to be opened, around which the table must be fitted anew.</param>
    public void BackToGameScreen(IWindowTransition? transition, out bool screenChanged)
    {
        screenChanged = CurrentGameScreen == null;
        if (screenChanged)
            OpenGameScreen("back");
        else
            windows.BackToSelectWindow<GameScreenVc>(transition);
    }
}
