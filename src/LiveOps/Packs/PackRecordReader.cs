using System.Collections;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Reads the JSON records of packs strictly: a missing value, a null or an unknown picture makes the whole record unreadable.</summary>
sealed class PackRecordReader
{
    // The serializer studies each type again for each set of options, so a thread keeps one set for all packs.
    static readonly ThreadLocal<PackRecordReader> OfThread = new(() => new());

    readonly JsonSerializerOptions options;

    /// <summary>Set only while a record is being read.</summary>
    Func<string, Picture?>? findPicture;

    PackRecordReader() => options = new()
    {
        IncludeFields = true,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        Converters =
        {
            new JsonStringEnumConverter(),
            new Named<Color>(Color.Parse),
            new Named<Ease>(Ease.Named),
            new Named<Picture>(name => findPicture?.Invoke(name) ?? throw new JsonException($"The pack has no picture \"{name}\".")),
        },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { RefuseNullItems } },
    };

    /// <summary>Reads a record, and asks <paramref name="findPicture"/> for each picture that it names.</summary>
    public static T? Read<T>(byte[] json, Func<string, Picture?> findPicture)
    {
        var reader = OfThread.Value!;
        reader.findPicture = findPicture;
        try
        {
            return JsonSerializer.Deserialize<T>(Payload.WithoutByteOrderMark(json), reader.options);
        }
        finally
        {
            reader.findPicture = null;
        }
    }

    static void RefuseNullItems(JsonTypeInfo info)
    {
        if (info.Kind != JsonTypeInfoKind.Object) return;
        foreach (var member in info.Properties.Where(member => member.Get != null && member.PropertyType.IsAssignableTo(typeof(IEnumerable))))
        {
            info.OnDeserialized += record =>
            {
                var value = member.Get!(record);
                if (((value as IDictionary)?.Values ?? value as IEnumerable)?.Cast<object?>().Contains(null) == true)
                    throw new JsonException($"{member.Name} holds a null.");
            };
        }
    }

    /// <summary>Reads a value that is written as a text.</summary>
    sealed class Named<T>(Func<string, T> read) : JsonConverter<T>
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => read(reader.GetString() ?? "");

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => writer.WriteStringValue(value?.ToString());
    }
}
