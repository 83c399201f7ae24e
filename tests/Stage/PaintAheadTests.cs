using Corvane.Stages;
using SkiaSharp;

namespace Corvane.Tests;

public sealed class PaintAheadTests
{
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void A_new_picture_holds_its_first_frame_back_unless_it_was_painted_ahead(bool isPaintedAhead, int heldBack)
    {
        using var surface = SKSurface.Create(new SKImageInfo(100, 100));
        using var host = new HeadlessHost(100, 100) { Canvas = surface.Canvas };
        var picture = Picture.FromPixels([255, 0, 0, 255], 1, 1);
        if (isPaintedAhead) picture.PaintAhead(width: 8);

        host.Do(() => new SceneObject("Sheet").Add(new Canvas { Camera = new SceneObject("Camera").Add(new Camera()) }).Object.Add(new Image(picture)));
        host.Advance();

        Assert.Equal(heldBack, host.FramesHeldBack);
    }
}
