using System.Numerics;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Shows the table in the part of the window that the editor's bars leave free.</summary>
public sealed class EditorCamera(Camera camera) : Component
{
    /// <summary>A frame that is narrower than this, width by height, shows more height instead of less width.</summary>
    const float LeastAspect = 1.3f;

    Box frame;

    /// <summary>The free part of the window.</summary>
    public SceneObject? Frame { get; set; }

    /// <summary>The place of the table in the middle of the frame.</summary>
    public Vector2 Position { get; set; }

    /// <summary>Half the height in view.</summary>
    public float OrthographicSize { get; set; } = 9;

    /// <summary>The part of the table in the frame, which dragged columns can't leave.</summary>
    public Box View { get; private set; }

    /// <summary>Before the background follows the camera, and before the pointer is read.</summary>
    protected override int LateOrder => 50;

    protected override void OnLateUpdate()
    {
        if (Frame?.GetAbove<Canvas>() is not { } canvas) return;
        // The canvas moves with the camera, so rounding errors would keep both moving for ever.
        var measured = Frame.BoundsIn(canvas.Object);
        if (Vector2.Distance(measured.Min, frame.Min) + Vector2.Distance(measured.Max, frame.Max) > 0.05f) frame = measured;
        if (frame.Width <= 0 || frame.Height <= 0) return;

        // Table units for one unit of the canvas.
        var scale = 2 * OrthographicSize / Math.Min(frame.Height, frame.Width / LeastAspect);
        View = Box.At(Position, frame.Size * scale);
        camera.Height = canvas.Object.Height * scale;
        camera.Object.Position = Position - frame.Center * scale;
    }
}
