using System.Globalization;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>A colour. Its channels may exceed 1, and are clamped only when drawn.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static Color White => new(1, 1, 1);
    public static Color Black => new(0, 0, 0);
    public static Color Clear => new(0, 0, 0, 0);

    /// <summary>The colour of a text like "#1C7A63", or with alpha "#062A239E".</summary>
    public static Color Parse(string hex) => TryParse(hex, out var color)
        ? color
        : throw new FormatException($"\"{hex}\" is not a colour like #RRGGBB or #RRGGBBAA.");

    /// <summary>Reads a colour as <see cref="Parse"/> does; false when the text is none.</summary>
    public static bool TryParse(ReadOnlySpan<char> hex, out Color color)
    {
        var digits = hex.TrimStart('#');
        color = default;
        if (digits.Length is not (6 or 8) || !uint.TryParse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var bits))
            return false;
        if (digits.Length == 6) bits = (bits << 8) | 0xFF;
        color = new((bits >> 24) / 255f, ((bits >> 16) & 0xFF) / 255f, ((bits >> 8) & 0xFF) / 255f, (bits & 0xFF) / 255f);
        return true;
    }

    public static implicit operator Color(string hex) => Parse(hex);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public static Color Lerp(Color a, Color b, float at) =>
        new(a.R + (b.R - a.R) * at, a.G + (b.G - a.G) * at, a.B + (b.B - a.B) * at, a.A + (b.A - a.A) * at);

    /// <summary>The same colour with this alpha.</summary>
    public Color Alpha(float alpha) => this with { A = alpha };

    /// <summary>"#RRGGBB", with alpha "#RRGGBBAA".</summary>
    public override string ToString()
    {
        var color = ToSkia();
        var rgb = $"#{color.Red:X2}{color.Green:X2}{color.Blue:X2}";
        return color.Alpha == 255 ? rgb : $"{rgb}{color.Alpha:X2}";
    }

    internal SKColor ToSkia(float alpha = 1) => new(Byte(R), Byte(G), Byte(B), Byte(A * alpha));

    static byte Byte(float channel) => (byte)(Math.Clamp(channel, 0, 1) * 255 + 0.5f);
}
