/*
 * Runs two looping particle systems under one group, whose alpha fades both together. Play clears
 * what is left of an earlier run, fits the amounts to the window's width, starts both systems and
 * hands over to FadeOut. As the systems loop, it is the end of that fade that stops them, through
 * CloseAllParticles.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DailyChallenges;

/// <summary>Confetti that falls from the upper edge of the window, and sparks that twinkle all over it.</summary>
public sealed class DailyChallengeParticles(Group group, Particles confetti, Particles flares) : Component
{
    Motion? fade;

    /// <summary>
    /// Stays true through the pause and the fade, as the systems are stopped only at its end.
    /// </summary>
    public bool IsPlaying => confetti.IsPlaying || flares.IsPlaying;

    internal static DailyChallengeParticles Build(SceneObject window)
    {
        var all = window.AddChild("Particles").Fill();
        var edge = all.AddChild("Confetti").Fill();
        edge.Inset(Edge.Top, -24, 8);
        var confetti = edge.Add(new Particles(new()
        {
            Picture = "pictures/table/confetti",
            Loops = true,
            Life = (3, 4.5f),
            Size = (14, 22),
            Direction = (240, 300),
            Speed = (80, 520),
            Drag = 0.6f,
            Pull = new(0, -200),
            Spin = (-200, 200),
            Tumble = (180, 520),
            Colors = [Felt.Gold, Felt.PaleGold, Color.White, "#5FC2A4", "#F0796F"],
        }));
        var flares = all.AddChild("Flares").Fill().Add(new Particles(new()
        {
            Picture = "pictures/table/spark",
            Loops = true,
            Life = (0.8f, 1.6f),
            Size = (6, 14),
            Speed = (4, 20),
            Fade = (0.4f, 0.5f),
            Colors = [Felt.PaleGold],
        }));
        return all.Add(new DailyChallengeParticles(all.Add(new Group { TakesClicks = false }), confetti, flares));
    }

    /// <summary>Lets them come for a while, and then fade away.</summary>
    public void Play()
    {
        CloseAllParticles();
        // An earlier fade may have left this at 0, and stopping the systems doesn't restore it.
        group.Alpha = 1;
        // A narrow window gets fewer, so that they don't hide the words.
        confetti.Spray = confetti.Spray with { AtOnce = (int)Object.Width / 32, PerSecond = Object.Width / 28 };
        // In a window 720 wide, 22 pieces of confetti come at once and about 26 a second, but only
        // 8 sparks a second.
        flares.Spray = flares.Spray with { PerSecond = Object.Width / 90 };
        confetti.Play();
        flares.Play();
        FadeOut(DailyChallengeConstants.ParticlesDuration, DailyChallengeConstants.ParticlesHideDuration);
    }

    public void FadeOut(double pause, double duration)
    {
        // Two fades at once would both set the alpha, and the first to end would stop the
        // particles too early.
        fade?.Kill();
        fade = group.FadeTo(0, duration).Delay(pause).Ease(Ease.Linear).OnCompleted(CloseAllParticles);
    }

    public void CloseAllParticles()
    {
        fade?.Kill();
        foreach (var system in (Particles[])[confetti, flares])
        {
            system.Stop();
            system.Clear();
        }
    }
}
