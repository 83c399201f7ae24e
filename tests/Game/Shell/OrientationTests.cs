/*
 * Tests which devices and test groups let the game turn with its window, and where the permission
 * to rotate comes from. The first test starts a run in a tall window, widens it and counts the
 * orientation events. The second asks OrientationProvider directly.
 */
using Corvane.Core;
using Corvane.Game.Screen;
using Corvane.Game.Shell;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public class OrientationTests
{
    /// <summary>Every device starts in a tall window, which is then turned.</summary>
    [Theory]
    [InlineData("tablet", "full", "Portrait", "Landscape", true)]
    [InlineData("phone", "on", "Portrait", "Landscape", false)]
    [InlineData("phone", "full", "Landscape", "Landscape", false)]
    [InlineData("phone", "shift", "Portrait", "Portrait", true)]
    public void Only_what_may_turn_is_laid_out_anew(string device, string group, string before, string after, bool hasStatusBar)
    {
        using var host = new HeadlessHost(390, 844);
        // The device and its group have to be set before the run is started on the next line.
        host.Device.Options = StartOptions.Parse(["--device", device, "--ab", $"ab_landscape_new=ab_landscape_new_{group}"]);
        host.Do(() => QuickStart.InRun(host.Stage));
        host.Until(() => ProjectContext.GetInstance<GameScreenProvider>()?.CurrentGameScreen is { ScreenReady: true });
        var orientation = host.Get<OrientationProvider>();
        var heard = new List<LumoScreenOrientation>();
        // Subscribed only after the screen is ready, so what happens during the start isn't
        // counted.
        orientation.OrientationChanged += heard.Add;
        Assert.Equal(before, $"{orientation.CurrentOrientation}");

        host.Resize(844, 390);
        host.Advance(0.1);
        // One event is expected if the orientation changes and none if it stays, as with the phone
        // that is in Landscape from the start.
        Assert.Equal((after, before == after ? 0 : 1), ($"{orientation.CurrentOrientation}", heard.Count));
        Assert.Equal(hasStatusBar, host.Get<ILumoUtils>().IsStatusBarShowLastInvoke);
    }

    [Theory]
    [InlineData(null, true)]
    [InlineData(0, false)]
    public void A_desktop_turns_freely_and_a_phone_as_its_system_says(int? setting, bool expected)
    {
        // Null stands for a desktop host without plugins; otherwise the faked system answers
        // getInt with the setting, and 0 means no rotation.
        using var host = setting == null ? new HeadlessHost() : new FakePlugins { Answers = { ["getInt"] = setting } }.Start();
        var device = new DeviceTypeProvider();
        Assert.Equal(expected, host.Do(() => new OrientationProvider(device, new(device)).GetDeviceAutorotationEnabled()));
    }
}
