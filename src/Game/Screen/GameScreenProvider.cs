using Corvane.Game.Menus;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Opens the game screen of a scene, and knows it for those who need its place.</summary>
public sealed class GameScreenProvider(WindowsManager windows)
{
    /// <summary>The game screen, and all that may lie over it.</summary>
    public static UiSceneSettings Templates => new UiSceneSettings()
        .Add(GameScreenVc.Build)
        .Add(GameMenuVc.Build)
        .Add(CustomizationScreenVc.Build)
        .Add(NoMovesVc.Build)
        .Add(LumoPopupView.Build);

    /// <summary>The game screen that was opened last.</summary>
    public IGameScreen? CurrentGameScreen { get; private set; }

    public void OpenGameScreen() => CurrentGameScreen = windows.Open<GameScreenVc>();
}
