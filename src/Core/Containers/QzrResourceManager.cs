using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Reads single entries of the containers in a folder, and of containers held in memory.</summary>
public sealed class QzrResourceManager(DataFolder folder)
{
    /// <summary>The bytes of an entry, or null when the file or the entry is missing.</summary>
    public byte[]? GetResourceBytes(string fileName, uint hash)
    {
        var path = folder.GetPath(fileName);
        if (!File.Exists(path))
        {
            Log.Here.Error($"[QZRResourceManager] File not exists: {path}");
            return null;
        }
        using var parser = new QZRPackageParser();
        if (parser.Initialize(path)) return parser.ResourceBytes(hash);
        Log.Here.Error($"[QZRResourceManager] Cant create parser for path: {path}");
        return null;
    }

    public byte[]? GetResourceBytes(string fileName, string name) => GetResourceBytes(fileName, HashValue.Hash(name));

    public byte[]? GetResourceBytes(byte[] container, string name)
    {
        using var parser = new QZRPackageParser();
        if (parser.Initialize(container)) return parser.ResourceBytes(name);
        Log.Here.Error("[QZRResourceManager] Cant create parser for byte array");
        return null;
    }

    /// <summary>The text of an entry, empty when the file or the entry is missing.</summary>
    public string GetResourceString(string fileName, string name) => Payload.Text(GetResourceBytes(fileName, name));

    public string GetResourceString(string fileName, uint hash) => Payload.Text(GetResourceBytes(fileName, hash));

    public string GetResourceString(byte[] container, string name) => Payload.Text(GetResourceBytes(container, name));

    /// <summary>An open container, which the caller disposes, or null.</summary>
    public QZRPackageParser? GetPackageParser(string fileName)
    {
        var path = folder.GetPath(fileName);
        if (!File.Exists(path)) return null;
        var parser = new QZRPackageParser();
        if (parser.Initialize(path)) return parser;
        parser.Dispose();
        return null;
    }
}
