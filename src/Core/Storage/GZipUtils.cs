using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.IO.Compression;

namespace Corvane.Core;

/// <summary>Compresses and decompresses bytes with gzip.</summary>
public static class GZipUtils
{
    // .NET writes nothing at all for no bytes, which other readers refuse.
    static ReadOnlySpan<byte> Empty => [0x1F, 0x8B, 8, 0, 0, 0, 0, 0, 0, 0xFF, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0];

    [return: NotNullIfNotNull(nameof(data))]
    public static byte[]? Compress(byte[]? data)
    {
        if (data is null) return null;
        if (data.Length == 0) return Empty.ToArray();
        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Optimal))
            gzip.Write(data);
        return packed.ToArray();
    }

    /// <summary>The content of a gzip file, given as its bytes; null for none.</summary>
    /// <exception cref="InvalidDataException">The file is damaged or cut short, or holds more than <see cref="Payload.MaxBytes"/>.</exception>
    public static byte[]? DecompressFile(byte[]? data)
    {
        if (data is null or []) return null;
        using var gzip = new GZipStream(new MemoryStream(data), CompressionMode.Decompress);
        using var unpacked = new MemoryStream();
        var chunk = new byte[16 * 1024];
        while (gzip.Read(chunk) is > 0 and var count)
        {
            Payload.CheckSize(unpacked.Length + count);
            unpacked.Write(chunk, 0, count);
        }
        // .NET accepts a truncated file without an error; the true length is in the last four bytes.
        if (data.Length < Empty.Length || BinaryPrimitives.ReadUInt32LittleEndian(data.AsSpan()[^4..]) != (uint)unpacked.Length)
            throw new InvalidDataException("The gzip data was cut short.");
        return unpacked.ToArray();
    }

    /// <summary>The content of an HTTP body that is encoded with gzip, which has the form of a file.</summary>
    /// <inheritdoc cref="DecompressFile" path="/exception"/>
    public static byte[]? DecompressWeb(byte[]? data) => DecompressFile(data);
}
