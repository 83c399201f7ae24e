using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Keeps every value as one text in the player's preferences.</summary>
public sealed class PrefsDataProvider(IJsonProvider jsonProvider) : IDataProvider
{
    readonly IJsonProvider json = jsonProvider ?? throw new ArgumentNullException(nameof(jsonProvider));
    readonly Preferences preferences = Stage.Current.Preferences;

    public void SetValue<T>(string key, T value) => preferences.SetText(key, StoredText.Write(value, json));

    /// <summary>
    /// Returns a stored value. The file can be edited by hand, so one wrong value must neither crash the program nor lose a whole record:
    /// a record is read without its damaged members, and any other damaged entry counts as none. Its text is kept under a key ending in ".damaged".
    /// </summary>
    public T GetValue<T>(string key, T defaultValue)
    {
        if (preferences.GetText(key) is not { Length: > 0 } text) return defaultValue;
        try
        {
            return StoredText.Read<T>(text, json);
        }
        catch (Exception error) when (error is FormatException or OverflowException or ArgumentException)
        {
            Log.Here.Warning($"The preference \"{key}\" can't be read: {error.Message}");
            preferences.SetText(key + ".damaged", text);
            return StoredText.Salvage(text, json, defaultValue);
        }
    }

    public void Delete<T>(string key) => preferences.Delete(key);

    /// <summary>Deletes every preference, whoever wrote it.</summary>
    public void DeleteAll() => preferences.DeleteAll();

    public bool HasKey<T>(string key) => preferences.Has(key);

    public void ForceSave() => preferences.Save();
}
