using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.App;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Tournaments;

namespace Corvane.DevTools;

/// <summary>Starts the real game with the developer's scenes and the strip that leads to them.</summary>
public static class DevToolsApp
{
    /// <summary>The window's title, which also names the player folder.</summary>
    public const string Title = "Corvane Spider Developer Tools";

    public static void Start(Stage stage, TournamentsServerLink? tournaments = null) => Create(stage, tournaments).Begin(CorvaneApp.OpenFirstScene);

    /// <summary>Makes the game's services, the scenes and the strip, and opens no scene yet.</summary>
    public static ProjectContextCorvane Create(Stage stage, TournamentsServerLink? tournaments = null)
    {
        stage.Screen.TopBarHeight = DevStrip.Height;
        var root = CorvaneApp.Create(stage, new PluginAnalytics(), tournaments);
        var strip = DevStrip.Create(stage);
        strip.AddScene("Game", CorvaneApp.OpenFirstScene, CorvaneSceneManager.MenuScene, CorvaneSceneManager.GameScene);
        strip.AddAction("Tournament", () => OpenTournament(strip));
        DebugPanels.AddTo(strip, root);
        return root;
    }

    static void OpenTournament(DevStrip strip)
    {
        if (ProjectContext.GetInstance<TournamentsWrapper>() is not { } tournaments) strip.Say("Tournaments are off. Start the program with --tournaments.");
        else if (!tournaments.OpenCurrentTournament()) strip.Say("No tournament has loaded yet.");
    }
}
