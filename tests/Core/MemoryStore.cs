using Corvane.Core;

namespace Corvane.Tests;

/// <summary>A store that forgets everything after the test, but goes through the same texts as the real one.</summary>
sealed class MemoryStore : IDataProvider
{
    readonly LibraryJsonProvider json = new();

    /// <summary>The stored texts by their keys.</summary>
    public Dictionary<string, string> Texts { get; } = [];

    public void SetValue<T>(string key, T value) => Texts[key] = json.ToJson(value);

    public T GetValue<T>(string key, T defaultValue) => Texts.TryGetValue(key, out var text) ? json.FromJson<T>(text) : defaultValue;

    public void Delete<T>(string key) => Texts.Remove(key);

    public void DeleteAll() => Texts.Clear();

    public bool HasKey<T>(string key) => Texts.ContainsKey(key);

    public void ForceSave()
    {
    }
}
