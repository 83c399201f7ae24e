using System.Globalization;
using System.Text.Json;
using Corvane.Core;

namespace Corvane.Platform;

/// <summary>Remote config from a plug-in that keeps the values itself, and answers each question with a text.</summary>
public sealed class ConfigControllerIos_2019_3_v2_22(IPluginClass plugin, IJsonProvider json) : IConfigController
{
    public event Action? ConfigUpdated;

    public bool IsInitialized { get; private set; }

    public void Initialize()
    {
        if (IsInitialized) return;

        IsInitialized = true;
        LumoDispatcherAndroid.RegisterListener(OnNativeMessage);
        plugin.Call("LumoCore_WaitForConfig");
        if (IsConfigLoaded()) ConfigUpdated?.Invoke();
    }

    public T GetConfigValue<T>(string configParamName, T defaultValue) => TryGetValue<T>(configParamName, out var value) ? value! : defaultValue;

    public bool TryGetValue<T>(string configParamName, out T? value)
    {
        value = default;
        if (plugin.Call("LumoAds_GetParameter", configParamName) is not string { Length: > 0 } text) return false;
        try
        {
            var isPlain = typeof(T).IsPrimitive || typeof(T) == typeof(string);
            value = isPlain ? (T)Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture) : json.FromJson<T>(text);
            return value != null;
        }
        catch (Exception error) when (error is FormatException or OverflowException or JsonException or ArgumentException)
        {
            return false;
        }
    }

    public bool IsConfigLoaded() => bool.TryParse(plugin.Call("LumoAds_IsConfigLoaded") as string, out var isLoaded) && isLoaded;

    public string? GetParamDictionaryJson() => plugin.Call("LumoAds_GetAllParameters") as string;

    void OnNativeMessage(string message, string data)
    {
        if (message == "LumoCore_ConfigObtained") ConfigUpdated?.Invoke();
    }
}
