/*
 * Emits short-lived copies of a picture, moves them and draws them around the object's pivot. Play
 * only arms the emitter; OnUpdate then moves the live particles and drops the expired ones before
 * it adds those that are due, and Draw derives each one's look from its age. Both work on the same
 * list through references into its storage, so none may be used after the list has changed.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>A particle emitter that can be replayed.</summary>
public sealed class Particles(Spray spray) : Graphic
{
    // Its own generator, so that visual effects don't change the random numbers that deal the cards.
    readonly Random random = new(1);
    readonly List<Particle> flying = [];
    Shown[] shown = [];
    /// <summary>
    /// Owed carries the fraction of a particle over: 1.5 due emits one now and leaves 0.5 for the
    /// next update.
    /// </summary>
    float time, owed;
    bool coming;

    public Spray Spray { get; set; } = spray;

    /// <summary>Seconds from the start until the last particle has vanished; of a loop, one round.</summary>
    public float Duration => Spray.Duration + Spray.Life.Item2;

    /// <summary>Whether it is emitting, or particles are still alive.</summary>
    public bool IsPlaying => coming || flying.Count > 0;

    /// <summary>Starts emitting from the beginning.</summary>
    public void Play()
    {
        time = 0;
        owed = Spray.AtOnce;
        coming = true;
        Redraw();
    }

    /// <summary>Stops emitting; live particles continue.</summary>
    public void Stop() => coming = false;

    /// <summary>Removes all live particles.</summary>
    public void Clear()
    {
        flying.Clear();
        Redraw();
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        // Comes before the removals, so that the update in which the last particle vanishes still
        // clears it from the screen.
        Redraw();
        var seconds = Stage.Time.Delta;
        // A power of the time makes drag independent of the frame rate: with 0.75, half a second
        // leaves 0.25^0.5 = 0.5 of the speed.
        var slower = MathF.Pow(1 - Spray.Drag, seconds);
        for (var i = flying.Count - 1; i >= 0; i--)
        {
            ref var particle = ref CollectionsMarshal.AsSpan(flying)[i];
            particle.Age += seconds;
            particle.Speed = particle.Speed * slower + Spray.Pull * seconds;
            particle.Place += particle.Speed * seconds;
            if (particle.Age < particle.Life) continue;
            // The last particle fills the gap, which saves shifting the rest. Going backwards, it
            // has already been moved in this update.
            particle = flying[^1];
            flying.RemoveAt(flying.Count - 1);
        }
        if (!coming) return;
        time += seconds;
        owed += Spray.PerSecond * seconds;
        for (; owed >= 1; owed--) flying.Add(New());
        if (time < Spray.Duration) return;
        coming = Spray.Loops;
        if (Spray.Loops)
        {
            time = 0;
            // Added to the remainder, and emitted in the next update.
            owed += Spray.AtOnce;
        }
    }

    protected internal override void Draw(Painter painter)
    {
        if (flying.Count == 0) return;
        var (picture, colors) = (Spray.Picture, Spray.Colors);
        // The longer side becomes 1, so 200 by 100 gives (1, 0.5) and a particle's size is its
        // longer side.
        var proportions = picture.Size / MathF.Max(picture.Size.X, picture.Size.Y);
        if (shown.Length != colors.Count) shown = new Shown[colors.Count];
        var pivot = new Vector2(painter.Size.X * Object.Pivot.X, painter.Size.Y * (1 - Object.Pivot.Y));
        foreach (ref var particle in CollectionsMarshal.AsSpan(flying))
        {
            var color = colors[particle.Color] * painter.Color;
            // Asks for the largest starting size whatever the particle's own, so that all of one
            // colour share a picture.
            if (shown[particle.Color].For(picture.Art, proportions * Spray.Size.Item2, color, painter) is not { } raster) continue;
            var age = particle.Age / particle.Life;
            var size = proportions * particle.Size * (1 + (Spray.SizeAtEnd - 1) * age);
            // Tumbling squashes the height, to half at 60 degrees. The angle and the vertical
            // offset are negated because particles count upwards but the canvas downwards.
            var place = Matrix3x2.CreateScale(1, MathF.Cos(Radians(particle.Tumble * particle.Age)))
                * Matrix3x2.CreateRotation(-Radians(particle.Angle + particle.Spin * particle.Age))
                * Matrix3x2.CreateTranslation(pivot + particle.Place * new Vector2(1, -1));
            // With a first share of 0.2, a particle at 0.1 of its life is half visible.
            var fade = Math.Min(1, Math.Min(Share(age, Spray.Fade.Item1), Share(1 - age, Spray.Fade.Item2)));
            painter.Draw(raster, SKRect.Create(-size.X / 2, -size.Y / 2, size.X, size.Y), color with { A = color.A * fade }, place);
        }

        static float Share(float at, float of) => of <= 0 ? 1 : at / of;
    }

    Particle New()
    {
        var (sin, cos) = MathF.SinCos(Radians(Between(Spray.Direction)));
        // The order of these lines decides which random number each value gets.
        return new()
        {
            Place = Object.Bounds.Min + Object.Size * new Vector2(random.NextSingle(), random.NextSingle()),
            Speed = new Vector2(cos, sin) * Between(Spray.Speed),
            Life = Between(Spray.Life),
            Size = Between(Spray.Size),
            Angle = Spray.Spin == default ? 0 : 360 * random.NextSingle(),
            Spin = Between(Spray.Spin),
            Tumble = Between(Spray.Tumble),
            Color = random.Next(Spray.Colors.Count),
        };
    }

    float Between((float Least, float Most) range) => range.Least + (range.Most - range.Least) * random.NextSingle();

    static float Radians(float degrees) => degrees * MathF.PI / 180;

    struct Particle
    {
        public Vector2 Place, Speed;
        public float Age, Life, Size, Angle, Spin, Tumble;
        public int Color;
    }
}
