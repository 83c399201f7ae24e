/*
 * Keeps the remote values in memory as one JSON object that the Android plug-in delivers in a
 * message. Initialize registers the listener and starts the plug-in; the answer comes to
 * OnNativeMessage, which stores the object, marks the config as loaded and raises ConfigUpdated.
 * Reads look into the stored object and convert what they find with Read, so they make no native
 * call and find nothing until an object has arrived.
 */
using System.Globalization;
using System.Text.Json;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Platform;

/// <summary>Gets the values from the configuration plug-in.</summary>
public sealed class ConfigControllerAndroid_v3_16 : IConfigController
{
    static readonly LibraryJsonProvider Json = new();

    /// <summary>
    /// While it has its default value its kind is Undefined, which the readers treat as a config
    /// without keys.
    /// </summary>
    JsonElement config;
    bool isLoaded;

    public event Action? ConfigUpdated;

    public bool IsInitialized { get; private set; }

    public void Initialize()
    {
        if (IsInitialized) return;
        IsInitialized = true;
        // Registered before ConfigInit, so that a message sent during the start isn't missed.
        LumoDispatcherAndroid.RegisterListener(OnNativeMessage);
        LumoNativeAndroid.CallStatic(AndroidModule.Config, "ConfigInit");
    }

    public T GetConfigValue<T>(string configParamName, T defaultValue) => TryGetValue<T>(configParamName, out var value) ? value! : defaultValue;

    public bool TryGetValue<T>(string configParamName, out T? value)
    {
        value = default;
        if (config.ValueKind != JsonValueKind.Object || !config.TryGetProperty(configParamName, out var found)) return false;
        try
        {
            // A fraction read as a whole number is rounded half to even: 2.5 becomes 2, and 3.5
            // becomes 4.
            value = (T?)Read(found, typeof(T));
            return value != null;
        }
        catch (Exception error) when (error is FormatException or OverflowException or InvalidCastException or JsonException or NotSupportedException)
        {
            // The conversion threw before the assignment, so value still holds its default.
            return false;
        }
    }

    public bool IsConfigLoaded() => isLoaded;

    public string? GetParamDictionaryJson() => config.ValueKind == JsonValueKind.Object ? config.GetRawText() : null;

    /// <summary>Numbers, strings and booleans convert into one another: the string "5" is the number 5.</summary>
    static object? Read(JsonElement element, Type type) => element.ValueKind switch
    {
        JsonValueKind.Object or JsonValueKind.Array => Json.FromJson(element.GetRawText(), type),
        JsonValueKind.True or JsonValueKind.False => Convert.ChangeType(element.GetBoolean(), type, CultureInfo.InvariantCulture),
        JsonValueKind.Number when type != typeof(string) => Convert.ChangeType(element.GetDecimal(), type, CultureInfo.InvariantCulture),
        _ => Convert.ChangeType(element.ToString(), type, CultureInfo.InvariantCulture),
    };

    static JsonElement Parse(string data)
    {
        try
        {
            // A missing or empty text gives the default element, which drops the values held
            // before.
            return MessageData.Text(data, "config") is { Length: > 0 } text ? JsonElement.Parse(text) : default;
        }
        catch (JsonException error)
        {
            Log.Here.Warning($"The remote values can't be read: {error.Message}");
            return default;
        }
    }

    void OnNativeMessage(string message, string data)
    {
        if (message != "EConfigReceived") return;

        // The JSON null means that nothing has changed; any other message replaces all values.
        if (data.AsSpan().Trim() is not "null") config = Parse(data);
        // Set before the event, so that handlers already find the config loaded.
        isLoaded = true;
        ConfigUpdated?.Invoke();
    }
}
