using System.Runtime.InteropServices;
using BCnEncoder.Decoder;
using BCnEncoder.Shared;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Unpacks textures into pictures.</summary>
public static class PVRTextureExtensions
{
    public static bool IsValidTextureFormat(this PVRImage image) => BlockSize(image.PixelFormat) > 0;

    /// <summary>The texture in its full size.</summary>
    /// <exception cref="NotSupportedException">Its format can't be unpacked here.</exception>
    /// <exception cref="InvalidDataException">It holds fewer bytes than its size needs.</exception>
    public static Picture LoadIntoTexture(this PVRImage image, float pixelsPerUnit = 1, string name = "")
    {
        var blockSize = BlockSize(image.PixelFormat);
        if (blockSize == 0) throw new NotSupportedException($"Unsupported PixelFormat! {image.PixelFormat}");

        var needed = BlocksAlong(image.Width) * BlocksAlong(image.Height) * blockSize;
        if (needed == 0 || needed > image.TextureData.Length) throw new InvalidDataException("The texture's data don't fit its size.");
        var data = image.TextureData[..(int)needed];
        var (width, height) = ((int)image.Width, (int)image.Height);
        return Picture.FromPixels(Decode(data, width, height, image.PixelFormat), width, height, pixelsPerUnit, name);
    }

    static ReadOnlySpan<byte> Decode(ReadOnlySpan<byte> data, int width, int height, PixelFormat format) => format switch
    {
        PixelFormat.BC1 => Decode(data, width, height, CompressionFormat.Bc1),
        PixelFormat.BC3 => Decode(data, width, height, CompressionFormat.Bc3),
        PixelFormat.BC4 => Decode(data, width, height, CompressionFormat.Bc4),
        PixelFormat.BC5 => Decode(data, width, height, CompressionFormat.Bc5),
        PixelFormat.BC7 => Decode(data, width, height, CompressionFormat.Bc7),
        _ => EtcDecoder.Decode(data, width, height, format),
    };

    static ReadOnlySpan<byte> Decode(ReadOnlySpan<byte> data, int width, int height, CompressionFormat format) =>
        MemoryMarshal.AsBytes(new BcDecoder().DecodeRaw(data.ToArray(), width, height, format).AsSpan());

    static long BlocksAlong(uint pixels) => ((long)pixels + 3) / 4;

    /// <summary>The bytes of 4 by 4 pixels, 0 for a format that can't be unpacked.</summary>
    static int BlockSize(PixelFormat format) => format switch
    {
        PixelFormat.ETC1 or PixelFormat.ETC2_RGB or PixelFormat.ETC2_RGB_A1 or PixelFormat.BC1 or PixelFormat.BC4 => 8,
        PixelFormat.ETC2_RGBA or PixelFormat.BC3 or PixelFormat.BC5 or PixelFormat.BC7 => 16,
        _ => 0,
    };
}
