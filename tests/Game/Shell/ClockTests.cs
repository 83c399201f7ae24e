/*
 * Checks that UpdateManager saves up time and passes it to its clients about once a second, with
 * the test class as the client that records each tick.
 */
using Corvane.Game.Engine;
using Corvane.Game.Shell;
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
        // Adding the same client twice must not double its ticks, or Assert.Single below would
        // fail.
        clock.AddClient(this);
        host.Rest(0.8);
        clock.SetPauseState(true);
        host.Rest(10);
        Assert.Empty(ticks);
        clock.SetPauseState(false);
        host.Rest(0.4);
        // 0.8 and 0.4 seconds together pass one second, while the ten paused ones add nothing.
        Assert.InRange(Assert.Single(ticks), 1, 1.05f);

        // A resting game wakes up for each second, and counts all of them.
        host.Rest(60);
        Assert.InRange(ticks.Sum(), 60, 61.3f);
        Assert.InRange(ticks.Count, 55, 61);
        clock.RemoveClient(this);
        host.Rest(5);
        Assert.InRange(ticks.Count, 55, 61);
    }
}
