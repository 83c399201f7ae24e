using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Writes and reads any value: public fields first, then public properties, with nulls and dictionaries.</summary>
public sealed class LibraryJsonProvider : IJsonProvider
{
    static readonly EngineJsonProvider Fallback = new();

    static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        NumberHandling = JsonNumberHandling.AllowReadingFromString | JsonNumberHandling.AllowNamedFloatingPointLiterals,
        Converters = { new EnumNumberConverter(), new ByteArrayConverter(), new StageTextConverter() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { FieldsFirst } },
    };

    public string ToJson(object? obj) => JsonSerializer.Serialize(obj, obj?.GetType() ?? typeof(object), Options);

    public T FromJson<T>(string json)
    {
        try
        {
            return JsonSerializer.Deserialize<T>(json, Options)!;
        }
        catch (Exception error)
        {
            Log.Here.Error(error, this);
            return Fallback.FromJson<T>(json);
        }
    }

    public object? FromJson(string json, Type type) => JsonSerializer.Deserialize(json, type, Options);

    static void FieldsFirst(JsonTypeInfo info)
    {
        foreach (var member in info.Properties)
        {
            if (member.AttributeProvider is PropertyInfo && member.Order == 0)
                member.Order = 1;
        }
    }
}
