/*
 * Wraps a function from time share to distance share in an immutable object, so that one instance
 * can serve many motions at once. A motion hands its share of the current run to At while seeking
 * and shows the result, which may lie below 0 or above 1. The presets are built once and can be
 * looked up by name, ignoring case; overshoots, Bézier curves and drawn curves are made on demand
 * and can't be looked up.
 */
namespace Corvane.Stages;

/// <summary>An easing function: it maps the fraction of the time to the fraction of the distance.</summary>
public sealed class Ease
{
    const float BackOvershoot = 1.70158f;

    readonly Func<float, float> curve;

    Ease(string name, Func<float, float> curve)
    {
        Name = name;
        this.curve = curve;
    }

    /// <summary>The name by which settings choose it.</summary>
    public string Name { get; }

    public static Ease Linear { get; } = new("Linear", t => t);
    public static Ease InSine { get; } = new("InSine", t => 1 - MathF.Cos(t * MathF.PI / 2));
    public static Ease OutSine { get; } = new("OutSine", t => MathF.Sin(t * MathF.PI / 2));
    public static Ease InOutSine { get; } = new("InOutSine", t => (1 - MathF.Cos(t * MathF.PI)) / 2);
    public static Ease InQuad { get; } = In("InQuad", 2);
    public static Ease OutQuad { get; } = Out("OutQuad", 2);
    public static Ease InOutQuad { get; } = InOut("InOutQuad", 2);
    public static Ease InCubic { get; } = In("InCubic", 3);
    public static Ease OutCubic { get; } = Out("OutCubic", 3);
    public static Ease InOutCubic { get; } = InOut("InOutCubic", 3);
    public static Ease InQuart { get; } = In("InQuart", 4);
    public static Ease OutQuart { get; } = Out("OutQuart", 4);
    public static Ease InOutQuart { get; } = InOut("InOutQuart", 4);
    public static Ease InOutCirc { get; } = new("InOutCirc", t => t < 0.5f
        ? (1 - MathF.Sqrt(1 - 4 * t * t)) / 2
        : (MathF.Sqrt(1 - 4 * (1 - t) * (1 - t)) + 1) / 2);
    public static Ease InBack { get; } = new("InBack", t => Back(t, BackOvershoot));
    public static Ease OutBack { get; } = OutBackBy(BackOvershoot);
    /// <summary>
    /// Each half is drawn at half height, which would halve the overshoot too. The factor 1.525
    /// raises the dip from about 0.1 to 0.2, so that 0.1 remains after halving.
    /// </summary>
    public static Ease InOutBack { get; } = new("InOutBack", t => t < 0.5f
        ? Back(2 * t, BackOvershoot * 1.525f) / 2
        : 1 - Back(2 - 2 * t, BackOvershoot * 1.525f) / 2);

    /// <summary>
    /// Must stay below the presets: static initializers run in textual order, and a preset declared
    /// further down would still be null here.
    /// </summary>
    static readonly Dictionary<string, Ease> Known = new Ease[]
    {
        Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
        InQuart, OutQuart, InOutQuart, InOutCirc, InBack, OutBack, InOutBack,
    }.ToDictionary(e => e.Name, StringComparer.OrdinalIgnoreCase);

    /// <summary>The ease of a name in the settings.</summary>
    public static Ease Named(string name) => Known.TryGetValue(name, out var ease)
        ? ease
        : throw new ArgumentException($"There is no ease \"{name}\"; there are {string.Join(", ", Known.Keys)}.");

    /// <summary>Shoots past the end and comes back; 1.7 passes it by a tenth.</summary>
    public static Ease OutBackBy(float overshoot) => new("OutBack", t => 1 - Back(1 - t, overshoot));

    /// <summary>Follows a Bézier curve from 0, 0 to 1, 1 with these two control points, as style sheets give them.</summary>
    public static Ease Bezier(float x1, float y1, float x2, float y2)
    {
        return new("Bezier", t =>
        {
            // Halves the range 16 times to find the curve parameter whose x is t, to within
            // 1/65536. This needs x to rise along the curve, as it does with x1 and x2 from 0 to
            // 1.
            var (low, high) = (0f, 1f);
            for (var i = 0; i < 16; i++)
            {
                var middle = (low + high) / 2;
                if (Along(x1, x2, middle) < t) low = middle;
                else high = middle;
            }
            return Along(y1, y2, high);
        });

        static float Along(float first, float second, float at) =>
            3 * (1 - at) * (1 - at) * at * first + 3 * (1 - at) * at * at * second + at * at * at;
    }

    /// <summary>Follows a drawn curve.</summary>
    public static Ease Along(Curve curve) => new("Curve", curve.At);

    /// <summary>Returns the fraction of the distance at this fraction of the time.</summary>
    public float At(float fraction) => curve(fraction);

    public override string ToString() => Name;

    static Ease In(string name, int power) => new(name, t => Power(t, power));
    static Ease Out(string name, int power) => new(name, t => 1 - Power(1 - t, power));
    /// <summary>
    /// The second half mirrors the first, and both give 0.5 in the middle. With power 2, 0.25 gives
    /// 0.125 and 0.75 gives 0.875.
    /// </summary>
    static Ease InOut(string name, int power) =>
        new(name, t => t < 0.5f ? Power(2 * t, power) / 2 : 1 - Power(2 - 2 * t, power) / 2);

    static float Power(float value, int power)
    {
        var result = value;
        while (--power > 0) result *= value;
        return result;
    }

    /// <summary>
    /// Gives 0 at 0 and 1 at 1 for any overshoot, and is negative below overshoot / (overshoot +
    /// 1). With 1.70158 that is up to about 0.63, with the lowest point near -0.1 at 0.42.
    /// </summary>
    static float Back(float t, float overshoot) => t * t * ((overshoot + 1) * t - overshoot);
}
