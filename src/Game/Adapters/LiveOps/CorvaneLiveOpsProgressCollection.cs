/*
 * Stores event records in the data provider and tracks their ids in one index, which is loaded at
 * construction and written back when an id is added or removed. The index holds bare ids, so
 * records of several types under one id share a single entry.
 */
using Corvane.Core;
using Corvane.LiveOps;

namespace Corvane.Game.Adapters;

/// <summary>Keeps each record of the events under its type's name and its id, like "MapProgress42", and an index of all ids.</summary>
public sealed class CorvaneLiveOpsProgressCollection(IDataProvider store) : ILiveOpsProgressCollection
{
    const string IndexKey = "LiveOpsProgressCollection";

    readonly Progress index = store.GetValue<Progress?>(IndexKey, null) ?? new();

    public T? GetProgress<T>(string id) where T : class => store.GetValue<T?>(KeyOf<T>(id), null);

    public void SetProgress<T>(string id, T progress) where T : class
    {
        store.SetValue(KeyOf<T>(id), progress);
        if (index.Ids.Contains(id)) return;
        index.Ids.Add(id);
        store.SetValue(IndexKey, index);
    }

    /// <summary>
    /// An id without a record of type T yields null, so the list is as long as the index.
    /// </summary>
    public IReadOnlyList<T?> GetAll<T>() where T : class => index.Ids.ConvertAll(GetProgress<T>);

    public bool DeleteProgress<T>(string id) where T : class
    {
        if (!index.Ids.Remove(id)) return false;
        store.Delete<T>(KeyOf<T>(id));
        store.SetValue(IndexKey, index);
        return true;
    }

    public bool DeleteAll<T>() where T : class
    {
        // DeleteProgress removes from the index, and changing that list during its own enumeration
        // would throw, so the loop runs over a copy.
        var ids = index.Ids.ToList();
        foreach (var id in ids) DeleteProgress<T>(id);
        return ids.Count > 0;
    }

    static string KeyOf<T>(string id) => typeof(T).Name + id;

    sealed class Progress
    {
        public List<string> Ids { get; init; } = [];
    }
}
