using System.Collections;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>
/// A resource, localization or banner pack in memory: a container whose entries are JSON records and pictures.
/// A picture in a record is the name of another entry, so nothing in a pack can reach a file or choose a class.
/// </summary>
public sealed class AssetBundle
{
    readonly QZRPackageParser container;
    readonly JsonSerializerOptions options;
    readonly Dictionary<string, Picture?> pictures = [];

    AssetBundle(QZRPackageParser container)
    {
        this.container = container;
        options = new()
        {
            IncludeFields = true,
            RespectNullableAnnotations = true,
            RespectRequiredConstructorParameters = true,
            Converters =
            {
                new JsonStringEnumConverter(),
                new Named<Color>(Color.Parse),
                new Named<Ease>(Ease.Named),
                new Named<Picture>(name => LoadPicture(name) ?? throw new JsonException($"The pack has no picture \"{name}\".")),
            },
            TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { RefuseNullItems } },
        };
    }

    /// <summary>Returns null when the bytes are no container.</summary>
    public static AssetBundle? Open(byte[] bytes)
    {
        var container = new QZRPackageParser();
        return container.Initialize(bytes) ? new(container) : null;
    }

    /// <summary>Returns the record of an entry, by default of the one named like its type; null when it is missing or damaged.</summary>
    public T? Load<T>(string? name = null) where T : class
    {
        name ??= typeof(T).Name;
        try
        {
            return Read(name) is { } json ? JsonSerializer.Deserialize<T>(json, options) : null;
        }
        catch (Exception error) when (error is JsonException or FormatException or ArgumentException or InvalidOperationException)
        {
            Log.Here.Warning($"{LiveOpsSettings.Tag} The entry \"{name}\" can't be read: {error.Message}");
            return null;
        }
    }

    /// <summary>Returns the picture of an entry, the same one each time; null when it is missing or damaged.</summary>
    public Picture? LoadPicture(string name)
    {
        if (pictures.TryGetValue(name, out var known)) return known;
        return pictures[name] = Read(name) is { } bytes ? DownloadedPicture.Read(bytes, name) : null;
    }

    byte[]? Read(string name)
    {
        try
        {
            return container.ResourceBytes(name);
        }
        catch (InvalidDataException)
        {
            return null;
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
