using System.Globalization;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>A field for a decimal number, shown with two decimals.</summary>
public sealed class FloatField(SceneObject parent, string label, float value) : NumberField<float>(parent, label, value)
{
    const float Epsilon = 0.001f;

    /// <summary>Beyond this a <see cref="float"/> no longer holds the hundredths that the field shows.</summary>
    public const float Largest = 100_000;

    protected override string Expected => $"Enter a number within ±{Largest}.";

    protected override string Format(float number) => number.ToString("F2", Signs);

    protected override float? Parse(string text) =>
        float.TryParse(text, NumberStyles.Float, Signs, out var number) && Math.Abs(number) <= Largest ? number : null;

    protected override bool Differ(float first, float second) => Math.Abs(first - second) >= Epsilon;
}
