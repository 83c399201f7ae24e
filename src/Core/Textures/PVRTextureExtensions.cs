/*
 * Loads the full-size level of a PVR file as a Picture. LoadIntoTexture checks that the format is
 * known, then that there are enough bytes, then that the size is allowed, and only then lets
 * Decode choose a decoder. GetBlockSide serves both the byte count and the ASTC decoder, so the
 * two agree on the blocks. A new format needs a look at Decode, GetByteCount and GetBlockSide,
 * because each has a default case that would accept it.
 */
using System.Runtime.InteropServices;
using BCnEncoder.Decoder;
using BCnEncoder.Shared;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Unpacks textures into pictures.</summary>
public static class PVRTextureExtensions
{
    /// <summary>
    /// PixelFormat is whatever number the file holds, so it is looked up among the values of
    /// TextureFormat before a decoder is chosen by it.
    /// </summary>
    public static bool IsValidTextureFormat(this PVRImage image) => Enum.IsDefined((TextureFormat)image.PixelFormat);

    /// <exception cref="NotSupportedException">No texture can have the image's format.</exception>
    public static TextureFormat GetTextureFormat(this PVRImage image) => image.IsValidTextureFormat()
        ? (TextureFormat)image.PixelFormat
        : throw new NotSupportedException($"Unsupported PixelFormat! {image.PixelFormat}");

    /// <summary>The texture in its full size.</summary>
    /// <exception cref="NotSupportedException">No texture can have its format.</exception>
    /// <exception cref="InvalidDataException">It holds fewer bytes than its size needs, is too large, or has sides that its format can't have.</exception>
    public static Picture LoadIntoTexture(this PVRImage image, float pixelsPerUnit = 1, string name = "")
    {
        var needed = GetByteCount(image.GetTextureFormat(), image.Width, image.Height);
        if (needed == 0 || needed > image.TextureData.Length) throw new InvalidDataException("The texture's data don't fit its size.");
        // The comparison above keeps the count within an int, so the cast loses nothing. Smaller
        // mip levels after the first are cut off.
        var data = image.TextureData[..(int)needed];
        var (width, height) = ((int)image.Width, (int)image.Height);
        // This comes before decoding, which allocates four bytes for each pixel.
        if (!Payload.FitsPicture(width, height)) throw new InvalidDataException("The texture is too large.");
        return Picture.FromPixels(Decode(data, width, height, image.PixelFormat), width, height, pixelsPerUnit, name);
    }

    /// <summary>
    /// The ASTC case relies on the order of the enum: formats numbered from ASTC_4x4 upwards go
    /// there unless an earlier case takes them. What remains is treated as ETC.
    /// </summary>
    static ReadOnlySpan<byte> Decode(ReadOnlySpan<byte> data, int width, int height, PixelFormat format) => format switch
    {
        PixelFormat.BC1 => Decode(data, width, height, CompressionFormat.Bc1),
        PixelFormat.BC3 => Decode(data, width, height, CompressionFormat.Bc3),
        PixelFormat.BC4 => Decode(data, width, height, CompressionFormat.Bc4),
        PixelFormat.BC5 => Decode(data, width, height, CompressionFormat.Bc5),
        PixelFormat.BC7 => Decode(data, width, height, CompressionFormat.Bc7),
        PixelFormat.YUY2 => Yuy2Decoder.Decode(data, width, height),
        PixelFormat.PVRTC_2bpp_RGB or PixelFormat.PVRTC_2bpp_RGBA => PvrtcDecoder.Decode(data, width, height, 8),
        PixelFormat.PVRTC_4bpp_RGB or PixelFormat.PVRTC_4bpp_RGBA => PvrtcDecoder.Decode(data, width, height, 4),
        >= PixelFormat.ASTC_4x4 => AstcDecoder.Decode(data, width, height, GetBlockSide((TextureFormat)format)),
        _ => EtcDecoder.Decode(data, width, height, format),
    };

    static ReadOnlySpan<byte> Decode(ReadOnlySpan<byte> data, int width, int height, CompressionFormat format) =>
        MemoryMarshal.AsBytes(new BcDecoder().DecodeRaw(data.ToArray(), width, height, format).AsSpan());

    /// <summary>The bytes of the full-size level, counted so widely that no size in a file can overflow them.</summary>
    static Int128 GetByteCount(TextureFormat format, Int128 width, Int128 height)
    {
        // Blocks that are only partly covered count in full: 13 by 6 pixels in blocks of 6 make 3
        // * 1 blocks, or 48 bytes at 16 a block. A side of zero gives no blocks.
        var side = GetBlockSide(format);
        var blocks = (width + side - 1) / side * ((height + side - 1) / side);
        return format switch
        {
            TextureFormat.ETC1 or TextureFormat.ETC2_RGB or TextureFormat.ETC2_RGB_A1 or TextureFormat.BC1 or TextureFormat.BC4 => blocks * 8,
            TextureFormat.YUY2 => (width + 1) / 2 * height * 4,
            // These have at least two by two blocks.
            TextureFormat.PVRTC_2bpp_RGB or TextureFormat.PVRTC_2bpp_RGBA => Int128.Max(width, 16) * Int128.Max(height, 8) / 4,
            TextureFormat.PVRTC_4bpp_RGB or TextureFormat.PVRTC_4bpp_RGBA => Int128.Max(width, 8) * Int128.Max(height, 8) / 2,
            _ => blocks * 16,
        };
    }

    /// <summary>
    /// The default also answers for YUY2 and PVRTC, whose byte counts don't depend on it.
    /// </summary>
    static int GetBlockSide(TextureFormat format) => format switch
    {
        TextureFormat.ASTC_5x5 => 5,
        TextureFormat.ASTC_6x6 => 6,
        TextureFormat.ASTC_8x8 => 8,
        TextureFormat.ASTC_10x10 => 10,
        TextureFormat.ASTC_12x12 => 12,
        _ => 4,
    };
}
