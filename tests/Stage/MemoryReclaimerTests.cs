/*
 * Checks that the reclaimer frees a picture's pixels when it is hidden and leaves them alone while
 * it is in view. The picture fills the canvas of a 100 by 100 window, so it keeps 10,000 pixels or
 * none. The test waits for red, rests, hides the object, rests again and shows it once more.
 */
using Corvane.Stages;
using SkiaSharp;

namespace Corvane.Tests;

/// <summary>Runs alone, after all other tests: a reclaimer sets malloc's threshold and Skia's cache for the whole process, which slows them.</summary>
[CollectionDefinition(nameof(MemoryReclaimerTests), DisableParallelization = true)]
[Collection(nameof(MemoryReclaimerTests))]
public class MemoryReclaimerTests
{
    [Fact]
    public void A_large_picture_is_freed_only_while_it_is_out_of_view_and_comes_back()
    {
        var picture = Picture.FromSvg("""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1 1"><rect width="1" height="1" fill="#FF0000"/></svg>""");
        using var pixels = new SKBitmap(100, 100);
        using var canvas = new SKCanvas(pixels);
        using var host = new HeadlessHost(100, 100, _ =>
        {
            var camera = new SceneObject("Camera").Add(new Camera());
            new SceneObject("Sheet").Add(new Canvas { Camera = camera }).Object.AddChild("Picture").Fill().Add(new Image(picture));
        });
        var shown = host.Find("Picture");
        host.Canvas = canvas;
        host.ReclaimMemory();

        WaitUntilRed();
        // The same rest of 60 follows both in view and out of view, so only visibility can account
        // for the different results.
        host.Rest(60);
        Assert.Equal(100 * 100, picture.KeptPixels);

        host.Do(() => shown.Active = false);
        host.Rest(60);
        Assert.Equal(0, picture.KeptPixels);

        host.Do(() => shown.Active = true);
        WaitUntilRed();

        // Painting may take several frames, so it advances until the middle pixel is red and fails
        // after a minute.
        void WaitUntilRed() => Assert.True(SpinWait.SpinUntil(() =>
        {
            host.Advance();
            return pixels.GetPixel(50, 50) == SKColors.Red;
        }, TimeSpan.FromMinutes(1)));
    }
}
