using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Keeps every value as one text in the player's preferences.</summary>
public sealed class PrefsDataProvider(IJsonProvider jsonProvider) : IDataProvider
{
    readonly IJsonProvider json = jsonProvider ?? throw new ArgumentNullException(nameof(jsonProvider));
    readonly Preferences preferences = Stage.Current.Preferences;

    public void SetValue<T>(string key, T value) => preferences.SetText(key, StoredText.Write(value, json));

    /// <summary>As promised; a damaged entry counts as none. People can edit the file, and one wrong word must not keep the program from starting.</summary>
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
            return defaultValue;
        }
    }

    public void Delete<T>(string key) => preferences.Delete(key);

    /// <summary>Deletes every preference, whoever wrote it.</summary>
    public void DeleteAll() => preferences.DeleteAll();

    public bool HasKey<T>(string key) => preferences.Has(key);

    public void ForceSave() => preferences.Save();
}
