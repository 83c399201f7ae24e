using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>A component that sometimes covers all windows, and then blocks Escape.</summary>
public interface IEscapeBlocker
{
    bool BlocksEscape { get; }
}

/// <summary>Gives each press of Escape to one windows manager: the frontmost that shows a window.</summary>
sealed class EscapeKey
{
    long frame = -1;
    WindowsManager? receiver;

    public bool WentDownFor(SceneObject canvas)
    {
        var stage = canvas.Stage;
        if (!stage.Input.WentDown(Key.Escape)) return false;
        // Chosen once for the frame: the handler may close the window and so bring another manager to the front.
        if (frame != stage.Time.Frame)
        {
            frame = stage.Time.Frame;
            receiver = FindReceiver(stage);
        }
        return receiver?.Object == canvas;
    }

    static WindowsManager? FindReceiver(Stage stage)
    {
        if (stage.Scenes.FindAll<IEscapeBlocker>().Exists(blocker => blocker.BlocksEscape)) return null;
        return stage.Scenes.FindAll<WindowsManager>()
            .Where(windows => windows.ShowsWindow)
            .OrderBy(windows => windows.Canvas.Camera?.Depth)
            .ThenBy(windows => stage.Screen.SortingLayers.IndexOf(windows.Canvas.Sorting.Layer))
            .ThenBy(windows => windows.Canvas.Sorting.Order)
            .LastOrDefault();
    }
}
