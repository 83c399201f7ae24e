/*
 * Checks on an 800 high sheet how CorvaneSafeArea insets a stretched object, and that one which
 * ignores top and bottom keeps the full height.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public class SafeAreaTests
{
    [Fact]
    public void Content_stays_clear_of_what_the_device_covers()
    {
        using var sheet = new Sheet(400, 800);
        sheet.Host.Covered = (40, 20);
        var (content, ground) = sheet.Host.Do(() => (Fitted(new()), Fitted(new() { IgnoreTop = true, IgnoreBottom = true })));
        sheet.Host.Advance();
        // Covered is (top, bottom), so 800 - 40 - 20 leaves 740.
        Assert.Equal((20, -40, 740), (content.LowerLeft.Y, content.UpperRight.Y, content.Height));
        Assert.Equal(800, ground.Height);

        sheet.Host.Resize(800, 400);
        sheet.Host.Covered = (0, 20);
        sheet.Host.Advance();
        // The root's height may differ from 400, hence the ratio (400 - 20) / 400.
        Assert.Equal(sheet.Root.Height * 380 / 400, content.Height, 0.01f);

        SceneObject Fitted(CorvaneSafeArea area)
        {
            var made = new SceneObject("Content", sheet.Root) { AnchorMin = new(0, 0), AnchorMax = new(1, 1) };
            made.Add(area);
            return made;
        }
    }
}
