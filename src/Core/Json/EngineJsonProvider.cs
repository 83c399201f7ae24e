/*
 * Converts objects to JSON and back by reshaping the serializer's metadata instead of walking the
 * objects itself. Both directions go through RecordType, which refuses unsuitable types and takes
 * the metadata of the others from the shared Options. When the serializer builds that metadata,
 * KeepFields removes, orders, renames and wraps the members, guided by IsMapped and the type tests
 * below it.
 */
using System.Numerics;
using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Corvane.Core;

/// <summary>
/// Maps the fields of records, and nothing else: public fields, and private ones marked with
/// <see cref="System.Text.Json.Serialization.JsonIncludeAttribute"/>.
/// No field is ever null in the text or after reading.
/// </summary>
public sealed class EngineJsonProvider : IJsonProvider
{
    static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyFields = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new ByteArrayConverter(), new StageTextConverter() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepFields } },
    };

    /// <summary>
    /// Goes by the runtime type, so a derived class's fields are written even when the caller holds
    /// its base. Nested fields go by their declared type.
    /// </summary>
    public string ToJson(object? obj)
    {
        ArgumentNullException.ThrowIfNull(obj);
        return JsonSerializer.Serialize(obj, RecordType(obj.GetType()));
    }

    public T FromJson<T>(string json) => (T)FromJson(json, typeof(T));

    public object FromJson(string json, Type type)
    {
        try
        {
            // The text "null" is valid JSON but yields no object, so it is refused. The filter
            // below lets this exception through unchanged.
            return JsonSerializer.Deserialize(json, RecordType(type))
                ?? throw new ArgumentException($"The text holds no {type.Name}.", nameof(json));
        }
        // A positional record can't be made from fields, which the serializer finds out only when it reads.
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            throw new ArgumentException($"The text is no {type.Name}: {error.Message}", nameof(json), error);
        }
    }

    object? IJsonProvider.FromJson(string json, Type type) => FromJson(json, type);

    static JsonTypeInfo RecordType(Type type)
    {
        var info = IsRecord(type) ? Options.GetTypeInfo(type) : null;
        // A collection class of the app can pass IsRecord, but its kind is not Object, so it is
        // refused here.
        return info?.Kind == JsonTypeInfoKind.Object
            ? info
            : throw new ArgumentException($"{type.Name} is not a record.", nameof(type));
    }

    static void KeepFields(JsonTypeInfo info)
    {
        if (info.Kind != JsonTypeInfoKind.Object) return;
        // Runs backwards, so that a removal doesn't shift the entries still to be visited.
        for (var i = info.Properties.Count - 1; i >= 0; i--)
        {
            var member = info.Properties[i];
            if (member.AttributeProvider is not FieldInfo field || !IsMapped(member.PropertyType))
            {
                info.Properties.RemoveAt(i);
                continue;
            }
            // A base's fields are written first.
            member.Order = Depth(field.DeclaringType);
            // Writes X of a Vector3 as x; names in other namespaces stay as declared.
            if (info.Type.Namespace == typeof(Vector3).Namespace) member.Name = member.Name.ToLowerInvariant();
            if (member is { Get: { } get, Set: { } set } && !member.PropertyType.IsValueType && !StageTextConverter.Knows(member.PropertyType))
            {
                member.Get = owner => get(owner) ?? Empty(member.PropertyType);
                // A null in the text keeps what the field already holds: one initialized to "a"
                // stays "a", and one that is null becomes "".
                member.Set = (owner, value) => set(owner, value ?? get(owner) ?? Empty(member.PropertyType));
            }
        }
    }

    /// <summary>
    /// Gives 1 for object, 2 for a class directly below it and 3 for that class's subclass.
    /// </summary>
    static int Depth(Type? type) => type == null ? 0 : 1 + Depth(type.BaseType);

    /// <summary>
    /// Allows one level of array or List: int[] is mapped, whereas int[][] or a Dictionary is
    /// dropped without an error, unless StageTextConverter knows it.
    /// </summary>
    static bool IsMapped(Type type) =>
        IsValue(type) || IsRecord(type) || ElementOf(type) is { } element && (IsValue(element) || IsRecord(element));

    static bool IsValue(Type type) => type.IsPrimitive || type.IsEnum || type == typeof(string) || StageTextConverter.Knows(type);

    /// <summary>
    /// Takes concrete classes and structs, declared as C# records or not. Namespaces that begin
    /// with System are shut out, except System.Numerics for its vectors; a type without a namespace
    /// is let in.
    /// </summary>
    static bool IsRecord(Type type) =>
        !IsValue(type) && !type.IsAbstract && !type.IsArray && !typeof(Delegate).IsAssignableFrom(type)
            && (type.Namespace == typeof(Vector3).Namespace || type.Namespace?.StartsWith(nameof(System), StringComparison.Ordinal) != true);

    static Type? ElementOf(Type type) =>
        type.IsSZArray ? type.GetElementType()
            : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GenericTypeArguments[0]
            : null;

    /// <summary>
    /// Types other than strings and arrays are made through their public parameterless constructor,
    /// so a class used as a field needs one when its value is null.
    /// </summary>
    static object Empty(Type type) =>
        type == typeof(string) ? ""
            : type.IsArray ? Array.CreateInstance(type.GetElementType()!, 0)
            : Activator.CreateInstance(type)!;
}
