using System.Globalization;
using Corvane.Stages;

namespace Corvane.Core;

public static class StringExt
{
    /// <summary>A number without its sign, as short as it can be read: 999, 1.5k, 2.5M.</summary>
    public static string ToPowerString(this int value) => Math.Abs((double)value) switch
    {
        < 1_000 and var all => all.ToString(CultureInfo.InvariantCulture),
        < 1_000_000 and var all => (all / 1_000).ToString("F1", CultureInfo.InvariantCulture) + "k",
        var all => (all / 1_000_000).ToString("F1", CultureInfo.InvariantCulture) + "M",
    };

    /// <summary>Parses the name of an enumeration's value; on failure returns false, and logs if asked.</summary>
    public static bool TryParseToEnum<T>(this string? strEnum, out T enumValue, bool logError = true) where T : struct, Enum
    {
        if (Enum.TryParse(strEnum, out enumValue)) return true;
        if (logError) Log.Here.Error($"Can't parse \"{strEnum}\" to {typeof(T).Name}");
        return false;
    }

    /// <summary>Wraps a text in a caption's colour tag.</summary>
    public static string ToStringColorize(this object obj, Color color)
    {
        var clamped = new Color(Clamp(color.R), Clamp(color.G), Clamp(color.B), Clamp(color.A));
        return $"<color={clamped.ToStringHexRGBA()}>{obj}</color>";

        static float Clamp(float channel) => Math.Clamp(channel, 0, 1);
    }

    /// <summary>Wraps a text in a caption's size tag.</summary>
    public static string ToStringSized(this object str, float size) => string.Create(CultureInfo.InvariantCulture, $"<size={size}>{str}</size>");
}
