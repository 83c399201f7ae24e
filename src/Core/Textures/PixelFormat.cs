/*
 * Holds the numbers for a PVR file's compressed format and channel type; PVRTextureWriter passes
 * BC3 to PVRImage.Create, and TextureFormat takes its values from the first enum.
 */
namespace Corvane.Core;

/// <summary>The compressed formats of PVR files, by the container's ids.</summary>
public enum PixelFormat : uint
{
    PVRTC_2bpp_RGB = 0, PVRTC_2bpp_RGBA = 1, PVRTC_4bpp_RGB = 2, PVRTC_4bpp_RGBA = 3, PVRTCII_2bpp = 4, PVRTCII_4bpp = 5,
    ETC1 = 6,
    DXT1 = 7, DXT2 = 8, DXT3 = 9, DXT4 = 10, DXT5 = 11, BC4 = 12, BC5 = 13, BC6 = 14, BC7 = 15,
    UYVY = 16, YUY2 = 17, BW1bpp = 18, R9G9B9E5_Shared_Exponent = 19, RGBG8888 = 20, GRGB8888 = 21,
    ETC2_RGB = 22, ETC2_RGBA = 23, ETC2_RGB_A1 = 24, EAC_R11 = 25, EAC_RG11 = 26,
    ASTC_4x4 = 27, ASTC_5x4 = 28, ASTC_5x5 = 29, ASTC_6x5 = 30, ASTC_6x6 = 31, ASTC_8x5 = 32, ASTC_8x6 = 33,
    ASTC_8x8 = 34, ASTC_10x5 = 35, ASTC_10x6 = 36, ASTC_10x8 = 37, ASTC_10x10 = 38, ASTC_12x10 = 39, ASTC_12x12 = 40,
    ASTC_3x3x3 = 41, ASTC_4x3x3 = 42, ASTC_4x4x3 = 43, ASTC_4x4x4 = 44, ASTC_5x4x4 = 45,
    ASTC_5x5x4 = 46, ASTC_5x5x5 = 47, ASTC_6x5x5 = 48, ASTC_6x6x5 = 49, ASTC_6x6x6 = 50,
    /// <summary>
    /// Second names for numbers above: BC3 and DXT5 are both 11, so one switch can't have a case
    /// for each.
    /// </summary>
    BC1 = DXT1, BC2 = DXT3, BC3 = DXT5,
}

/// <summary>The type of each channel in a PVR file.</summary>
public enum ChannelType : uint
{
    /// <summary>
    /// Numbered by position, from UByte_Norm = 0 to Float = 12, so an insertion shifts each id
    /// after it.
    /// </summary>
    UByte_Norm, SByte_Norm, UByte, SByte, UShort_Norm, Short_Norm, UShort, Short, UInt_Norm, Int_Norm, UInt, Int, Float,
}
