/*
 * Names a subset of PixelFormat under the same numbers, so a cast between the two enums keeps the
 * format. The cast checks nothing: DXT2, which is 8, becomes a TextureFormat without a name.
 */
namespace Corvane.Core;

/// <summary>The formats that a texture can have, with the ids of their <see cref="PixelFormat"/>.</summary>
public enum TextureFormat : uint
{
    PVRTC_2bpp_RGB = PixelFormat.PVRTC_2bpp_RGB,
    PVRTC_2bpp_RGBA = PixelFormat.PVRTC_2bpp_RGBA,
    PVRTC_4bpp_RGB = PixelFormat.PVRTC_4bpp_RGB,
    PVRTC_4bpp_RGBA = PixelFormat.PVRTC_4bpp_RGBA,
    ETC1 = PixelFormat.ETC1,
    /// <summary>
    /// BC1 and BC3 are aliases in PixelFormat, so they are 7 and 11 here too.
    /// </summary>
    BC1 = PixelFormat.BC1,
    BC3 = PixelFormat.BC3,
    BC4 = PixelFormat.BC4,
    BC5 = PixelFormat.BC5,
    BC7 = PixelFormat.BC7,
    YUY2 = PixelFormat.YUY2,
    ETC2_RGB = PixelFormat.ETC2_RGB,
    ETC2_RGBA = PixelFormat.ETC2_RGBA,
    ETC2_RGB_A1 = PixelFormat.ETC2_RGB_A1,
    ASTC_4x4 = PixelFormat.ASTC_4x4,
    ASTC_5x5 = PixelFormat.ASTC_5x5,
    ASTC_6x6 = PixelFormat.ASTC_6x6,
    ASTC_8x8 = PixelFormat.ASTC_8x8,
    ASTC_10x10 = PixelFormat.ASTC_10x10,
    ASTC_12x12 = PixelFormat.ASTC_12x12,
}
