/*
 * Plays the demo on fifty hosts in parallel, so that state shared between hosts would show up as a
 * failure in one of them.
 */
using System.Numerics;
using Corvane.Game.App;
using Corvane.Stages;

namespace Corvane.Tests;

public class DemoTests
{
    [Fact]
    public void Fifty_tables_are_played_side_by_side() => Parallel.For(0, 50, number =>
    {
        using var host = new HeadlessHost(1024, 768, Demo.Start);
        host.Advance();
        var card = host.Find("KS");
        var home = host.PlaceOf(card);

        // Each table drags its card to a place of its own and turns over as many cards as its number says.
        var place = new Vector2(100 + number * 10, 200);
        host.Drag(home, place);
        host.Advance(1);
        for (var i = 0; i < number % 5; i++) host.Tap($"{i + 2}H");
        host.Advance(1);
        Assert.NotEqual(home, host.PlaceOf(card));
        // Table 7 taps 2H and 3H, as 7 % 5 is 2, and must find just two cards face down.
        Assert.Equal(number % 5, host.Do(() => host.Find("Pack").GetAllBelow<DemoCard>()).Count(c => !c.IsFaceUp));

        host.Tap("Lay out");
        host.Advance(2);
        Assert.Equal(home, host.PlaceOf(card));

        host.Resize(480, 900);
        host.Minimise();
        host.Advance(5);
        host.Restore();
        host.Advance();
        // The window is now 480 wide, so the card has to lie in its right-hand quarter.
        Assert.InRange(host.PlaceOf(host.Find("KD")).X, 360, 480);

        host.Tap("Sounds");
        host.Advance(1);
        host.Wheel(host.PlaceOf(host.Find("Sheet/List")), -3);
        host.Tap("Done");
        host.Advance(1);
        // Find throws when there is no such object, which proves the popup closed.
        Assert.Throws<InvalidOperationException>(() => host.Find("Popup"));
    });
}
