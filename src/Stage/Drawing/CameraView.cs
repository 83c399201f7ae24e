using System.Numerics;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>Shows what another camera sees in its object's rectangle, as it is now.</summary>
public sealed class CameraView(Camera camera) : Graphic
{
    bool drawing;

    protected internal override void Draw(Painter painter)
    {
        // Prevents endless recursion when a camera sees its own view.
        if (drawing || camera.IsGone) return;
        drawing = painter.IsAside = true;
        var (canvas, size) = (painter.Canvas, painter.Size);
        var scale = size.Y / camera.Height;
        var middle = camera.Object.WorldPosition;
        var view = new Matrix3x2(scale, 0, 0, -scale, size.X / 2 - middle.X * scale, size.Y / 2 + middle.Y * scale) * painter.Matrix;
        canvas.Save();
        canvas.ClipRect(SKRect.Create(size.X, size.Y));
        try
        {
            Stage.Screen.Draw(canvas, camera, view, visible: painter.Alpha * painter.Color.A);
        }
        finally
        {
            canvas.Restore();
            drawing = painter.IsAside = false;
        }
    }
}
