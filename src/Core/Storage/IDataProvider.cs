namespace Corvane.Core;

/// <summary>Keeps values under text keys. A value must be read with the type that it was written with.</summary>
public interface IDataProvider
{
    void SetValue<T>(string key, T value);

    /// <summary>The value kept under the key, or <paramref name="defaultValue"/> when there is none.</summary>
    T GetValue<T>(string key, T defaultValue);

    void Delete<T>(string key);

    void DeleteAll();

    bool HasKey<T>(string key);

    /// <summary>Writes to disk at once what would otherwise be written shortly.</summary>
    void ForceSave();
}
