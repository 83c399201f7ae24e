/*
 * Plays a particle effect on an object that is inactive between runs. RenderForSeconds starts a
 * run and schedules its end, while StartRender and StopRender can also be called by themselves.
 */
using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>Shows particles over a screen for a limited time.</summary>
public sealed class ParticleMaker : Component
{
    public required Particles Particles { get; init; }

    /// <summary>Builds a burst of confetti from the middle of <paramref name="maker"/>.</summary>
    public static ParticleMaker BuildConfetti(SceneObject maker)
    {
        var burst = maker.AddChild("Confetti");
        burst.Active = false;
        burst.Size = new(160);
        var spray = new Spray
        {
            Picture = "pictures/table/confetti",
            Duration = 0.6f,
            AtOnce = 70,
            PerSecond = 110,
            Life = (1.4f, 2.2f),
            Size = (14, 24),
            Direction = (-10, 190),
            Speed = (400, 1100),
            Drag = 0.88f,
            Pull = new(0, -620),
            Spin = (-240, 240),
            Tumble = (200, 620),
            Colors = [Felt.Gold, Felt.PaleGold, Color.White, "#8FE3C0"],
        };
        return maker.Add(new ParticleMaker { Particles = burst.Add(new Particles(spray) { TakesClicks = false }) });
    }

    public void StartRender()
    {
        Particles.Object.Active = true;
        Particles.Play();
    }

    public void StopRender()
    {
        Particles.Clear();
        Particles.Object.Active = false;
    }

    public void RenderForSeconds(float seconds, bool isRealtime)
    {
        StartRender();
        // Drops the stop still pending from an earlier run, which would otherwise cut this one
        // short: after calls for 2 seconds at 0 and at 1, the effect ends at 3, not at 2. It has
        // to come before InvokeAction, or it would cancel the new stop as well.
        StopRoutines();
        this.InvokeAction(StopRender, seconds, isRealtime);
    }

    /// <summary>Shows them until the last one has vanished.</summary>
    public void RenderForSecondsFromParticles(bool isRealtime) => RenderForSeconds(Particles.Duration, isRealtime);
}
