using System.Numerics;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>
/// Beams from the middle of its rectangle, cut out of the picture of a round light. Only the beams turn with the object,
/// never the picture: the processor takes several times as long for a large picture that is turned.
/// </summary>
/// <param name="light">A picture that looks the same at any angle; it fills the shorter side of the rectangle.</param>
/// <param name="count">How many beams there are.</param>
/// <param name="degrees">How wide each beam is.</param>
public sealed class Rays(Picture light, int count, float degrees) : Graphic
{
    Shown shown;

    protected internal override void Draw(Painter painter)
    {
        var side = Math.Min(painter.Size.X, painter.Size.Y);
        if (painter.Color.A <= 0 || shown.For(light.Art, new(side), painter.Color, painter) is not { } raster) return;
        var middle = Vector2.Round(Vector2.Transform(painter.Size / 2, painter.Matrix));
        var radius = MathF.Round(side * painter.PixelsPerUnit.X) / 2;
        var corner = Vector2.Round(middle - new Vector2(radius));
        var scale = 2 * radius / raster.Size.Width;
        var place = SKMatrix.CreateScaleTranslation(scale, scale, corner.X - raster.Margin * scale, corner.Y - raster.Margin * scale);
        var color = painter.Color.ToSkia(painter.Alpha);

        using var shader = raster.Image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Nearest), place);
        using var tint = Painter.IsPlain(raster, color) ? null : SKColorFilter.CreateBlendMode(color.WithAlpha(255), SKBlendMode.Modulate);
        using var beams = GetBeams(middle, radius, MathF.Atan2(painter.Matrix.M12, painter.Matrix.M11));
        painter.Paint.Shader = shader;
        painter.Paint.ColorFilter = tint;
        painter.Paint.Color = color;
        painter.Canvas.ResetMatrix();
        painter.Canvas.DrawPath(beams, painter.Paint);
    }

    SKPath GetBeams(Vector2 middle, float radius, float turn)
    {
        var half = float.DegreesToRadians(degrees) / 2;
        using var path = new SKPathBuilder();
        for (var beam = 0; beam < count; beam++)
        {
            var angle = turn + beam * MathF.Tau / count;
            path.MoveTo(middle.X, middle.Y);
            path.LineTo(At(angle - half));
            path.LineTo(At(angle + half));
            path.Close();
        }
        return path.Detach();

        SKPoint At(float angle) => new(middle.X + radius * MathF.Cos(angle), middle.Y + radius * MathF.Sin(angle));
    }
}
