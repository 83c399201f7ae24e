using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>Throws particles into the air; it can be played again and again.</summary>
public sealed class Particles(Spray spray) : Graphic
{
    // A source of its own: what only looks well must not change how cards are dealt.
    readonly Random random = new(1);
    readonly List<Particle> flying = [];
    SKPoint[] corners = [], places = [];
    SKColor[] colors = [];
    ushort[] triangles = [];
    Shown shown;
    (Raster? Raster, SKShader? Shader) ink;
    float time, owed;
    bool coming;

    public Spray Spray { get; set; } = spray;

    /// <summary>Seconds from the start until the last particle has vanished; of a loop, one round.</summary>
    public float Duration => Spray.Duration + Spray.Life.Item2;

    /// <summary>Whether particles still come, or some are in the air.</summary>
    public bool IsPlaying => coming || flying.Count > 0;

    /// <summary>Begins to throw particles, from the start.</summary>
    public void Play()
    {
        (time, owed, coming) = (0, Spray.AtOnce, true);
        Redraw();
    }

    /// <summary>Lets no new particles come; those in the air fly on.</summary>
    public void Stop() => coming = false;

    /// <summary>Removes the particles in the air.</summary>
    public void Clear()
    {
        flying.Clear();
        Redraw();
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        Redraw();
        var seconds = Stage.Time.Delta;
        var slower = MathF.Pow(1 - Spray.Drag, seconds);
        for (var i = flying.Count - 1; i >= 0; i--)
        {
            ref var particle = ref CollectionsMarshal.AsSpan(flying)[i];
            particle.Age += seconds;
            particle.Speed = particle.Speed * slower + Spray.Pull * seconds;
            particle.Place += particle.Speed * seconds;
            if (particle.Age < particle.Life) continue;
            particle = flying[^1];
            flying.RemoveAt(flying.Count - 1);
        }
        if (!coming) return;
        time += seconds;
        owed += Spray.PerSecond * seconds;
        for (; owed >= 1; owed--) flying.Add(New());
        if (time < Spray.Duration) return;
        coming = Spray.Loops;
        if (Spray.Loops) (time, owed) = (0, owed + Spray.AtOnce);
    }

    protected internal override void Draw(Painter painter)
    {
        if (flying.Count == 0) return;
        var proportions = Spray.Picture.Size / MathF.Max(Spray.Picture.Size.X, Spray.Picture.Size.Y);
        if (shown.For(Spray.Picture.Art, proportions * Spray.Size.Item2, Color.White, painter) is not { } raster) return;
        if (ink.Raster != raster)
        {
            ink.Shader?.Dispose();
            ink = (raster, raster.Image.ToShader(SKShaderTileMode.Decal, SKShaderTileMode.Decal, new SKSamplingOptions(SKFilterMode.Linear)));
            corners = [];
        }
        if (corners.Length < flying.Count * 4) MakeRoom(flying.Count * 2, raster.Size);
        Array.Clear(colors);
        var pivot = new Vector2(painter.Size.X * Object.Pivot.X, painter.Size.Y * (1 - Object.Pivot.Y));
        for (var i = 0; i < flying.Count; i++)
        {
            var particle = flying[i];
            var age = particle.Age / particle.Life;
            var half = proportions * particle.Size * (1 + (Spray.SizeAtEnd - 1) * age) / 2;
            var (sin, cos) = MathF.SinCos(Radians(particle.Angle + particle.Spin * particle.Age));
            var across = new Vector2(cos, -sin) * half.X;
            var down = new Vector2(sin, cos) * half.Y * MathF.Cos(Radians(particle.Tumble * particle.Age));
            var middle = pivot + particle.Place * new Vector2(1, -1);
            Set(0, middle - across - down);
            Set(1, middle + across - down);
            Set(2, middle + across + down);
            Set(3, middle - across + down);
            var fade = MathF.Min(1, MathF.Min(Share(age, Spray.Fade.Item1), Share(1 - age, Spray.Fade.Item2)));
            colors.AsSpan(i * 4, 4).Fill((particle.Color * painter.Color).ToSkia(painter.Alpha * fade));

            void Set(int corner, Vector2 at) => corners[i * 4 + corner] = new(at.X, at.Y);
        }
        painter.Paint.Shader = ink.Shader;
        painter.Canvas.DrawVertices(SKVertexMode.Triangles, corners, places, colors, SKBlendMode.Modulate, triangles, painter.Paint);

        static float Share(float at, float of) => of <= 0 ? 1 : at / of;
    }

    /// <summary>Makes the lists that Skia is given longer; what is not used of them stays unseen.</summary>
    void MakeRoom(int count, SKSizeI picture)
    {
        (corners, places, colors, triangles) = (new SKPoint[count * 4], new SKPoint[count * 4], new SKColor[count * 4], new ushort[count * 6]);
        for (var i = 0; i < count; i++)
        {
            ReadOnlySpan<SKPoint> whole = [new(0, 0), new(picture.Width, 0), new(picture.Width, picture.Height), new(0, picture.Height)];
            whole.CopyTo(places.AsSpan(i * 4));
            ReadOnlySpan<int> halves = [0, 1, 2, 0, 2, 3];
            for (var corner = 0; corner < halves.Length; corner++) triangles[i * 6 + corner] = (ushort)(i * 4 + halves[corner]);
        }
    }

    Particle New()
    {
        var (sin, cos) = MathF.SinCos(Radians(Between(Spray.Direction)));
        return new()
        {
            Place = Object.Bounds.Min + Object.Size * new Vector2(random.NextSingle(), random.NextSingle()),
            Speed = new Vector2(cos, sin) * Between(Spray.Speed),
            Life = Between(Spray.Life),
            Size = Between(Spray.Size),
            Angle = Spray.Spin == default ? 0 : 360 * random.NextSingle(),
            Spin = Between(Spray.Spin),
            Tumble = Between(Spray.Tumble),
            Color = Spray.Colors[random.Next(Spray.Colors.Count)],
        };
    }

    float Between((float Least, float Most) range) => range.Least + (range.Most - range.Least) * random.NextSingle();

    static float Radians(float degrees) => degrees * MathF.PI / 180;

    struct Particle
    {
        public Vector2 Place, Speed;
        public float Age, Life, Size, Angle, Spin, Tumble;
        public Color Color;
    }
}
