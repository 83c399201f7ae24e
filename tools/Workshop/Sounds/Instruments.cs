namespace Corvane.Workshop.Sounds;

/// <summary>What the game's sounds are made of: paper, felt, small pieces of wood and a soft marimba.</summary>
sealed class Instruments(ulong seed)
{
    readonly Dice dice = new(seed);

    /// <summary>Returns a random number from 0 to 1, to vary the sounds.</summary>
    public double Chance() => dice.NextDouble();

    /// <summary>A wooden bar over its tube, struck with a soft mallet.</summary>
    /// <param name="note">Half tones above middle C.</param>
    public Tape Bar(double note, double length = 1)
    {
        var pitch = 261.63 * Math.Pow(2, note / 12);
        var decay = length * 0.34 * Math.Pow(261.63 / pitch, 0.55);
        var tape = new Tape(decay * 6);
        Ring(tape, pitch, 1, decay, 0.004);
        Ring(tape, pitch * 2, 0.07, decay * 0.5, 0.004);
        Ring(tape, pitch * 3.93, 0.16, decay * 0.16, 0.002);
        Ring(tape, pitch * 9.2, 0.03, decay * 0.05, 0.001);
        return tape.Add(0, Noise(0.03, 0.001, 0.006, Filter.LowPass(1400)), 0.25);
    }

    /// <summary>A tap on a small block of hard wood.</summary>
    public Tape Wood(double pitch, double decay = 0.02)
    {
        var tape = new Tape(decay * 7);
        Ring(tape, pitch, 1, decay, 0.0015);
        Ring(tape, pitch * 2.57, 0.35, decay * 0.5, 0.001);
        Ring(tape, pitch * 4.3, 0.12, decay * 0.3, 0.001);
        return tape.Add(0, Noise(0.02, 0.0008, 0.003, Filter.LowPass(3500)), 0.3);
    }

    /// <summary>Something light that comes to rest on the cloth.</summary>
    public Tape Felt(double pitch = 140, double decay = 0.03)
    {
        var tape = new Tape(decay * 7);
        var phase = 0.0;
        for (var i = 0; i < tape.Samples.Length; i++)
        {
            var time = (double)i / Tape.Rate;
            phase += 2 * Math.PI * pitch * (1 + 0.7 * Math.Exp(-time / 0.012)) / Tape.Rate;
            tape.Samples[i] = (float)(Math.Sin(phase) * Math.Exp(-time / decay) * Math.Min(1, time / 0.002));
        }
        return tape;
    }

    /// <summary>A card sliding over others: a breath of noise.</summary>
    public Tape Slide(double seconds, double pitch, double peak = 0.4)
        => Noise(seconds * 1.5, seconds * peak, seconds * (1 - peak) / 5, Filter.BandPass(pitch, 0.8)).Through(Filter.LowPass(4500));

    /// <summary>A card laid down: its edge, then its face, then the table beneath. No two fall alike.</summary>
    public Tape Card(double weight = 1)
    {
        var pitch = 1700 * (0.85 + 0.3 * dice.NextDouble());
        var tape = new Tape(0.13);
        tape.Add(0, Noise(0.05, 0.003, 0.005, Filter.BandPass(pitch * 1.4, 0.9)), 0.5);
        tape.Add(0.010 + 0.005 * dice.NextDouble(), Noise(0.1, 0.002, 0.010, Filter.BandPass(pitch, 0.8)), 0.9);
        tape.Add(0.012, Wood(330 * (0.9 + 0.2 * dice.NextDouble()), 0.010), 0.12 * weight);
        tape.Add(0.012, Felt(150 * (0.9 + 0.2 * dice.NextDouble()), 0.016), 0.12 * weight);
        return tape.Through(Filter.LowPass(4500)).Through(Filter.LowPass(7000));
    }

    Tape Noise(double seconds, double attack, double decay, Filter filter)
    {
        var tape = new Tape(seconds);
        for (var i = 0; i < tape.Samples.Length; i++)
        {
            var time = (double)i / Tape.Rate;
            var loud = time < attack ? Math.Pow(Math.Sin(time / attack * Math.PI / 2), 2) : Math.Exp((attack - time) / decay);
            tape.Samples[i] = (float)((dice.NextDouble() * 2 - 1) * loud);
        }
        return tape.Through(filter);
    }

    static void Ring(Tape tape, double pitch, double gain, double decay, double attack)
    {
        if (pitch > 9000) return;
        for (var i = 0; i < tape.Samples.Length; i++)
        {
            var time = (double)i / Tape.Rate;
            tape.Samples[i] += (float)(gain * Math.Sin(2 * Math.PI * pitch * time) * Math.Exp(-time / decay) * Math.Min(1, time / attack));
        }
    }
}
