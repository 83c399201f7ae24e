using Corvane.Core;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.App;

/// <summary>Starts the game on a stage.</summary>
public static class CorvaneApp
{
    public static void Start(Stage stage) => Create(stage, new PluginAnalytics()).Begin();

    /// <summary>Makes the services and the scenes, and opens none yet.</summary>
    /// <param name="stage">The stage to play on.</param>
    /// <param name="analytics">Who hears what the player does.</param>
    public static ProjectContextCorvane Create(Stage stage, IAnalytics analytics)
    {
        if (stage.Device.Options.DeviceClass is { Length: > 0 } device)
            ScreenUtils.DeviceTypeDetector = new DeviceTypeDetectorChosen(device == "tablet");
        stage.Scenes.Add(CorvaneSceneManager.GameScene, TableScene.Build);
        stage.Scenes.Add(CorvaneSceneManager.MenuScene, BuildMenuScene);
        TableLayers.AddTo(stage);
        WhiteUI.Create(stage);
        return new SceneObject(nameof(ProjectContext)).Add(new ProjectContextCorvane(analytics));
    }

    static void BuildMenuScene(Scene scene)
    {
        var camera = scene.Root.AddChild("Camera").Add(new Camera { Background = "#F3F5F3", Sees = ~WhiteUI.Layer });
        scene.Root.AddChild("Menu", o =>
        {
            o.Add(new Canvas { Camera = camera });
            o.Add(new CanvasScalerUtil());
            var play = o.AddFilledButton("common_play", () => ProjectContext.Require<GamesManager>().ContinueOrStartHighScoreGame("main_screen"));
            play.Object.Size = new(260, 52);
        });
    }
}
