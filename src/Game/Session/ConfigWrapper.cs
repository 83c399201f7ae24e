using Corvane.Game.Engine;
using Corvane.Game.Shell;
using Corvane.Platform;

namespace Corvane.Game.Session;

/// <summary>Reads and validates the remote config. An invalid value is reported and replaced by the default.</summary>
public sealed class ConfigWrapper(IConfigController config, EventManagerCorvane events) : IRemoteValues
{
    /// <summary>Returns the raw value, or the default when the key is missing.</summary>
    public string GetText(string key, string defaultValue) => config.GetConfigValue(key, defaultValue);

    public int GetValue(string key, int defaultValue, Func<int, bool> isValid, string errorMessage)
    {
        var value = config.GetConfigValue(key, defaultValue);
        if (isValid(value)) return value;
        events.SendGameDataError(ErrorSource.GameConfig, ErrorType.InvalidValue, key, $"{errorMessage} value = {value}");
        return defaultValue;
    }
}
