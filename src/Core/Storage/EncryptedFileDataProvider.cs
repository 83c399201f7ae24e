using System.Security.Cryptography;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Keeps each value in a file of its own, named by its key and encrypted. In the folder of the shipped files it only reads.</summary>
public sealed class EncryptedFileDataProvider : IDataProvider, IPathDataProvider
{
    readonly IJsonProvider json;
    readonly ICryptoProvider crypto;
    readonly DataFolder folder;
    readonly string ending;
    readonly bool isReadOnly;

    public EncryptedFileDataProvider(IJsonProvider jsonProvider, ICryptoProvider cryptoProvider, string prepath, string extension = "")
    {
        ArgumentNullException.ThrowIfNull(jsonProvider);
        ArgumentNullException.ThrowIfNull(cryptoProvider);
        ArgumentException.ThrowIfNullOrEmpty(prepath);
        json = jsonProvider;
        crypto = cryptoProvider;
        folder = new DataFolder(prepath);
        ending = extension == "" ? "" : "." + extension;
        isReadOnly = folder.IsWithin(Stage.Current.Host.AssetsFolder);
    }

    public void SetValue<T>(string key, T value) => SetValueByFullPath(PathOf(key), value);

    public T GetValue<T>(string key, T defaultValue) =>
        string.IsNullOrEmpty(key) ? defaultValue : GetValueByFullPath(PathOf(key), defaultValue);

    public void SetValueByFullPath<T>(string fullPath, T value)
    {
        if (isReadOnly) return;
        var text = StoredText.Write(value, json);
        try
        {
            DataFolder.Replace(fullPath, crypto.EncryptString(text));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or CryptographicException or ArgumentException)
        {
            Log.Here.Error(error, this);
        }
    }

    public T GetValueByFullPath<T>(string fullPath, T defaultValue) => File.Exists(fullPath)
        ? StoredText.Read<T>(crypto.DecryptString(File.ReadAllBytes(fullPath)), json)
        : defaultValue;

    public bool HasKey<T>(string key) => File.Exists(PathOf(key));

    public void Delete<T>(string key)
    {
        if (!isReadOnly) DataFolder.Delete(PathOf(key));
    }

    public void DeleteAll()
    {
        if (!isReadOnly) folder.Clear();
    }

    public void ForceSave() { }

    string PathOf(string key) => folder.GetPath(key + ending);
}
