using System.Globalization;
using Corvane.Game.Engine;

namespace Corvane.Game.App;

/// <summary>Reads the values that can be changed from afar. A bad one is reported and never gets through.</summary>
public sealed class ConfigWrapper(IRemoteSettings settings, EventManagerCorvane events) : IRemoteValues
{
    /// <summary>The value as it is set, or "".</summary>
    public string GetText(string key) => settings.GetValue(key) ?? "";

    public int GetValue(string key, int defaultValue, Func<int, bool> isValid, string errorMessage)
    {
        var text = settings.GetValue(key) ?? defaultValue.ToString(CultureInfo.InvariantCulture);
        if (int.TryParse(text, CultureInfo.InvariantCulture, out var value) && isValid(value))
            return value;
        events.SendGameDataError(ErrorSource.GameConfig, ErrorType.InvalidValue, key, $"{errorMessage} value = {text}");
        return defaultValue;
    }
}
