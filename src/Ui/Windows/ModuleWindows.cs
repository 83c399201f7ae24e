using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Sets up the canvas and the windows manager of a module, in front of the game's own windows.</summary>
public static class ModuleWindows
{
    /// <summary>The sorting layer of all modules' canvases.</summary>
    public const string SortingLayer = "DC";

    /// <summary>The camera layer of all that stands on a canvas; pictures of the table leave it out.</summary>
    public const uint ObjectLayer = 1 << 3;

    /// <summary>
    /// Adds a canvas that follows the main camera and the window's size, and returns its manager, to be initialised with the module's templates.
    /// Under <see cref="Scenes.Lasting"/> it outlives the scenes.
    /// </summary>
    /// <param name="parent">The root of a scene, or any object that is on no canvas.</param>
    /// <param name="name">The name of the new object.</param>
    /// <param name="order">Its place among the modules' canvases: the highest is in front, and gets Escape.</param>
    /// <param name="texts">The module's own texts; null for the game's.</param>
    /// <param name="clicks">The module's own click sound and analytics; null for the game's.</param>
    public static WindowsManager AddModuleWindows(this SceneObject parent, string name, int order = 0, ITexts? texts = null, IClickFeedback? clicks = null)
    {
        var layers = parent.Stage.Screen.SortingLayers;
        if (!layers.Contains(SortingLayer)) layers.Add(SortingLayer);
        var windows = new WindowsManager { ClickFeedback = clicks };
        parent.AddChild(name, o =>
        {
            o.Layer = ObjectLayer;
            o.Add(new Canvas { Sorting = new(SortingLayer, order) });
            o.Add(new SetupMainCameraToCanvas());
            o.Add(new CanvasScalerUtil());
            o.Add(new DefaultBackButtonListener());
            o.Add(windows).Texts = texts;
        });
        return windows;
    }
}
