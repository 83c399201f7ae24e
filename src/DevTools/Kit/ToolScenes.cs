using Corvane.Core;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>What the editor's scene and the test scene have in common.</summary>
static class ToolScenes
{
    /// <summary>Adds the scene's camera, with the table top that the player has chosen behind all that it sees.</summary>
    public static Camera AddTableCamera(this Scene scene)
    {
        var camera = scene.Root.AddChild("Camera").Add(new Camera { Background = Felt.Dark, Sees = ~WhiteUI.Layer });
        scene.Root.AddChild("Ground", o => o.Add(new GameBackground(ProjectContext.Require<StyleProvider>()) { Camera = camera }));
        return camera;
    }
}
