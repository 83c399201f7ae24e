using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Shell;

/// <summary>Changes between the menu scene and the game scene.</summary>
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

    public static string CurrentScene => Scenes.Active.Name;

    /// <summary>1 in the menu, 2 in a deal, and 0 while neither is loaded.</summary>
    public static int CurrentSceneIndex => CurrentScene switch { MenuScene => 1, GameScene => 2, _ => 0 };

    static Scenes Scenes => Stage.Current.Scenes;

    public static bool IsCurrentScene(string name) => CurrentScene == name;

    /// <summary>Returns the loaded scene of that name, or null.</summary>
    public static Scene? GetSceneByName(string name) => Scenes.Loaded.FirstOrDefault(scene => scene.Name == name);

    /// <summary>Goes to the scene while the white overlay covers the change.</summary>
    public static void FadeToScene(string name)
    {
        var white = WhiteUI.Instance ?? throw new InvalidOperationException("The game has not started.");
        white.FadeIn(() =>
        {
            LoadScene(name);
            white.FadeOut();
        });
    }

    /// <summary>Closes the current scene's windows, and loads a scene in its place or on top of it when the next frame begins.</summary>
    /// <returns>The change, which can be waited for.</returns>
    public static SceneChange LoadScene(string name, bool onTop = false)
    {
        Scenes.Active.Root.GetBelow<WindowsManager>()?.CloseAll();
        return onTop ? Scenes.LoadOnTop(name) : Scenes.Load(name);
    }

    sealed class NextScreen
    {
        public ScreenType Type { get; set; }
    }
}
