using System.Globalization;

namespace Corvane.Core;

public static class FloatExtension
{
    /// <summary>Seconds as a clock shows them: 307 gives 05:07, and 6000 gives 100:00.</summary>
    public static string ConvertToMMSS(this int value) =>
        string.Create(CultureInfo.InvariantCulture, $"{value / 60:00}:{value % 60:00}");

    public static string ConvertToMMSS(this float value) => ((int)MathF.Round(value)).ConvertToMMSS();
}
