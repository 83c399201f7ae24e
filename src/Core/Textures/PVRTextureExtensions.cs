using System.Runtime.InteropServices;
using BCnEncoder.Decoder;
using BCnEncoder.Shared;
using Corvane.Stages;

namespace Corvane.Core;

public static class PVRTextureExtensions
{
    public static bool IsValidTextureFormat(this PVRImage image) => FormatOf(image.PixelFormat) != CompressionFormat.Unknown;

    /// <summary>Unpacks the texture in its full size.</summary>
    /// <exception cref="NotSupportedException">Its format can't be unpacked here.</exception>
    /// <exception cref="InvalidDataException">It holds fewer bytes than its size needs.</exception>
    public static Picture LoadIntoTexture(this PVRImage image)
    {
        var format = FormatOf(image.PixelFormat);
        if (format == CompressionFormat.Unknown) throw new NotSupportedException($"Unsupported PixelFormat! {image.PixelFormat}");

        var decoder = new BcDecoder();
        var needed = BlocksAlong(image.Width) * BlocksAlong(image.Height) * decoder.GetBlockSize(format);
        if (needed == 0 || needed > image.TextureData.Length) throw new InvalidDataException("The texture's data don't fit its size.");
        var pixels = decoder.DecodeRaw(image.TextureData[..(int)needed].ToArray(), (int)image.Width, (int)image.Height, format);
        return Picture.FromPixels(MemoryMarshal.AsBytes(pixels.AsSpan()), (int)image.Width, (int)image.Height);
    }

    static long BlocksAlong(uint pixels) => ((long)pixels + 3) / 4;

    static CompressionFormat FormatOf(PixelFormat format) => format switch
    {
        PixelFormat.BC1 => CompressionFormat.Bc1,
        PixelFormat.BC3 => CompressionFormat.Bc3,
        PixelFormat.BC4 => CompressionFormat.Bc4,
        PixelFormat.BC5 => CompressionFormat.Bc5,
        PixelFormat.BC7 => CompressionFormat.Bc7,
        _ => CompressionFormat.Unknown,
    };
}
