/*
 * Saves each record under a key made of its type and id, and lists these full keys in an index
 * that is read once, at construction. The same id under two types thus has two entries, which are
 * deleted separately.
 */
using Corvane.Core;
using Corvane.Tournaments;

namespace Corvane.Game.Adapters;

/// <summary>Keeps a record for each tournament in the store, with an index of their keys.</summary>
public sealed class TournamentsProgressCollection(IDataProvider store) : ITournamentsProgressCollection
{
    const string ProgressKey = "TournamentsProgress_";
    const string IndexKey = "TournamentsProgressIdsKey";

    readonly List<string> keys = store.GetValue<TournamentssDataIds?>(IndexKey, null)?.ids ?? [];

    public T? GetProgress<T>(string id) where T : class => store.GetValue<T?>(KeyOf<T>(id), null);

    public void SetProgress<T>(string id, T progress) where T : class
    {
        store.SetValue(KeyOf<T>(id), progress);
        // Only a new key changes the index; saving a known record again leaves it alone.
        if (keys.AddOnce(KeyOf<T>(id))) SaveIndex();
    }

    public bool DeleteProgress<T>(string id) where T : class
    {
        if (!keys.Remove(KeyOf<T>(id))) return false;
        store.Delete<T>(KeyOf<T>(id));
        SaveIndex();
        return true;
    }

    /// <summary>
    /// A type named Foo with the id 7 gives "FooTournamentsProgress_7".
    /// </summary>
    static string KeyOf<T>(string id) => typeof(T).Name + ProgressKey + id;

    void SaveIndex() => store.SetValue(IndexKey, new TournamentssDataIds(keys));

    sealed record TournamentssDataIds(List<string>? ids);
}
