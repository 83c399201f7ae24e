using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.App;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Tournaments;

namespace Corvane.DevTools;

/// <summary>Starts the real game with the developer's scenes and the strip that leads to them.</summary>
public static class DevToolsApp
{
    /// <summary>The window's title, which also names the player folder.</summary>
    public const string Title = "Corvane Spider Developer Tools";

    public static void Start(Stage stage, TournamentsServerLink? tournaments = null) =>
        Create(stage, tournaments).Begin(() => stage.Scenes.Load(TestScene.Name));

    /// <summary>Makes the game's services, the scenes and the strip, and opens no scene yet.</summary>
    public static ProjectContextCorvane Create(Stage stage, TournamentsServerLink? tournaments = null)
    {
        stage.Screen.TopBarHeight = DevStrip.Height;
        var root = CorvaneApp.Create(stage, new PluginAnalytics(), tournaments);
        stage.Scenes.Add(TestScene.Name, TestScene.Build);
        stage.Scenes.Add(GameEditorScene.Name, GameEditorScene.Build);

        var strip = DevStrip.Create(stage);
        strip.AddScene("Game", CorvaneApp.OpenFirstScene, CorvaneSceneManager.MenuScene, CorvaneSceneManager.GameScene);
        strip.AddScene("Test scene", () => LeaveFor(TestScene.Name), TestScene.Name);
        strip.AddScene("Editor", () => LeaveFor(GameEditorScene.Name), GameEditorScene.Name);
        strip.AddAction("Tournament", () => OpenTournament(strip));
        DebugPanels.AddTo(strip, root);
        stage.Host.MayClose = () => MayClose(strip);
        return root;
    }

    /// <summary>Returns false, and asks, while the editor has unsaved changes. They outlive its scene, but not the program.</summary>
    static bool MayClose(DevStrip strip)
    {
        // A value that is still being typed counts.
        strip.Stage.Input.Focus = null;
        if (GameEditorController.FindUnsaved(strip.Stage) is not { } document) return true;

        var host = strip.Stage.Host;
        DiscardQuestion.Ask(strip.Overlay, document, () =>
        {
            host.MayClose = null;
            host.Close();
        });
        return false;
    }

    /// <summary>Goes to a scene of the tools. A deal of the game is saved first, as on the way to the menu.</summary>
    static void LeaveFor(string scene)
    {
        ProjectContext.GetInstance<GameSaveScheduler>()?.RequestGameSave(instant: true);
        ProjectContext.Require<AdsManagerCorvane>().HideBanner();
        var gameMode = ProjectContext.Require<GameModeProvider>();
        gameMode.SetGameMode(gameMode.DefaultGameMode);
        CorvaneSceneManager.LoadScene(scene);
    }

    /// <summary>The tournament's screens lead back to the main screen. So outside a deal the menu is reloaded first, which closes all others.</summary>
    static void OpenTournament(DevStrip strip)
    {
        if (ProjectContext.GetInstance<TournamentsWrapper>() is not { } tournaments)
        {
            strip.Say("Tournaments are off. Start the program with --tournaments.");
            return;
        }
        if (tournaments.IsScreenOpen || CorvaneSceneManager.IsCurrentScene(CorvaneSceneManager.GameScene)) Open();
        else strip.Stage.Scenes.Load(CorvaneSceneManager.MenuScene).Done += _ => Open();

        void Open()
        {
            if (!tournaments.OpenCurrentTournament()) strip.Say("No tournament is running, or it has not loaded yet.");
        }
    }
}
