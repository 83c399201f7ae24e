/*
 * Passes each read of the remote config to the iOS plug-in through the dispatcher, and keeps only
 * the initialized flag itself. Initialize registers the listener, asks the plug-in to wait for the
 * config, then checks whether it is there already. ConfigUpdated is raised by that check or by a
 * later native message.
 */
using System.Text.Json;

namespace Corvane.Platform;

/// <summary>Remote config from a plug-in that keeps the values itself, and answers each question with a text.</summary>
public sealed class ConfigControllerIos_2019_3_v2_22(LumoDispatcherIos dispatcher) : IConfigController
{
    public event Action? ConfigUpdated;

    public bool IsInitialized { get; private set; }

    public void Initialize()
    {
        if (IsInitialized) return;

        IsInitialized = true;
        dispatcher.RegisterListener(OnNativeMessage);
        dispatcher.CallNativeMethod<string>("LumoCore_WaitForConfig");
        // Announces a config that was there before the start. Only handlers added before
        // Initialize hear this call, and a message can raise the event again.
        if (IsConfigLoaded()) ConfigUpdated?.Invoke();
    }

    public T GetConfigValue<T>(string configParamName, T defaultValue) => TryGetValue<T>(configParamName, out var value) ? value! : defaultValue;

    public bool TryGetValue<T>(string configParamName, out T? value)
    {
        value = default;
        // A null answer counts as a missing key.
        if (dispatcher.CallNativeMethod<string>("LumoAds_GetParameter", configParamName) is not { } text) return false;
        try
        {
            value = dispatcher.ConvertValue<T>(text);
            return value != null;
        }
        catch (Exception error) when (error is FormatException or OverflowException or JsonException or ArgumentException)
        {
            return false;
        }
    }

    /// <summary>
    /// A null or unreadable answer counts as not loaded; case doesn't matter, so "True" and "true"
    /// both pass.
    /// </summary>
    public bool IsConfigLoaded() => bool.TryParse(dispatcher.CallNativeMethod<string>("LumoAds_IsConfigLoaded"), out var isLoaded) && isLoaded;

    public string? GetParamDictionaryJson() => dispatcher.CallNativeMethod<string>("LumoAds_GetAllParameters");

    void OnNativeMessage(string message, string data)
    {
        if (message == "LumoCore_ConfigObtained") ConfigUpdated?.Invoke();
    }
}
