using BCnEncoder.Encoder;
using BCnEncoder.Shared;

namespace Corvane.Core;

/// <summary>Makes PVR textures with soft alpha, in the format BC3.</summary>
public static class PVRTextureWriter
{
    const int BlockSide = 4;

    /// <param name="pixels">Red, green, blue and alpha of each pixel, the upper left one first.</param>
    /// <param name="width">In pixels.</param>
    /// <param name="height">In pixels.</param>
    public static byte[] Write(ReadOnlySpan<byte> pixels, int width, int height)
    {
        var filled = pixels.ToArray();
        for (var top = 0; top < height; top += BlockSide)
            for (var left = 0; left < width; left += BlockSide)
                FillClearPixels(filled, [.. PixelsOfBlock(left, top, width, height)]);
        var encoder = new BcEncoder(CompressionFormat.Bc3);
        encoder.OutputOptions.GenerateMipMaps = false;
        encoder.OutputOptions.Quality = CompressionQuality.BestQuality;
        return PVRImage.Create(PixelFormat.BC3, width, height, encoder.EncodeToRawBytes(filled, width, height, BCnEncoder.Encoder.PixelFormat.Rgba32));
    }

    /// <summary>Returns where each pixel of a block begins among the bytes.</summary>
    static IEnumerable<int> PixelsOfBlock(int left, int top, int width, int height) =>
        from y in Enumerable.Range(top, Math.Min(BlockSide, height - top))
        from x in Enumerable.Range(left, Math.Min(BlockSide, width - left))
        select (y * width + x) * 4;

    /// <summary>A block has only two colours and two between them. Clear pixels, which are black, would take one and leave a dark fringe.</summary>
    static void FillClearPixels(byte[] pixels, int[] block)
    {
        var mostOpaque = block.MaxBy(at => pixels[at + 3]);
        foreach (var at in block.Where(at => pixels[at + 3] == 0)) Array.Copy(pixels, mostOpaque, pixels, at, 3);
    }
}
