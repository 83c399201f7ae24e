using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Shell;

/// <summary>What the menu opens with.</summary>
public enum ScreenType
{
    Main,
    Daily,
    LiveOpsWin,
    LiveOpsGame,
    Tournaments,
}

/// <summary>Goes from one scene to another.</summary>
public static class CorvaneSceneManager
{
    public const string MenuScene = "MenuScene";
    public const string GameScene = "GameScene";

    /// <summary>The screen that the menu opens when it is next loaded.</summary>
    public static ScreenType DefaultScreenType
    {
        get => Stage.Current.Get<NextScreen>().Type;
        set => Stage.Current.Get<NextScreen>().Type = value;
    }

    public static bool IsCurrentScene(string name) => Stage.Current.Scenes.Active.Name == name;

    /// <summary>Goes to the scene while the white sheet covers the change.</summary>
    public static void FadeToScene(string name) => WhiteUI.Instance!.FadeIn(() =>
    {
        LoadScene(name);
        WhiteUI.Instance!.FadeOut();
    });

    /// <summary>Closes all windows and loads the scene in place of the present one.</summary>
    public static void LoadScene(string name)
    {
        ProjectContext.GetInstance<WindowsManager>().Alive()?.CloseAll();
        Stage.Current.Scenes.Load(name);
    }

    sealed class NextScreen
    {
        public ScreenType Type { get; set; }
    }
}
