/*
 * Builds a container in memory in the layout that QZRPackageParser reads: header, entry table,
 * then the data. An entry carries only the hash of its name, so names can't be read back.
 * PackFolder turns a folder into name and bytes pairs, sorted by name, and leaves the rest to
 * Pack.
 */
namespace Corvane.Core;

/// <summary>Makes <c>.qzr</c> containers, each entry packed on its own.</summary>
public static class QZRPackageWriter
{
    public static byte[] Pack(IEnumerable<(string Name, byte[] Bytes)> entries, bool compress = true)
    {
        var table = new List<(uint Hash, uint Offset, uint Length)>();
        using var data = new MemoryStream();
        foreach (var (name, bytes) in entries)
        {
            var hash = HashValue.Hash(name);
            // The parser keeps the first entry of a hash, so a second one could never be read.
            if (table.Any(entry => entry.Hash == hash))
                throw new ArgumentException($"\"{name}\" has the same hash as an entry before it.", nameof(entries));
            // Offset counts from the end of the table and Length is the size before packing:
            // entries of 100 and 50 bytes that pack to 60 and 40 get offsets 0 and 60.
            table.Add((hash, checked((uint)data.Length), (uint)bytes.Length));
            data.Write(compress ? GZipUtils.Compress(bytes) : bytes);
        }

        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write(QZRPackageParser.QZRResourceDefinition);
        writer.Write(QZRPackageParser.QZRFormatVersion);
        writer.Write((byte)(compress ? QZRPackageParser.Compressed : 1));
        // No categories, so the table directly follows the 13 header bytes.
        writer.Write(0u);
        writer.Write((uint)table.Count);
        foreach (var (hash, offset, length) in table)
        {
            writer.Write(hash);
            writer.Write(offset);
            writer.Write(length);
        }
        // Without entries the file has 13 bytes here and is padded to 26.
        data.WriteTo(file);
        // The parser rejects a file that is no longer than the header.
        while (file.Length <= QZRPackageParser.HeaderSize + QZRPackageParser.ResourceSize)
            writer.Write((byte)0);
        return file.ToArray();
    }

    /// <summary>Packs every file of a folder; an entry's name is its path there without the extension.</summary>
    public static byte[] PackFolder(string folder, bool compress = true) =>
        Pack(Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            .Select(path => (Name: Path.ChangeExtension(Path.GetRelativePath(folder, path), null).Replace('\\', '/'), Path: path))
            .Where(file => Path.GetFileName(file.Name) != "")
            .OrderBy(file => file.Name, StringComparer.Ordinal)
            .Select(file => (file.Name, File.ReadAllBytes(file.Path))), compress);
}
