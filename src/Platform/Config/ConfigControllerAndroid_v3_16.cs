using System.Globalization;
using System.Text.Json;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Platform;

/// <summary>Gets the values from the configuration plug-in.</summary>
public sealed class ConfigControllerAndroid_v3_16 : IConfigController
{
    static readonly LibraryJsonProvider Json = new();

    Dictionary<string, JsonElement>? config;
    string? configJson;
    bool isInitialized, isLoaded;

    public event Action? ConfigUpdated;

    public void Initialize()
    {
        if (isInitialized) return;
        isInitialized = true;
        LumoDispatcherAndroid.RegisterListener(OnNativeMessage);
        LumoNativeAndroid.CallStatic(AndroidModule.Config, "ConfigInit");
    }

    public T GetConfigValue<T>(string configParamName, T defaultValue) => TryGetValue<T>(configParamName, out var value) ? value! : defaultValue;

    public bool TryGetValue<T>(string configParamName, out T? value)
    {
        value = default;
        if (config?.TryGetValue(configParamName, out var found) != true) return false;
        try
        {
            value = (T?)Read(found, typeof(T));
            return value != null;
        }
        catch (Exception error) when (error is FormatException or OverflowException or InvalidCastException or JsonException or NotSupportedException)
        {
            return false;
        }
    }

    public bool IsConfigLoaded() => isLoaded;

    public string? GetParamDictionaryJson() => configJson;

    /// <summary>Numbers, texts and yes or no can stand for one another: the text "5" is the number 5.</summary>
    static object? Read(JsonElement element, Type type) => element.ValueKind switch
    {
        JsonValueKind.Object or JsonValueKind.Array => Json.FromJson(element.GetRawText(), type),
        JsonValueKind.True or JsonValueKind.False => Convert.ChangeType(element.GetBoolean(), type, CultureInfo.InvariantCulture),
        JsonValueKind.Number when type != typeof(string) => Convert.ChangeType(element.GetDecimal(), type, CultureInfo.InvariantCulture),
        _ => Convert.ChangeType(element.ToString(), type, CultureInfo.InvariantCulture),
    };

    void OnNativeMessage(string message, string data)
    {
        if (message != "EConfigReceived") return;
        var text = "";
        try
        {
            text = data.Length > 0 ? JsonSerializer.Deserialize<Message>(data)?.config ?? "" : "";
            config = text.Length > 0 ? JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(text) : null;
        }
        catch (JsonException error)
        {
            Log.Here.Warning($"The remote values can't be read: {error.Message}");
            config = null;
        }
        configJson = config == null ? null : text;
        isLoaded = true;
        ConfigUpdated?.Invoke();
    }

    sealed record Message(string? config);
}
