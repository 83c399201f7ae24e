/*
 * Holds mono sound as an array of samples and provides the mixing, filtering, echo and file output
 * that the recipes need. Nearly all of Tape's methods change the tape in place and return it, so
 * calls can be chained and their order matters. A Filter remembers its last two inputs and
 * outputs, so it must be fed samples in order and belongs to one signal at a time.
 */
using System.Buffers.Binary;
using System.Text;

namespace Corvane.Workshop.Sounds;

/// <summary>A stretch of sound in one channel, on which others can be laid.</summary>
public sealed class Tape(double seconds)
{
    public const int Rate = 44100;

    /// <summary>
    /// The length is cut to whole samples and stays fixed: 0.5 seconds give 22050, all silent at
    /// first.
    /// </summary>
    public float[] Samples { get; private set; } = new float[(int)(seconds * Rate)];

    public double Seconds => (double)Samples.Length / Rate;

    /// <summary>Lays another sound on this one; what reaches past the end is cut.</summary>
    public Tape Add(double at, Tape other, double gain = 1)
    {
        // The time must not be negative, or the first index would fall before the array.
        var start = (int)(at * Rate);
        for (var i = 0; i < other.Samples.Length && start + i < Samples.Length; i++)
            Samples[start + i] += (float)(other.Samples[i] * gain);
        return this;
    }

    /// <summary>
    /// The factor is linear, not in decibels: 2 doubles each sample, and nothing is clipped here.
    /// </summary>
    public Tape Gain(double gain)
    {
        for (var i = 0; i < Samples.Length; i++)
            Samples[i] *= (float)gain;
        return this;
    }

    /// <summary>Soft-clips the peaks, so that a short tap can be as loud as a tune.</summary>
    public Tape Soften()
    {
        // Quiet samples hardly change, 0.1 becoming 0.0997, while 1 becomes 0.76 and nothing gets
        // beyond 1.
        for (var i = 0; i < Samples.Length; i++)
            Samples[i] = MathF.Tanh(Samples[i]);
        return this;
    }

    /// <summary>Runs every sample through a filter.</summary>
    public Tape Through(Filter filter)
    {
        for (var i = 0; i < Samples.Length; i++)
            Samples[i] = filter.Next(Samples[i]);
        return this;
    }

    /// <summary>Puts the sound into a small wooden room: early echoes, then a short dark tail.</summary>
    public Tape InRoom(double amount)
    {
        // Echoes are gathered apart, so that all four lines below hear the dry sound and not each
        // other.
        var wet = new float[Samples.Length];
        // Four echo lines repeat after about 25, 29, 34 and 38 milliseconds; the unequal delays
        // keep their repeats from falling together.
        foreach (var (delay, feedback) in new[] { (1103, 0.72), (1277, 0.70), (1493, 0.68), (1687, 0.66) })
        {
            var line = new float[delay];
            var dark = Filter.LowPass(2600);
            for (var i = 0; i < wet.Length; i++)
            {
                // The slot still holds what was stored one delay ago, so it must be read before it
                // is overwritten. Feedback below 1 makes the echo die away, and the low-pass
                // darkens each round.
                var echo = line[i % delay];
                line[i % delay] = dark.Next((float)(Samples[i] + echo * feedback));
                wet[i] += echo;
            }
        }
        // Two all-pass stages in a row blur the echoes into a tail. A single 1 comes out as -0.6
        // at once and as 0.64 one delay later, then fades.
        foreach (var delay in new[] { 241, 83 })
        {
            var line = new float[delay];
            for (var i = 0; i < wet.Length; i++)
            {
                var old = line[i % delay];
                line[i % delay] = wet[i] + old * 0.6f;
                wet[i] = old - line[i % delay] * 0.6f;
            }
        }
        for (var i = 0; i < wet.Length; i++)
            Samples[i] += (float)(wet[i] * amount);
        return this;
    }

    /// <summary>Takes out what nobody hears, and lets both ends meet silence without a click.</summary>
    public Tape Finish(double fade)
    {
        // Filtering comes before the fades, because it could otherwise lift the ends off zero
        // again.
        Through(Filter.HighPass(45));
        var (rise, fall) = ((int)(0.001 * Rate), (int)(fade * Rate));
        // Ramps up over 44 samples, which the tape must at least have.
        for (var i = 0; i < rise; i++)
            Samples[i] *= (float)i / rise;
        for (var i = 1; i <= fall && i <= Samples.Length; i++)
        {
            // Runs from 0 at the last sample towards 1; the curve is flat at both ends, with 0.25
            // giving 0.16 and 0.5 giving 0.5.
            var rest = (i - 1.0) / fall;
            Samples[^i] *= (float)(rest * rest * (3 - 2 * rest));
        }
        return this;
    }

    /// <summary>Writes a WAV file of 16 bits.</summary>
    public void Write(string path)
    {
        var bytes = new byte[44 + Samples.Length * 2];
        var span = bytes.AsSpan();
        // The four dots only keep the place of the size, which the next line writes over them.
        Encoding.ASCII.GetBytes("RIFF....WAVEfmt ", span);
        BinaryPrimitives.WriteInt32LittleEndian(span[4..], bytes.Length - 8);
        BinaryPrimitives.WriteInt32LittleEndian(span[16..], 16);
        BinaryPrimitives.WriteInt16LittleEndian(span[20..], 1);
        BinaryPrimitives.WriteInt16LittleEndian(span[22..], 1);
        BinaryPrimitives.WriteInt32LittleEndian(span[24..], Rate);
        BinaryPrimitives.WriteInt32LittleEndian(span[28..], Rate * 2);
        BinaryPrimitives.WriteInt16LittleEndian(span[32..], 2);
        BinaryPrimitives.WriteInt16LittleEndian(span[34..], 16);
        Encoding.ASCII.GetBytes("data", span[36..]);
        BinaryPrimitives.WriteInt32LittleEndian(span[40..], Samples.Length * 2);
        // Clamping first keeps the product within plus or minus 32767, so the cast to short can't
        // overflow.
        for (var i = 0; i < Samples.Length; i++)
            BinaryPrimitives.WriteInt16LittleEndian(span[(44 + i * 2)..], (short)Math.Round(Math.Clamp(Samples[i], -1, 1) * 32767));
        File.WriteAllBytes(path, bytes);
    }
}

/// <summary>A biquad filter.</summary>
public sealed class Filter
{
    readonly double a1, a2, b0, b1, b2;
    double x1, x2, y1, y2;

    /// <summary>
    /// Dividing by a0 here spares Next that division for every sample.
    /// </summary>
    Filter(double b0, double b1, double b2, double a0, double a1, double a2)
        => (this.b0, this.b1, this.b2, this.a1, this.a2) = (b0 / a0, b1 / a0, b2 / a0, a1 / a0, a2 / a0);

    public static Filter LowPass(double frequency, double q = 0.7)
    {
        var (cos, alpha) = Angle(frequency, q);
        return new((1 - cos) / 2, 1 - cos, (1 - cos) / 2, 1 + alpha, -2 * cos, 1 - alpha);
    }

    public static Filter HighPass(double frequency, double q = 0.7)
    {
        var (cos, alpha) = Angle(frequency, q);
        return new((1 + cos) / 2, -1 - cos, (1 + cos) / 2, 1 + alpha, -2 * cos, 1 - alpha);
    }

    public static Filter BandPass(double frequency, double q)
    {
        var (cos, alpha) = Angle(frequency, q);
        return new(alpha, 0, -alpha, 1 + alpha, -2 * cos, 1 - alpha);
    }

    /// <summary>Lifts what lies above the frequency.</summary>
    public static Filter HighShelf(double frequency, double decibels)
    {
        // The shelf's full lift is a squared: 4 decibels make a 1.26 and the gain 1.58, while the
        // lowest pitches keep a gain of 1.
        var (cos, alpha) = Angle(frequency, 0.7);
        var a = Math.Pow(10, decibels / 40);
        var root = 2 * Math.Sqrt(a) * alpha;
        return new(a * (a + 1 + (a - 1) * cos + root), -2 * a * (a - 1 + (a + 1) * cos), a * (a + 1 + (a - 1) * cos - root),
            a + 1 - (a - 1) * cos + root, 2 * (a - 1 - (a + 1) * cos), a + 1 - (a - 1) * cos - root);
    }

    public float Next(float x)
    {
        // Works in doubles, since y is fed back and rounding errors would return with it.
        var y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
        (x2, x1, y2, y1) = (x1, x, y1, y);
        return (float)y;
    }

    /// <summary>
    /// Expects a frequency between 0 and half of Rate, where the sine and so alpha are positive,
    /// and a q above 0; a larger q gives a narrower band.
    /// </summary>
    static (double Cos, double Alpha) Angle(double frequency, double q)
    {
        var w = 2 * Math.PI * frequency / Tape.Rate;
        return (Math.Cos(w), Math.Sin(w) / (2 * q));
    }
}
