using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Keeps the canvas on its object, which outlives the scenes, in front of the current scene's camera.</summary>
public sealed class SetupMainCameraToCanvas : Component
{
    protected override void OnCreated()
    {
        Stage.Scenes.SceneLoaded += TakeCamera;
        TakeCamera(Stage.Scenes.Active, false);
    }

    protected override void OnDestroyed() => Stage.Scenes.SceneLoaded -= TakeCamera;

    void TakeCamera(Scene scene, bool onTop)
    {
        if (onTop) return;
        Get<Canvas>()!.Camera = Stage.Scenes.Loaded.SelectMany(loaded => loaded.Root.GetAllBelow<Camera>()).FirstOrDefault(camera => !camera.IsAside);
    }
}
