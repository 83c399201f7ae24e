using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Draws nothing, and takes clicks all the same.</summary>
public class EmptyGraphic : Graphic
{
    protected override void Draw(Painter painter) { }
}

/// <summary>The target of a control whose state several graphics show together.</summary>
public sealed class MultiGraphicsButton : EmptyGraphic
{
    public Graphic?[] Graphics { get; init; } = [];

    /// <summary>Graphics that are seen while the others are not.</summary>
    public Graphic?[] FlippedAlphaGraphics { get; init; } = [];

    public override void Tint(Color tint, double seconds)
    {
        base.Tint(tint, seconds);
        foreach (var graphic in Graphics) graphic.Alive()?.Tint(tint, seconds);
        var flipped = tint.A == 0 ? 1 : tint.A > 0.99f ? 0 : tint.A;
        foreach (var graphic in FlippedAlphaGraphics) graphic.Alive()?.Tint(tint.Alpha(flipped), seconds);
    }
}
