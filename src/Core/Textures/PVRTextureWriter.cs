using BCnEncoder.Encoder;
using BCnEncoder.Shared;

namespace Corvane.Core;

/// <summary>Makes PVR textures with soft alpha, in the format BC3.</summary>
public static class PVRTextureWriter
{
    /// <param name="pixels">Red, green, blue and alpha of each pixel, the upper left one first.</param>
    /// <param name="width">In pixels.</param>
    /// <param name="height">In pixels.</param>
    public static byte[] Write(ReadOnlySpan<byte> pixels, int width, int height)
    {
        var encoder = new BcEncoder(CompressionFormat.Bc3);
        encoder.OutputOptions.GenerateMipMaps = false;
        return PVRImage.Create(PixelFormat.BC3, width, height, encoder.EncodeToRawBytes(pixels, width, height, BCnEncoder.Encoder.PixelFormat.Rgba32));
    }
}
