using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Changes and prints colours without clamping their channels.</summary>
public static class ColorExt
{
    /// <summary>Another colour with this one's alpha.</summary>
    public static Color SetRGB(this Color color, Color other) => other.Alpha(color.A);

    /// <summary>The colour made lighter or darker, with the same alpha.</summary>
    public static Color MultiplayRGB(this Color color, float coef) => color * new Color(coef, coef, coef);

    public static string ToStringHexRGB(this Color color) => $"#{Hex(color.R)}{Hex(color.G)}{Hex(color.B)}";

    public static string ToStringHexRGBA(this Color color) => color.ToStringHexRGB() + Hex(color.A);

    static string Hex(float channel) => $"{(int)MathF.Round(channel * 255):X2}";
}
