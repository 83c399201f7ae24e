/*
 * Checks how the screen's shape decides the device type, what a desktop window reports and how
 * version texts compare. Screen values are read inside a headless host of a chosen size.
 */
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Tests;

public class DeviceTests
{
    /// <summary>
    /// The long side over the short one decides: 2160/1080 is 2.0, 2040/1080 about 1.89 and
    /// 1920/1080 about 1.78, whichever way the screen is turned.
    /// </summary>
    [Theory]
    [InlineData(1080, 2160, TypeOfMobileDevice.PhoneX)]
    [InlineData(1080, 2040, TypeOfMobileDevice.Phone)]
    [InlineData(1920, 1080, TypeOfMobileDevice.Phone5)]
    public void A_phone_is_classed_by_its_shape_once(int width, int height, TypeOfMobileDevice expected)
    {
        using var host = new HeadlessHost(width, height);
        host.Do(() => ScreenUtils.DeviceTypeDetector = new DeviceTypeDetectorChosen(isTablet: false));
        Assert.Equal(expected, host.Do(() => ScreenUtils.DeviceType));

        // The type is kept from its first reading, while aspect and orientation follow the new
        // size.
        host.Resize(1000, 999);
        host.Advance();
        host.Do(() =>
        {
            Assert.Equal(expected, ScreenUtils.DeviceType);
            Assert.Equal(1000 / 999f, ScreenUtils.ScreenAspect);
            Assert.True(ScreenUtils.IsLandscape);
        });
    }

    [Fact]
    public void A_window_of_a_desktop_is_a_tablet()
    {
        using var host = new HeadlessHost(1280, 720);
        Assert.True(host.Do(() => new DeviceTypeProvider().IsTablet()));
        Assert.Equal(new Box(new(0, 0), new(640, 360)), host.Do(() => ScreenUtils.ScaledSafeArea(new(640, 360))));
    }

    /// <summary>
    /// A positive result means that the second version is newer. Missing or unreadable parts count
    /// as 0, so "4.x" is below "4.2", yet an empty text ranks below even "x".
    /// </summary>
    [Theory]
    [InlineData("3.16", "3.16.0", 0)]
    [InlineData("3.15.9", "3.16", 1)]
    [InlineData("4.4.1", "4.4", -1)]
    [InlineData("4.x", "4.2", 1)]
    [InlineData("4.2", "4.x", -1)]
    [InlineData("4.x.1", "4.y.0", 0)]
    [InlineData("", null, 0)]
    [InlineData("", "1", 1)]
    [InlineData("x", "", -1)]
    public void Versions_compare_by_their_numbers(string? first, string? second, int expected) =>
        Assert.Equal(expected, ApplicationUtils.CompareVersions(first, second));
}
