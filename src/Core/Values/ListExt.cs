using Corvane.Stages;

namespace Corvane.Core;

public static class ListExt
{
    /// <summary>Adds an element unless the list has it; returns whether it was added.</summary>
    public static bool AddOnce<T>(this IList<T> list, T? obj)
    {
        if (obj == null || list.Contains(obj)) return false;
        list.Add(obj);
        return true;
    }

    /// <summary>Adds an element only when a condition holds for all that are there; false when it doesn't.</summary>
    public static bool AddOnce<T>(this IList<T> list, T? obj, Func<T, bool> predicate)
    {
        if (obj == null || !list.All(predicate)) return false;

        list.Add(obj);
        return true;
    }

    public static T? GetFirstAndRemove<T>(this IList<T> collection, T? defaultValue = default) => collection.GetValueAndRemove(0, defaultValue);

    public static T? GetLastAndRemove<T>(this IList<T> collection, T? defaultValue = default) =>
        collection.GetValueAndRemove(collection.Count - 1, defaultValue);

    /// <summary>Takes out the element at an index, if there is one.</summary>
    public static T? GetValueAndRemove<T>(this IList<T> collection, int index, T? defaultValue = default)
    {
        if (index < 0 || index >= collection.Count) return defaultValue;
        var taken = collection[index];
        collection.RemoveAt(index);
        return taken;
    }

    /// <summary>Returns a random element.</summary>
    public static T? Random<T>(this IReadOnlyList<T> list, T? defaultValue = default) =>
        list.Count == 0 ? defaultValue : list[Stage.Current.Random.Next(list.Count)];

    /// <summary>Returns a random element among those that meet a condition.</summary>
    public static T? Random<T>(this IEnumerable<T> collection, Func<T, bool> predicate, T? defaultValue = default) =>
        collection.Where(predicate).ToList().Random(defaultValue);

    public static void Swap<T>(this IList<T> list, int indexA, int indexB) => (list[indexA], list[indexB]) = (list[indexB], list[indexA]);
}
