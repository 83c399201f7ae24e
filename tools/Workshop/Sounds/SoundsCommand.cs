namespace Corvane.Workshop.Sounds;

/// <summary>Generates every sound of the game at equal loudness, and prints measurements of each.</summary>
static class SoundsCommand
{
    const double Loudness = -20;

    public static int Run()
    {
        Directory.CreateDirectory("assets/sounds");
        Console.WriteLine($"{"",-26}{"ms",6}{"loud",8}{"peak",8}{"mean",9}{"end",8}{"centre",8}");
        ulong seed = 1;
        foreach (var (name, recipe) in Recipes.All)
        {
            var tape = recipe(new Instruments(seed++ << 20));
            tape.Finish(Math.Min(0.25, tape.Seconds * 0.3));
            tape.Gain(Gain(Loudness - Measure.Loudness(tape))).Soften();
            tape.Write($"assets/sounds/{name}.wav");
            Console.WriteLine($"{name,-26}{tape.Seconds * 1000,6:0}{Measure.Loudness(tape),8:0.0}{Measure.Peak(tape),8:0.0}"
                + $"{tape.Samples.Average(),9:0.00000}{Measure.End(tape),8:0}{Measure.Centre(tape),8:0}");
        }
        return 0;
    }

    static double Gain(double decibels) => Math.Pow(10, decibels / 20);
}

/// <summary>Measurements of a sound; loudness is in decibels below full scale.</summary>
static class Measure
{
    /// <summary>The loudest fifth of a second, weighted as ears do.</summary>
    public static double Loudness(Tape tape)
    {
        var (shelf, high) = (Filter.HighShelf(1500, 4), Filter.HighPass(60, 0.5));
        var window = Tape.Rate / 5;
        var power = tape.Samples.Select(sample => Math.Pow(high.Next(shelf.Next(sample)), 2)).ToArray();
        double sum = 0, most = 1e-12;
        for (var i = 0; i < power.Length; i++)
        {
            sum += power[i] - (i >= window ? power[i - window] : 0);
            most = Math.Max(most, sum);
        }
        return 10 * Math.Log10(most / window);
    }

    public static double Peak(Tape tape) => Decibels(tape.Samples.Max(Math.Abs));

    /// <summary>The peak of the last hundred samples; a high one is heard as a click.</summary>
    public static double End(Tape tape) => Decibels(tape.Samples[^100..].Max(Math.Abs));

    /// <summary>The pitch at which half of the sound's power lies lower and half higher.</summary>
    public static double Centre(Tape tape)
    {
        const int bands = 200;
        var powers = new double[bands];
        for (var band = 0; band < bands; band++)
        {
            var filter = Filter.BandPass(Pitch(band), 12);
            powers[band] = tape.Samples.Sum(sample => Math.Pow(filter.Next(sample), 2));
        }
        var (half, at) = (powers.Sum() / 2, 0);
        while ((half -= powers[at]) > 0)
            at++;
        return Pitch(at);

        static double Pitch(int band) => 50 * Math.Pow(300, (double)band / bands);
    }

    static double Decibels(double amplitude) => 20 * Math.Log10(Math.Max(amplitude, 1e-6));
}
