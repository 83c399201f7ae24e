using System.Buffers.Binary;

namespace Corvane.Core;

/// <summary>The compressed formats of PVR files that the game's textures come in; the ids are the container's.</summary>
public enum PixelFormat : uint
{
    ETC1 = 6,
    BC1 = 7,
    BC3 = 11,
    BC4 = 12,
    BC5 = 13,
    BC7 = 15,
    ETC2_RGB = 22,
    ETC2_RGBA = 23,
    ETC2_RGB_A1 = 24,
}

/// <summary>One file of the PVR texture container, version 3.</summary>
public sealed class PVRImage
{
    const uint HeaderVersion = 0x03525650;
    const int HeaderSize = 52;

    readonly byte[] file;

    /// <exception cref="InvalidDataException">The file is no PVR texture, or ends within its header.</exception>
    public PVRImage(byte[] bytes)
    {
        file = bytes;
        if (bytes.Length < HeaderSize || Field(0) != HeaderVersion || Field(48) > bytes.Length - HeaderSize)
            throw new InvalidDataException("The bytes are no PVR texture.");
    }

    public bool IsPreMultiplied => (Field(4) & 2) != 0;

    public PixelFormat PixelFormat => (PixelFormat)Field(8);

    public bool IsLinear => Field(16) == 0;

    public uint Height => Field(24);

    public uint Width => Field(28);

    public uint MipMapCount => Field(44);

    public ReadOnlySpan<byte> MetaData => file.AsSpan(HeaderSize, (int)Field(48));

    /// <summary>The mip levels as stored, full size first.</summary>
    public ReadOnlySpan<byte> TextureData => file.AsSpan(HeaderSize + (int)Field(48));

    /// <summary>A file with one surface and the mip levels given.</summary>
    public static byte[] Create(PixelFormat format, int width, int height, params byte[][] mipMaps)
    {
        ReadOnlySpan<uint> header =
        [
            HeaderVersion, 0, (uint)format, 0, 1, 0, (uint)height, (uint)width, 1, 1, 1, (uint)mipMaps.Length, 0,
        ];
        var bytes = new byte[HeaderSize];
        for (var i = 0; i < header.Length; i++)
            BinaryPrimitives.WriteUInt32LittleEndian(bytes.AsSpan(i * sizeof(uint)), header[i]);
        return [.. bytes, .. mipMaps.SelectMany(level => level)];
    }

    uint Field(int offset) => BinaryPrimitives.ReadUInt32LittleEndian(file.AsSpan(offset));
}
