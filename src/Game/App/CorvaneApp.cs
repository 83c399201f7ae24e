using Corvane.Core;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Game.App;

/// <summary>Starts the game on a stage.</summary>
public static class CorvaneApp
{
    public static void Start(Stage stage) => Create(stage, new NoAnalytics(), TableScene.Build).Begin();

    /// <summary>Makes the services and the scenes, and opens none yet.</summary>
    /// <param name="stage">The stage to play on.</param>
    /// <param name="analytics">Who hears what the player does.</param>
    /// <param name="gameScene">The scene of a deal; without one it is played on a table that nobody sees.</param>
    public static ProjectContextCorvane Create(Stage stage, IAnalytics analytics, Action<Scene>? gameScene = null)
    {
        if (stage.Device.Options.DeviceClass is { Length: > 0 } device)
            ScreenUtils.DeviceTypeDetector = new DeviceTypeDetectorChosen(device == "tablet");
        stage.Scenes.Add(CorvaneSceneManager.GameScene, gameScene ?? BuildUnseenScene);
        TableLayers.AddTo(stage);
        WhiteUI.Create(stage);
        return new SceneObject(nameof(ProjectContext)).Add(new ProjectContextCorvane(analytics));
    }

    static void BuildUnseenScene(Scene scene)
    {
        scene.Root.AddChild("Camera", o => o.Add(new Camera { Background = "#1C7A63" }));
        scene.Root.AddChild(nameof(GameSceneContext), o =>
        {
            var table = o.Add(new UnseenTable());
            o.Add(new GameSceneContext { Table = table, Highlights = table, HintCards = table });
        });
    }

    sealed class NoAnalytics : IAnalytics
    {
        public void Send(string eventName, IReadOnlyList<(string Name, object Value)> parameters)
        {
        }
    }
}
