using System.IO.Compression;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>A folder that was packed into a container: the hash of its name, and its number of files.</summary>
public readonly record struct QZRCategoryHeader(uint HashName, ushort Count);

/// <summary>Reads the entries of a <c>.qzr</c> container, which packs many small resources into one file.</summary>
public sealed class QZRPackageParser : IDisposable
{
    internal const ushort QZRResourceDefinition = 2020;
    internal const ushort QZRFormatVersion = 1000;
    internal const byte Compressed = 2;
    internal const int HeaderSize = 13;
    internal const int CategorySize = 6;
    internal const int ResourceSize = 12;

    readonly Dictionary<uint, (uint Offset, uint Length)> entries = [];
    readonly List<QZRCategoryHeader> categories = [];
    Stream? stream;
    long dataOffset;
    bool isCompressed;

    /// <summary>The categories in file order. Entries are never looked up by them.</summary>
    public IReadOnlyList<QZRCategoryHeader> Categories => categories;

    /// <summary>Whether the bytes are a container that can be read to the end of its last entry. Half a download can't.</summary>
    public static bool IsWhole(byte[] bytes)
    {
        using var container = new QZRPackageParser();
        if (!container.Initialize(bytes)) return false;
        try
        {
            if (container.entries.Count > 0) container.ResourceBytes(container.entries.MaxBy(entry => entry.Value).Key);
            return true;
        }
        catch (InvalidDataException)
        {
            return false;
        }
    }

    /// <summary>Opens a container file; false when it cannot be read or is no container.</summary>
    public bool Initialize(string path)
    {
        try
        {
            return Initialize(File.OpenRead(path));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Log.Here.Error(error, this);
            return false;
        }
    }

    /// <summary>Opens a container held in memory.</summary>
    public bool Initialize(byte[] bytes) => Initialize(new MemoryStream(bytes, writable: false));

    public bool ContainsHash(uint hashName) => entries.ContainsKey(hashName);

    /// <summary>The entry's bytes, or null when the container holds none of that name.</summary>
    public byte[]? ResourceBytes(string name) => ResourceBytes(HashValue.Hash(name));

    /// <inheritdoc cref="ResourceBytes(string)"/>
    /// <exception cref="InvalidDataException">The entry is damaged, or larger than <see cref="Payload.MaxBytes"/>.</exception>
    public byte[]? ResourceBytes(uint hashName)
    {
        if (!entries.TryGetValue(hashName, out var entry)) return null;
        ObjectDisposedException.ThrowIf(stream is null, this);
        Payload.CheckSize(entry.Length);
        var stored = stream.Length - dataOffset - entry.Offset;
        if (stored < 0 || !isCompressed && stored < entry.Length)
            throw new InvalidDataException($"Entry {hashName:X8} lies outside the container.");
        stream.Position = dataOffset + entry.Offset;
        if (isCompressed) return Unpack(stream, (int)entry.Length);
        var bytes = new byte[entry.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }

    public void Dispose()
    {
        stream?.Dispose();
        stream = null;
    }

    bool Initialize(Stream source)
    {
        Dispose();
        entries.Clear();
        categories.Clear();
        stream = source;
        if (ReadTables(new BinaryReader(source))) return true;
        entries.Clear();
        return false;
    }

    bool ReadTables(BinaryReader reader)
    {
        if (!HasMoreThan(HeaderSize)
            || reader.ReadUInt16() != QZRResourceDefinition || reader.ReadUInt16() != QZRFormatVersion)
            return false;
        isCompressed = reader.ReadByte() == Compressed;
        var categoryCount = reader.ReadUInt32();
        var resources = reader.ReadUInt32();

        if (!HasMoreThan(CategorySize) || !Holds(categoryCount, CategorySize)) return false;
        for (; categoryCount > 0; categoryCount--)
            categories.Add(new(reader.ReadUInt32(), reader.ReadUInt16()));

        if (!HasMoreThan(ResourceSize) || !Holds(resources, ResourceSize)) return false;
        for (; resources > 0; resources--)
            entries.TryAdd(reader.ReadUInt32(), (reader.ReadUInt32(), reader.ReadUInt32()));
        dataOffset = reader.BaseStream.Position;
        return true;
    }

    bool HasMoreThan(int size) => stream!.Position + size < stream.Length;

    bool Holds(uint count, int size) => stream!.Position + count * (long)size <= stream.Length;

    // The length comes from the file and can't be trusted, so the buffer grows only as bytes arrive.
    static byte[] Unpack(Stream source, int length)
    {
        using var gzip = new GZipStream(source, CompressionMode.Decompress, leaveOpen: true);
        using var unpacked = new MemoryStream();
        var chunk = new byte[Math.Min(length, 64 * 1024)];
        while (unpacked.Length < length)
        {
            var count = gzip.Read(chunk, 0, (int)Math.Min(chunk.Length, length - unpacked.Length));
            if (count == 0) throw new InvalidDataException("The entry ends early.");
            unpacked.Write(chunk, 0, count);
        }
        return unpacked.ToArray();
    }
}
