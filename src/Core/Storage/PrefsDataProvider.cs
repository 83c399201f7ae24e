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
    /// see <see cref="StoredText.ReadOrSalvage"/>. The text of a damaged entry is kept under a key ending in ".damaged".
    /// </summary>
    public T GetValue<T>(string key, T defaultValue)
    {
        if (preferences.GetText(key) is not { Length: > 0 } text) return defaultValue;
        var value = StoredText.ReadOrSalvage(text, json, defaultValue, out var damage);
        if (damage == null) return value;
        Log.Here.Warning($"The preference \"{key}\" is damaged: {damage}");
        preferences.SetText(key + ".damaged", text);
        return value;
    }

    public void Delete<T>(string key) => preferences.Delete(key);

    /// <summary>Deletes every preference, whoever wrote it.</summary>
    public void DeleteAll() => preferences.DeleteAll();

    public bool HasKey<T>(string key) => preferences.Has(key);

    public void ForceSave() => preferences.Save();
}
