namespace Corvane.Platform;

/// <summary>Remote config that asks its plug-in only once <see cref="LumoAppInfo.AllowRequests"/> permits it.</summary>
public sealed class LumoConfig : IConfigController
{
    readonly ConfigControllerAndroid_v3_16 implementation = new();

    public event Action? ConfigUpdated
    {
        add => implementation.ConfigUpdated += value;
        remove => implementation.ConfigUpdated -= value;
    }

    /// <summary>Whether the plug-in has been asked.</summary>
    public bool IsInitialized => implementation.IsInitialized;

    public void Initialize()
    {
        LumoAppInfo.ModuleInitialized -= Initialize;
        if (LumoAppInfo.AllowRequests) implementation.Initialize();
        else LumoAppInfo.ModuleInitialized += Initialize;
    }

    public T GetConfigValue<T>(string configParamName, T defaultValue) => implementation.GetConfigValue(configParamName, defaultValue);

    public bool TryGetValue<T>(string configParamName, out T? value) => implementation.TryGetValue(configParamName, out value);

    public bool IsConfigLoaded() => implementation.IsConfigLoaded();

    public string? GetParamDictionaryJson() => implementation.GetParamDictionaryJson();

    /// <summary>Offers values in place of the plug-in's. They are ignored: the plug-in always answers.</summary>
    public void SetMockConfig(string json) { }
}
