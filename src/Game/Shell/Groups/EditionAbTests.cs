using Corvane.Core;

namespace Corvane.Game.Shell;

/// <summary>The A/B tests of this game. The new loop, in which deals are stages of a run, is on for everyone.</summary>
public sealed class SpiderCorvaneAbTestsController(IDeviceTypeProvider device) : CorvaneAbTestsController(device)
{
    public override ab_newloop NewLoopGroup => ab_newloop.ab_newloop_on;

    protected override void StartAbTests() => AddTest<ab_landscape_new>();
}

/// <summary>The tests of the Klondike edition for Android.</summary>
public sealed class AndroidCorvaneAbTestsController(IDeviceTypeProvider device) : CorvaneAbTestsController(device)
{
    protected override void StartAbTests()
    {
        AddTest<ab_newloop>();
        AddTest<ab_gsui_title>();
        AddTest<ab_gsui_title_old>();
        AddTest<ab_winscreen_old>();
        AddTest<ab_winscreen_new>();
        AddTest<ab_variables_old>();
        AddTest<ab_variables>();
        AddTest<ab_tournaments_added>();
    }
}

/// <summary>The tests of the Klondike edition for iOS, where a setting takes the place of the win screen's test.</summary>
public sealed class IOSCorvaneAbTestsController(IDeviceTypeProvider device, bool winScreenToResultOn) : CorvaneAbTestsController(device)
{
    public override ab_winscreen_new WinscreenNewGroup =>
        winScreenToResultOn ? ab_winscreen_new.ab_winscreen_new_hint : ab_winscreen_new.ab_winscreen_new_out;

    protected override void StartAbTests()
    {
        AddTest<ab_newloop>();
        AddTest<ab_gsui_title>();
        AddTest<ab_gsui_title_old>();
        AddTest<ab_localization_new>();
        AddTest<ab_localization_old>();
        AddTest<ab_second_new>();
        AddTest<ab_second_old>();
    }
}
