using System.Text.RegularExpressions;
using Corvane.Stages;
using Corvane.Workshop.Bench;
using Corvane.Workshop.Sheets;

namespace Corvane.Tests;

public class EveryWindowTests
{
    public static TheoryData<string> Names => [.. WindowSheets.All.Select(w => w.Name)];

    /// <summary>All but the one that counts frames.</summary>
    public static TheoryData<string> RestingNames => [.. WindowSheets.All.Select(w => w.Name).Where(name => name != "panel-checks")];

    /// <summary>A text or picture that isn't there is an error in the log, which fails the test.</summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void Every_window_opens_with_all_that_it_names(string name)
    {
        using var host = new HeadlessHost(768, 1024, WindowSheets.All.Single(w => w.Name == name).Open);
        host.Advance(4);
        host.Picture().Dispose();
    }

    [Theory]
    [MemberData(nameof(RestingNames))]
    public void A_window_that_is_left_alone_is_drawn_only_for_a_changed_text_and_sleeps(string name)
    {
        const int seconds = 5, mostStepsPerSecond = 10;
        using var host = new HeadlessHost(1280, 800, WindowSheets.All.Single(w => w.Name == name).Open);
        host.Rest(MovesWhileAttended(name) ? 35 : 15);
        var frameBefore = host.Stage.Time.Frame;

        Assert.Equal(0, RestBench.CountNeedlessFrames(host, seconds));
        Assert.InRange(host.Stage.Time.Frame - frameBefore, 0, seconds * mostStepsPerSecond);
    }

    /// <summary>Whether something moves until the player has been away for half a minute: a spinner, the tutor's hand, turning rays, an event's pulsing level.</summary>
    static bool MovesWhileAttended(string name) => Regex.IsMatch(name,
        @"^(loading|tutorial-(first|run|stock)|daily-(cup|own-win)|panel-map|(\w+-map|postcards-\d)-(tutorial|start|stage-\d|reward))$");
}
