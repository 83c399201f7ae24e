using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Keeps every value as one text in the player's preferences.</summary>
public sealed class PrefsDataProvider(IJsonProvider jsonProvider) : IDataProvider
{
    readonly IJsonProvider json = jsonProvider ?? throw new ArgumentNullException(nameof(jsonProvider));
    readonly Preferences preferences = Stage.Current.Preferences;

    public void SetValue<T>(string key, T value) => preferences.SetText(key, StoredText.Write(value, json));

    public T GetValue<T>(string key, T defaultValue) =>
        preferences.GetText(key) is { Length: > 0 } text ? StoredText.Read<T>(text, json) : defaultValue;

    public void Delete<T>(string key) => preferences.Delete(key);

    /// <summary>Deletes every preference, whoever wrote it.</summary>
    public void DeleteAll() => preferences.DeleteAll();

    public bool HasKey<T>(string key) => preferences.Has(key);

    public void ForceSave() => preferences.Save();
}
