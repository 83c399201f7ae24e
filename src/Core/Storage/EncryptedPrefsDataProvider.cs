using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Keeps every value in the player's preferences with key and text encrypted.</summary>
public sealed class EncryptedPrefsDataProvider(IJsonProvider jsonProvider, ICryptoProvider cryptoProvider) : IDataProvider
{
    readonly IJsonProvider json = jsonProvider ?? throw new ArgumentNullException(nameof(jsonProvider));
    readonly ICryptoProvider crypto = cryptoProvider ?? throw new ArgumentNullException(nameof(cryptoProvider));
    readonly Preferences preferences = Stage.Current.Preferences;

    public void SetValue<T>(string key, T value) => preferences.SetText(Encrypt(key), Encrypt(StoredText.Write(value, json)));

    public T GetValue<T>(string key, T defaultValue) => preferences.GetText(Encrypt(key)) is { Length: > 0 } text
        ? StoredText.Read<T>(crypto.DecryptString(Convert.FromBase64String(text)), json)
        : defaultValue;

    public void Delete<T>(string key) => preferences.Delete(Encrypt(key));

    /// <summary>Deletes every preference, whoever wrote it.</summary>
    public void DeleteAll() => preferences.DeleteAll();

    public bool HasKey<T>(string key) => preferences.Has(Encrypt(key));

    public void ForceSave() => preferences.Save();

    string Encrypt(string text) => Convert.ToBase64String(crypto.EncryptString(text));
}
