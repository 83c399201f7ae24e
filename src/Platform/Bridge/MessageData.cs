using System.Text.Json;
using Corvane.Stages;

namespace Corvane.Platform;

/// <summary>Parses the plug-ins' messages. Malformed data is ignored rather than thrown.</summary>
static class MessageData
{
    public static bool IsTrue(string data, string name) => Find(data, name).ValueKind == JsonValueKind.True;

    public static string Text(string data, string name) => Find(data, name) is { ValueKind: JsonValueKind.String } text ? text.GetString()! : "";

    /// <summary>Parses a state by its exact name; returns null for an unknown one.</summary>
    public static T? State<T>(string data) where T : struct, Enum =>
        Text(data, "state") is var name && Enum.IsDefined(typeof(T), name) ? Enum.Parse<T>(name) : null;

    static JsonElement Find(string data, string name)
    {
        try
        {
            return JsonElement.Parse(data) is { ValueKind: JsonValueKind.Object } all && all.TryGetProperty(name, out var found) ? found : default;
        }
        catch (JsonException error)
        {
            Log.Here.Warning($"A plug-in said what nobody understands: {error.Message}");
            return default;
        }
    }
}
