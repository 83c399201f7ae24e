/*
 * Animates a fixed set of sparkles below one scene object. Build places them at their final
 * positions, Play sends them there from the middle in a new order, and Flicker takes over when the
 * flight completes. All running motions are kept in one list, so that Stop can end them in either
 * phase.
 */
using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>Sparkles that burst from the middle to their places, which are shuffled at each play, and then flicker there.</summary>
public sealed class EventRewardPopupAnimationParticles(bool isFlicker) : Component
{
    /// <summary>The x, y and size of each.</summary>
    static readonly Vector3[] Sparkles =
    [
        new(-132, 56, 20), new(-96, 92, 14), new(-112, -8, 12), new(-128, -58, 18), new(-84, -92, 12),
        new(128, 62, 16), new(92, 88, 22), new(110, 4, 12), new(134, -48, 20), new(90, -88, 14),
    ];

    // Not the stage's generator: drawing from that would change the next random deal.
    readonly Random random = new(1);
    /// <summary>
    /// Holds the flight, and once that has completed also one endless motion for each sparkle.
    /// </summary>
    readonly List<Motion> motions = [];
    Vector2[]? endPositions;

    public static EventRewardPopupAnimationParticles Build(SceneObject particles)
    {
        foreach (var sparkle in Sparkles)
        {
            var particle = particles.AddChild("Sparkle");
            particle.Position = new(sparkle.X, sparkle.Y);
            particle.Size = new(sparkle.Z);
            particle.Add(new Image("pictures/events/sparkle") { Color = Felt.PaleGold, TakesClicks = false });
        }
        return particles.Add(new EventRewardPopupAnimationParticles(isFlicker: true));
    }

    public void Play(double duration = 1)
    {
        Stop();
        // Read only at the first Play, while the sparkles still stand where Build put them; later
        // they may be caught in mid-flight.
        endPositions ??= [.. Object.Children.Select(particle => particle.Position)];
        random.Shuffle(endPositions);
        var flight = new Sequence().RealTime();
        foreach (var (particle, end) in Object.Children.Zip(endPositions))
        {
            // An earlier flicker may have been stopped at any scale, so the size is reset too.
            particle.Scale = Vector2.One;
            particle.Position = Vector2.Zero;
            flight.Join(particle.MoveTo(end, duration));
        }
        motions.Add(isFlicker ? flight.OnCompleted(Flicker) : flight);
    }

    public void Stop()
    {
        foreach (var motion in motions) motion.Kill();
        motions.Clear();
    }

    void Flicker()
    {
        foreach (var particle in Object.Children)
        {
            // Delay and scaling add up to 1 second: a delay of 0.4 leaves 0.6 for the scaling. The
            // random values keep the sparkles out of step.
            var delay = float.Lerp(0.3f, 0.6f, random.NextSingle());
            var scale = float.Lerp(0.2f, 0.8f, random.NextSingle());
            motions.Add(particle.ScaleTo(scale, 1 - delay).Delay(delay).Repeat(-1, Repeat.ThereAndBack).RealTime());
        }
    }
}
