/*
 * Builds the object tree of the menu scene: a camera that sees all layers but that of the white
 * overlay, and a canvas object whose last component, the scene's composition root, gets the
 * WindowsManager added with it.
 */
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.App;

/// <summary>The scene of the main screen, and of the modules' screens.</summary>
static class MainMenuScene
{
    public static void Build(Scene scene)
    {
        var camera = scene.Root.AddChild("Camera").Add(new Camera { Background = "#F3F5F3", Sees = ~WhiteUI.Layer });
        scene.Root.AddChild("Windows", o =>
        {
            o.Add(new Canvas { Camera = camera, Sorting = new(TableLayers.Interface) });
            o.Add(new CanvasScalerUtil());
            o.Add(new BackBtnListener());
            o.Add(new MenuSceneContext(o.Add(new WindowsManager())));
        });
    }
}
