using System.Collections;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Corvane.Core;
using Corvane.Stages;
using SkiaSharp;

namespace Corvane.LiveOps;

/// <summary>Reads the JSON records of packs strictly: a missing value, a null, or an unknown picture or font makes the whole record unreadable.</summary>
sealed class PackRecordReader
{
    // The serializer studies each type again for each set of options, so a thread keeps one set for all packs.
    static readonly ThreadLocal<PackRecordReader> OfThread = new(() => new());

    readonly JsonSerializerOptions options;

    /// <summary>Set only while a record is being read.</summary>
    AssetBundle? pack;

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
            new Named<Picture>(name => pack?.LoadPicture(name) ?? throw new JsonException($"The pack has no picture \"{name}\".")),
            new Named<SKTypeface>(name => pack?.LoadFont(name) ?? throw new JsonException($"The pack has no font \"{name}\".")),
        },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { RefuseNullItems } },
    };

    /// <summary>Reads a record, with the pictures and fonts of <paramref name="pack"/> that it names.</summary>
    public static T? Read<T>(byte[] json, AssetBundle pack)
    {
        var reader = OfThread.Value!;
        reader.pack = pack;
        try
        {
            return JsonSerializer.Deserialize<T>(Payload.WithoutByteOrderMark(json), reader.options);
        }
        finally
        {
            reader.pack = null;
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
