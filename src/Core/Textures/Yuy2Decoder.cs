namespace Corvane.Core;

/// <summary>Unpacks YUY2: four bytes hold the brightness of two pixels and the colour that they share, in the ranges of BT.601.</summary>
static class Yuy2Decoder
{
    public static byte[] Decode(ReadOnlySpan<byte> data, int width, int height)
    {
        var pixels = new byte[width * height * 4];
        var pairsInRow = (width + 1) / 2;
        for (var i = 0; i < width * height; i++)
        {
            var (row, column) = Math.DivRem(i, width);
            var pair = data.Slice((row * pairsInRow + column / 2) * 4, 4);
            var luma = 1.164f * (pair[column % 2 * 2] - 16);
            var blue = pair[1] - 128;
            var red = pair[3] - 128;
            pixels[i * 4] = ToByte(luma + 1.596f * red);
            pixels[i * 4 + 1] = ToByte(luma - 0.392f * blue - 0.813f * red);
            pixels[i * 4 + 2] = ToByte(luma + 2.017f * blue);
            pixels[i * 4 + 3] = byte.MaxValue;
        }
        return pixels;
    }

    static byte ToByte(float channel) => byte.CreateSaturating(MathF.Round(channel));
}
