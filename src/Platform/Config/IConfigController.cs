namespace Corvane.Platform;

/// <summary>Values that can be changed from afar. They arrive some time after the start; until then there are only defaults.</summary>
public interface IConfigController
{
    /// <summary>Called each time that values have arrived.</summary>
    event Action? ConfigUpdated;

    /// <summary>Asks for the values, once.</summary>
    void Initialize();

    /// <summary>The value of a key, or the default when there is none that can be read as a <typeparamref name="T"/>.</summary>
    T GetConfigValue<T>(string configParamName, T defaultValue);

    bool TryGetValue<T>(string configParamName, out T? value);

    /// <summary>Whether values have arrived, even if nobody could read them.</summary>
    bool IsConfigLoaded();

    /// <summary>All values as JSON, or null.</summary>
    string? GetParamDictionaryJson();
}
