using System.Text.Json;
using Corvane.Stages;

namespace Corvane.Platform;

/// <summary>What a message of the plug-ins can say beside its name; most say one thing only.</summary>
sealed record MessageData(string? State, bool Consent, string? Permission, bool Result)
{
    /// <summary>Reads a message; null when it can't be read, so that a plug-in's mistake stops nobody.</summary>
    public static MessageData? Read(string data)
    {
        try
        {
            return JsonSerializer.Deserialize<MessageData>(data, JsonSerializerOptions.Web);
        }
        catch (JsonException error)
        {
            Log.Here.Warning($"A plug-in said what nobody understands: {error.Message}");
            return null;
        }
    }

    /// <summary>Reads a message that tells a state by its exact name; null when there is no such state.</summary>
    public static T? ReadState<T>(string data) where T : struct, Enum =>
        Read(data) is { State: { } name } && Enum.IsDefined(typeof(T), name) ? Enum.Parse<T>(name) : null;
}
