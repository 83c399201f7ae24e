using Corvane.Core;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Tournaments;

namespace Corvane.Game.App;

/// <summary>Starts the game on a stage.</summary>
public static class CorvaneApp
{
    /// <summary>Shows the loading picture before all else, and starts the game behind it.</summary>
    public static void Start(Stage stage)
    {
        StartWatch.Begin(stage);
        LoadingController.Show(stage).WhenShown(() =>
        {
            if (AssetCheck.FindDamage(stage.Host.AssetsFolder) is { } damage) stage.Host.Fail(damage);
            else Create(stage, new PluginAnalytics()).Begin();
        });
    }

    /// <summary>Makes the services and the scenes, and opens none yet.</summary>
    /// <param name="stage">The stage to play on.</param>
    /// <param name="analytics">Receives the analytics events.</param>
    /// <param name="tournaments">Switches the tournaments on, with their server; one without an address is answered inside the game.</param>
    public static ProjectContextCorvane Create(Stage stage, IAnalytics analytics, TournamentsServerLink? tournaments = null) =>
        CreateWith(stage, analytics, Modules(tournaments));

    /// <summary>Opens the scene that the game begins with, for a program that began with a scene of its own.</summary>
    public static void OpenFirstScene() => StartUp.OpenFirstScene();

    internal static ProjectContextCorvane CreateWith(Stage stage, IAnalytics analytics, IEnumerable<ModuleWiring> modules)
    {
        // A desktop is a tablet, however small its window.
        ScreenUtils.DeviceTypeDetector = new DeviceTypeDetectorChosen(isTablet: stage.Device.Options.DeviceClass != "phone");
        stage.Scenes.Add(CorvaneSceneManager.GameScene, TableScene.Build);
        stage.Scenes.Add(CorvaneSceneManager.MenuScene, MainMenuScene.Build);
        TableLayers.AddTo(stage);
        return new SceneObject(nameof(ProjectContext)).Add(new ProjectContextCorvane(analytics, modules));
    }

    /// <summary>The feature modules, in the order in which they start.</summary>
    static IEnumerable<ModuleWiring> Modules(TournamentsServerLink? tournaments)
    {
        yield return new LiveOpsWiring();

        yield return new AwardsWiring();

        yield return new DailyChallengesWiring();

        if (tournaments != null) yield return new TournamentsWiring(tournaments);

    }
}
