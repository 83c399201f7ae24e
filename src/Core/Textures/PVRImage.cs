using System.Buffers.Binary;

namespace Corvane.Core;

/// <summary>One file of the PVR texture container, version 3.</summary>
public sealed class PVRImage
{
    const uint HeaderVersion = 0x03525650;
    const uint SwappedHeaderVersion = 0x50565203;
    const int HeaderSize = 52;

    readonly byte[] file;

    /// <exception cref="InvalidDataException">The file is no PVR texture, or ends within its header.</exception>
    public PVRImage(byte[] bytes)
    {
        file = bytes;
        if (bytes.Length < HeaderSize || !IsValid || Field(48) > bytes.Length - HeaderSize)
            throw new InvalidDataException("The bytes are no PVR texture.");
    }

    /// <summary>Whether the file begins as a PVR texture, in either byte order.</summary>
    public bool IsValid => Field(0) is HeaderVersion or SwappedHeaderVersion;

    /// <summary>Whether it is little-endian. The fields are read so in any case.</summary>
    public bool EndianMatch => Field(0) == HeaderVersion;

    public bool IsPreMultiplied => (Field(4) & 2) != 0;

    public PixelFormat PixelFormat => (PixelFormat)Field(8);

    public bool IsLinear => Field(16) == 0;

    public ChannelType ChannelType => (ChannelType)Field(20);

    public uint Height => Field(24);

    public uint Width => Field(28);

    public uint NumSurfaces => Field(36);

    public uint NumFaces => Field(40);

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
