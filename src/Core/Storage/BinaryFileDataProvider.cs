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

    public T GetValue<T>(string key, T defaultValue) => GetValueByFullPath(folder.GetPath(key), defaultValue);

    public void SetValueByFullPath<T>(string fullPath, T value)
    {
        try
        {
            var bytes = BinarySerializer.Write(value);
            DataFolder.Replace(fullPath, compress ? GZipUtils.Compress(bytes) : bytes);
        }
        catch (SerializationException error)
        {
            Log.Here.Error($"Failed to serialize. Reason: {error.Message}");
        }
    }

    public T GetValueByFullPath<T>(string fullPath, T defaultValue)
    {
        if (!File.Exists(fullPath)) return defaultValue;
        var bytes = File.ReadAllBytes(fullPath);
        try
        {
            return BinarySerializer.Read<T>(compress ? GZipUtils.DecompressFile(bytes) ?? [] : bytes);
        }
        catch (SerializationException error)
        {
            Log.Here.Error($"Failed to deserialize. Reason: {error.Message}");
            return defaultValue;
        }
    }

    public bool HasKey<T>(string key) => File.Exists(folder.GetPath(key));

    public void Delete<T>(string key) => DataFolder.Delete(folder.GetPath(key));

    public void DeleteAll() => folder.Clear();

    public void ForceSave() { }
}
