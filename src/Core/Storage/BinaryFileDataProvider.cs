using System.Runtime.Serialization;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Keeps each value in a file of its own, named by its key; packed with gzip if asked.</summary>
public sealed class BinaryFileDataProvider : IDataProvider, IPathDataProvider
{
    readonly DataFolder folder;
    readonly bool compress;

    public BinaryFileDataProvider(string prepath, bool compress = false)
    {
        ArgumentException.ThrowIfNullOrEmpty(prepath);
        Directory.CreateDirectory(prepath);
        folder = new DataFolder(prepath);
        this.compress = compress;
    }

    public void SetValue<T>(string key, T value) => SetValueByFullPath(folder.GetPath(key), value);

    public T GetValue<T>(string key, T defaultValue)
    {
        if (!compress && !HasKey<T>(key)) Log.Here.Info($"There is no file {folder.GetPath(key)}");
        return GetValueByFullPath(folder.GetPath(key), defaultValue);
    }

    public void SetValueByFullPath<T>(string fullPath, T value)
    {
        if (Write(value) is { } bytes) DataFolder.Replace(fullPath, compress ? GZipUtils.Compress(bytes) : bytes);
    }

    /// <summary>Reads a value. Without compression, a byte array is the file as it is, whatever wrote it.</summary>
    public T GetValueByFullPath<T>(string fullPath, T defaultValue)
    {
        if (!File.Exists(fullPath)) return defaultValue;

        var bytes = File.ReadAllBytes(fullPath);
        if (compress) return DeserializeBytes(bytes, defaultValue);
        return typeof(T) == typeof(byte[]) ? (T)(object)bytes : Read(bytes, defaultValue);
    }

    public bool HasKey<T>(string key) => File.Exists(folder.GetPath(key));

    public void Delete<T>(string key) => DataFolder.Delete(folder.GetPath(key));

    public void DeleteAll() => folder.Clear();

    public void ForceSave() { }

    /// <summary>Returns what a compressed file of the value would hold.</summary>
    public static byte[] SerializeToBytes<T>(T data) => GZipUtils.Compress(Write(data) ?? []);

    /// <summary>Reads the bytes of a compressed file.</summary>
    public static T DeserializeBytes<T>(byte[] bytes, T defaultValue)
    {
        ArgumentNullException.ThrowIfNull(bytes);
        return Read(GZipUtils.DecompressFile(bytes) ?? [], defaultValue);
    }

    static byte[]? Write<T>(T value)
    {
        try
        {
            return BinarySerializer.Write(value);
        }
        catch (SerializationException error)
        {
            Log.Here.Error($"Failed to serialize. Reason: {error.Message}");
            return null;
        }
    }

    static T Read<T>(byte[] bytes, T defaultValue)
    {
        try
        {
            return BinarySerializer.Read<T>(bytes);
        }
        catch (SerializationException error)
        {
            Log.Here.Error($"Failed to deserialize. Reason: {error.Message}");
            return defaultValue;
        }
    }
}
