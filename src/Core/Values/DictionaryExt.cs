namespace Corvane.Core;

/// <summary>Dictionaries that keep a list under each key.</summary>
public static class DictionaryExt
{
    /// <summary>The list under a key, made when it is missing.</summary>
    public static List<TValue> GetOrAddList<TKey, TValue>(this IDictionary<TKey, List<TValue>> dictionary, TKey key)
    {
        if (!dictionary.TryGetValue(key, out var list) || list == null) dictionary[key] = list = [];
        return list;
    }

    public static void AddSafelyToList<TKey, TValue>(this IDictionary<TKey, List<TValue>> dictionary, TKey key, TValue value) =>
        dictionary.GetOrAddList(key).Add(value);

    /// <summary>Removes a value from the list under a key; false when it was not there.</summary>
    public static bool RemoveSafelyFromList<TKey, TValue>(this IDictionary<TKey, List<TValue>> dictionary, TKey key, TValue value) =>
        dictionary.TryGetValue(key, out var list) && list != null && list.Remove(value);
}
