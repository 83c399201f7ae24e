namespace Corvane.Platform;

/// <summary>The remote config. It arrives some time after start-up; until then defaults are returned.</summary>
public interface IConfigController
{
    /// <summary>Raised each time that values have arrived.</summary>
    event Action? ConfigUpdated;

    /// <summary>Asks for the values, once.</summary>
    void Initialize();

    /// <summary>The value of a key, or the default when there is none that can be read as a <typeparamref name="T"/>.</summary>
    T GetConfigValue<T>(string configParamName, T defaultValue);

    bool TryGetValue<T>(string configParamName, out T? value);

    /// <summary>Whether the config has arrived, even if it could not be parsed.</summary>
    bool IsConfigLoaded();

    /// <summary>All values as JSON, or null.</summary>
    string? GetParamDictionaryJson();
}
