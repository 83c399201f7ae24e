/*
 * Checks a toggle in a sheet by tapping it and reading its thumb and the values it told. The thumb
 * stands at -20 for off and at 20 for on. OnSet gets the first value as soon as the toggle is
 * added.
 */
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Tests;

public class SettingsToggleTests
{
    [Fact]
    public void A_switch_slides_once_for_each_tap_and_tells_its_value()
    {
        using var sheet = new Sheet();
        var told = new List<bool>();
        var toggle = sheet.Host.Do(() =>
        {
            var made = new SceneObject("Sound", sheet.Root) { Size = new(100, 50) };
            made.Add(new Plate());
            var control = new SettingsToggle { Thumb = new SceneObject("Thumb", made) { X = -20 } };
            control.OnSet += told.Add;
            return made.Add(control);
        });
        Assert.Equal([false], told);

        sheet.Host.Tap("Sound");
        sheet.Host.Tap("Sound");
        // The second tap came during the slide and must be ignored: the switch still ends up on,
        // with one more value told.
        Assert.InRange(toggle.Thumb.X, -19.9f, 19.9f);
        sheet.Host.Advance(0.4);
        Assert.Equal((true, 20f), (toggle.IsOn, toggle.Thumb.X));
        Assert.Equal([false, true], told);

        sheet.Host.Do(() => toggle.SetIsOn(false, dontInvokeCallback: true));
        Assert.Equal((false, -20f, 2), (toggle.IsOn, toggle.Thumb.X, told.Count));
    }
}
