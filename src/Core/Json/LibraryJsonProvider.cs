/*
 * Serializes with one shared set of options, whose two modifiers adjust a type's contract before
 * it is used: one puts fields ahead of properties, the other lets members be read that would
 * otherwise only be written. Reading by a generic type has a second chance through
 * EngineJsonProvider, and HasAllKeys decides whether that result may be returned. Reading by a
 * Type object has no second chance. MisplacedNull walks the same contracts through MembersOf.
 */
using System.Collections;
using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Writes and reads any value: public fields first, then public properties, with nulls and dictionaries.</summary>
public sealed class LibraryJsonProvider : IJsonProvider
{
    static readonly EngineJsonProvider Fallback = new();

    /// <summary>
    /// Named floating point literals let NaN be written as "NaN" and read back; without them,
    /// writing it throws.
    /// </summary>
    static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        NumberHandling = JsonNumberHandling.AllowReadingFromString | JsonNumberHandling.AllowNamedFloatingPointLiterals,
        Converters = { new EnumNumberConverter(), new ByteArrayConverter(), new StageTextConverter() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { FieldsFirst, ReadWhatIsWritten } },
    };

    public string ToJson(object? obj) => JsonSerializer.Serialize(obj, obj?.GetType() ?? typeof(object), Options);

    /// <summary>Reads a text. One that fails is tried with field mapping, provided that this loses none of its values.</summary>
    /// <exception cref="ArgumentException">The text is no T.</exception>
    public T FromJson<T>(string json)
    {
        try
        {
            return JsonSerializer.Deserialize<T>(json, Options)!;
        }
        catch (Exception error)
        {
            Log.Here.Error(error, this);
            var record = Fallback.FromJson<T>(json);
            // The record is written again and its keys are compared with the source. If
            // {"A":1,"B":2} fills a record that keeps only A, the new text lacks B and the read
            // fails, with the first error inside.
            return HasAllKeys(JsonNode.Parse(Fallback.ToJson(record)), JsonNode.Parse(json))
                ? record
                : throw new ArgumentException($"The text is no {typeof(T).Name}: {error.Message}", nameof(json), error);
        }
    }

    public object? FromJson(string json, Type type) => JsonSerializer.Deserialize(json, type, Options);

    /// <summary>The members of a record as they are written and read; none for any other type.</summary>
    internal static IList<JsonPropertyInfo> MembersOf(Type type) => Options.GetTypeInfo(type).Properties;

    /// <summary>
    /// Compares names, not values: a number, text or null in the source passes as it is.
    /// </summary>
    static bool HasAllKeys(JsonNode? read, JsonNode? source) => source switch
    {
        JsonObject members => read is JsonObject kept && members.All(member => kept.ContainsKey(member.Key) && HasAllKeys(kept[member.Key], member.Value)),
        JsonArray items => read is JsonArray kept && kept.Zip(items).All(pair => HasAllKeys(pair.First, pair.Second)),
        _ => true,
    };

    /// <summary>Gives a setter to the members that would only be written: readonly fields, private setters and get-only properties.</summary>
    static void ReadWhatIsWritten(JsonTypeInfo info)
    {
        foreach (var member in info.Properties.Where(member => member is { Get: not null, Set: null }))
        {
            // A private setter is preferred, then the field behind an auto-property; a computed
            // property can at best have its collection refilled. Where the result is null the
            // member stays write-only, and MisplacedNull skips it for that reason.
            member.Set = member.AttributeProvider switch
            {
                FieldInfo field => field.SetValue,
                PropertyInfo { CanWrite: true } property => property.SetValue,
                PropertyInfo property when BackingField(property) is { } field => field.SetValue,
                PropertyInfo property when IsFillable(property.PropertyType) => (owner, read) => Fill(property.GetValue(owner), read),
                _ => null,
            };
        }
    }

    /// <summary>
    /// The declaring type is asked because a derived type does not return the private fields of its
    /// base.
    /// </summary>
    static FieldInfo? BackingField(PropertyInfo property) =>
        property.DeclaringType!.GetField($"<{property.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic);

    /// <summary>
    /// An array is an IList too, but its Add throws, so Fill could not refill it.
    /// </summary>
    static bool IsFillable(Type type) => !type.IsArray && (type.IsAssignableTo(typeof(IList)) || type.IsAssignableTo(typeof(IDictionary)));

    /// <summary>
    /// Replaces the contents and leaves the owner its own collection object. A null on either side,
    /// or a read-only collection, changes nothing.
    /// </summary>
    static void Fill(object? collection, object? read)
    {
        if (collection is IDictionary { IsReadOnly: false } map && read is IDictionary entries)
        {
            // Entries that the owner began with would otherwise remain, and a key present in both
            // would make Add throw.
            map.Clear();
            foreach (DictionaryEntry entry in entries) map.Add(entry.Key, entry.Value);
        }
        else if (collection is IList { IsReadOnly: false } list && read is IList items)
        {
            list.Clear();
            foreach (var item in items) list.Add(item);
        }
    }

    static void FieldsFirst(JsonTypeInfo info)
    {
        foreach (var member in info.Properties)
        {
            // Lower orders are written first and fields stay at 0. An order other than 0, such as
            // one set by an attribute, is kept.
            if (member.AttributeProvider is PropertyInfo && member.Order == 0)
                member.Order = 1;
        }
    }
}
