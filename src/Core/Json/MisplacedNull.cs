using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Text.Json.Serialization.Metadata;

namespace Corvane.Core;

/// <summary>Finds a null that a record's declaration rules out, before it throws where it is used.</summary>
/// <remarks>
/// <see cref="System.Text.Json.JsonSerializerOptions.RespectNullableAnnotations"/> is no substitute. It refuses null members, but neither
/// null items of a collection nor missing constructor parameters.
/// </remarks>
static class MisplacedNull
{
    /// <summary>Asking is slow, so a member is asked only when a null item turns up in it, and once.</summary>
    static readonly ConcurrentDictionary<MemberInfo, bool> TakesNullItems = [];

    /// <summary>Returns the JSON path of the first such null, like "$['Moves'][3]", or null when there is none.</summary>
    public static string? Find(object? record) => record == null ? "$" : FindIn(record, holder: null)?.Insert(0, "$");

    static string? FindIn(object value, JsonPropertyInfo? holder) => value switch
    {
        string or ValueType or IEnumerable<int> or IEnumerable<byte> => null,
        IDictionary map => FindInEntries(map, holder),
        IEnumerable items => FindInItems(items, holder),
        _ => FindInMembers(value),
    };

    static string? FindInMembers(object record)
    {
        foreach (var member in LibraryJsonProvider.MembersOf(record.GetType()))
        {
            // A member that is only written is computed from the others.
            if (member.PropertyType.IsValueType || member is not { Get: { } get, Set: not null }) continue;
            var below = get(record) is { } value ? FindIn(value, member) : member.IsGetNullable ? null : "";
            if (below != null) return $"['{member.Name}']{below}";
        }
        return null;
    }

    static string? FindInEntries(IDictionary map, JsonPropertyInfo? holder)
    {
        foreach (DictionaryEntry entry in map)
            if (FindInItem(entry.Value, holder) is { } below) return FormattableString.Invariant($"['{entry.Key}']{below}");
        return null;
    }

    static string? FindInItems(IEnumerable items, JsonPropertyInfo? holder)
    {
        var index = 0;
        foreach (var item in items)
        {
            if (FindInItem(item, holder) is { } below) return $"[{index}]{below}";
            index++;
        }
        return null;
    }

    static string? FindInItem(object? item, JsonPropertyInfo? holder)
    {
        if (item != null) return FindIn(item, holder: null);
        return holder?.AttributeProvider is MemberInfo member && TakesNullItems.GetOrAdd(member, DeclaresNullItems) ? null : "";
    }

    static bool DeclaresNullItems(MemberInfo member)
    {
        var context = new NullabilityInfoContext();
        var collection = member is FieldInfo field ? context.Create(field) : context.Create((PropertyInfo)member);
        return (collection.ElementType ?? collection.GenericTypeArguments.LastOrDefault())?.ReadState != NullabilityState.NotNull;
    }
}
