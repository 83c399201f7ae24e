/*
 * Lays out small scenes in a headless host and checks the values that components choose for the
 * device kind, the display density and the window's shape. The tests build their objects inside
 * the host, read a result, then resize the window and advance time before they read again, so the
 * same object has to adapt without being made anew. Sheet supplies the canvas for them.
 */
using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public class DeviceLayoutTests
{
    [Theory]
    [InlineData("phone", 1, 1)]
    [InlineData("tablet", 2, 3)]
    public void Values_follow_the_device_and_the_way_that_the_window_stands(string device, int tall, int wide)
    {
        using var host = new HeadlessHost(600, 900, _ => ScreenUtils.DeviceTypeDetector = new DeviceTypeDetectorChosen(device == "tablet"));
        var applied = 0;
        // Since applied starts at 0, a component that reports nothing fails as well. Of the values
        // 1, 2 and 3, a phone takes 1 both ways, a tablet 2 when tall and 3 when wide.
        host.Do(() => Sheet().AddChild("Part").Add(new DeviceSpecificComponent<int>(new(1, 2, 3), (_, value) => applied = value)));
        Assert.Equal(tall, applied);
        host.Resize(900, 600);
        host.Advance();
        Assert.Equal(wide, applied);
    }

    [Fact]
    public void A_canvas_follows_the_density_of_a_display_that_is_as_large()
    {
        using var host = new HeadlessHost(1600, 1200, _ => ScreenUtils.DeviceTypeDetector = new DeviceTypeDetectorChosen(isTablet: true));
        var canvas = host.Do(() => Sheet().Add(new CanvasScalerUtil()).Get<Canvas>()!);
        Assert.Equal(new(1024, 768), canvas.ReferenceSize);
        host.Resize(1600, 1200, density: 2);
        host.Advance();
        // At density 2 the pixels are halved: 1600 / 2 = 800 and 1200 / 2 = 600.
        Assert.Equal(new(800, 600), canvas.ReferenceSize);
    }

    [Fact]
    public void A_part_stands_above_what_the_device_covers_in_every_window()
    {
        using var host = new HeadlessHost(600, 1000) { Covered = (40, 20) };
        var (part, bottom, high) = host.Do(() =>
        {
            var sheet = Sheet();
            var bar = sheet.AddChild("Bar");
            var borders = sheet.Add(new SafeAreaBorders { FullScreen = sheet, Bottom = bar });
            var made = sheet.AddChild("Part");
            made.Anchor = new(0.5f, 0);
            made.Add(new PercentOfParentHeight { SafeArea = borders, Percent = 10, PercentOnLandscape = 20 });
            var fixedHeight = sheet.AddChild("High", o =>
            {
                o.Height = 50;
                o.Add(new UiElementsResolutionDependedObject());
            });
            return (made, bar, fixedHeight);
        });
        host.Advance(0.1);
        // One pixel is one unit here: the bar is 20 high, and the part stands at 20 + 10 % of 1000
        // = 120.
        Assert.Equal((20, 120, 50), (bottom.Height, part.Y, high.Height));
        // The window is now 500 units high, so the landscape percentage gives 10 + 20 % of 500 =
        // 110.
        host.Resize(2000, 1000);
        host.Advance(0.1);
        // Two pixels are now one unit.
        Assert.Equal((10, 110, 25), (bottom.Height, part.Y, high.Height));
    }

    /// <summary>A canvas whose short side has 600 units in a tall window, and 500 in a wide one.</summary>
    static SceneObject Sheet()
    {
        var camera = new SceneObject("Camera").Add(new Camera());
        var canvas = new SceneObject("Sheet").Add(new Canvas { Camera = camera, ReferenceSize = new(600, 500) });
        canvas.Object.Add(new WindowsManager()).Initialize(new UiSceneSettings(), new DeviceTypeProvider(), null);
        return canvas.Object;
    }
}
