namespace Corvane.Core;

/// <summary>Colours as one number with 16 bits for each channel, so that one multiplication changes all four.</summary>
static class WideColor
{
    /// <summary>The lower 8 bits of each channel. After a shift, the others can hold bits of the next one.</summary>
    public const ulong Mask = 0x00FF_00FF_00FF_00FF;

    public static ulong Of(int red, int green, int blue, int alpha)
    {
        return Clamp(red) | (Clamp(green) << 16) | (Clamp(blue) << 32) | (Clamp(alpha) << 48);

        static ulong Clamp(int channel) => (ulong)Math.Clamp(channel, 0, 255);
    }

    public static void Write(ulong color, Span<byte> pixel) =>
        (pixel[3], pixel[2], pixel[1], pixel[0]) = ((byte)(color >> 48), (byte)(color >> 32), (byte)(color >> 16), (byte)color);
}
