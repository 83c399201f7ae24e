/*
 * Checks on a headless host how a clock hands out time and how a white sheet covers the stage. In
 * the first test the class is itself the clock's client and gathers each tick in a list, which the
 * asserts read. In the second, callbacks and clicks write to one list, so that their order can be
 * compared.
 */
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class ClockTests : ITickableClient, IDisposable
{
    readonly HeadlessHost host = new();
    readonly List<float> ticks = [];

    public void Dispose() => host.Dispose();

    void ITickableClient.Tick(float deltaTime) => ticks.Add(MathF.Round(deltaTime, 2));

    [Fact]
    public void Seconds_are_gathered_and_a_pause_adds_none()
    {
        var clock = host.Do(() => new SceneObject("Clock").Add(new UpdateManager()));
        clock.AddClient(this);
        // A client that is added twice must still get one tick a second, or Assert.Single below
        // would find two.
        clock.AddClient(this);
        host.Rest(0.8);
        clock.SetPauseState(true);
        host.Rest(10);
        Assert.Empty(ticks);
        clock.SetPauseState(false);
        host.Rest(0.4);
        // The 0.8 s before the pause and the 0.4 s after it make 1.2 s, enough for one tick of a
        // second; the 10 s between them must not count.
        Assert.InRange(Assert.Single(ticks), 1, 1.05f);

        // A resting game wakes up for each second, and counts all of them.
        host.Rest(60);
        Assert.InRange(ticks.Sum(), 60, 61.3f);
        Assert.InRange(ticks.Count, 55, 61);
        clock.RemoveClient(this);
        host.Rest(5);
        Assert.InRange(ticks.Count, 55, 61);
    }

    [Fact]
    public void The_white_sheet_blocks_clicks_until_it_is_gone()
    {
        var calls = new List<string>();
        var button = host.Do(() =>
        {
            var camera = new SceneObject("Camera").Add(new Camera { Sees = ~WhiteUI.Layer });
            var canvas = new SceneObject("Canvas").Add(new Canvas { Camera = camera }).Object;
            WhiteUI.Create(host.Stage);
            var made = canvas.AddChild("Button", o =>
            {
                o.Size = new(200, 100);
                o.Add(new Panel());
            }).Add(new Button());
            made.Clicked += () => calls.Add("click");
            return made;
        });
        host.Do(() => WhiteUI.Instance!.FadeIn(() => calls.Add("white")));
        host.Advance(0.3);
        // The tap throws while the sheet lies over the button, and goes through below once the
        // fade-out has ended.
        Assert.Throws<InvalidOperationException>(() => host.Tap(button.Object));
        host.Do(() => WhiteUI.Instance!.FadeOut(() => calls.Add("clear")));
        host.Advance(0.6);
        host.Tap(button.Object);
        Assert.Equal(["white", "clear", "click"], calls);

        // Whoever was waiting for the end may send it back at once.
        host.Do(() => WhiteUI.Instance!.FadeOut(() => WhiteUI.Instance!.FadeIn()));
        host.Advance(0.6);
        Assert.Throws<InvalidOperationException>(() => host.Tap(button.Object));
    }
}
