using Corvane.Stages;

namespace Corvane.Tests;

/// <summary>A plain rectangle to click on and look at.</summary>
sealed class Plate : Graphic
{
    /// <summary>The tint that a control last asked for.</summary>
    public string State { get; private set; } = "";

    public override void Tint(Color tint, double seconds)
    {
        State = tint.ToString();
        base.Tint(tint, seconds);
    }

    protected override void Draw(Painter painter)
    {
        painter.Paint.Color = new SkiaSharp.SKColor(
            (byte)(painter.Color.R * 255), (byte)(painter.Color.G * 255), (byte)(painter.Color.B * 255), (byte)(painter.Color.A * painter.Alpha * 255));
        painter.Canvas.DrawRoundRect(0, 0, painter.Size.X, painter.Size.Y, 8, 8, painter.Paint);
    }
}
