/*
 * Counts the frames that the host holds back for a new picture, in a 100 by 100 window that draws
 * to a real surface, with the picture painted ahead, not painted ahead, or outside the window.
 */
using Corvane.Stages;
using SkiaSharp;

namespace Corvane.Tests;

public sealed class PaintAheadTests
{
    [Theory]
    [InlineData(false, 0, 1)]
    [InlineData(true, 0, 0)]
    [InlineData(false, 5000, 0)]
    public void A_new_picture_holds_its_first_frame_back_unless_it_was_painted_ahead_or_is_out_of_view(bool isPaintedAhead, float x, int heldBack)
    {
        using var surface = SKSurface.Create(new SKImageInfo(100, 100));
        using var host = new HeadlessHost(100, 100) { Canvas = surface.Canvas };
        var picture = Picture.FromPixels([255, 0, 0, 255], 1, 1);
        if (isPaintedAhead) picture.PaintAhead(width: 8);

        host.Do(() =>
        {
            var sheet = new SceneObject("Sheet").Add(new Canvas { Camera = new SceneObject("Camera").Add(new Camera()) }).Object;
            var shown = sheet.AddChild("Picture").Fill().Add(new Image(picture)).Object;
            // The window is only 100 wide, so 5000 puts the picture far outside it.
            shown.Position = new(x, 0);
        });
        host.Advance();

        Assert.Equal(heldBack, host.FramesHeldBack);
    }
}
