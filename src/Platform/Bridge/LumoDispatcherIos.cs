using System.Globalization;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Platform;

/// <summary>Calls the iOS plug-in, which answers with texts, and passes its messages to all listeners.</summary>
public sealed class LumoDispatcherIos(Stage stage, IPluginClass plugin, IJsonProvider json)
{
    /// <summary>The version of a plug-in that reports none.</summary>
    const string OldestVersion = "2.23";

    readonly List<Action<string, string>> listeners = [];

    public string ModuleVersion => CallNativeMethod<string>("LumoCore_GetModuleVersion") ?? OldestVersion;

    /// <summary>Adds a listener, once.</summary>
    public void RegisterListener(Action<string, string> listener)
    {
        if (!listeners.Contains(listener)) listeners.Add(listener);
    }

    public void UnregisterListener(Action<string, string> listener) => listeners.Remove(listener);

    /// <summary>Receives a message on any thread. In the next frame it goes to those who listen when its delivery begins.</summary>
    public void OnMessage(string name, string data) => stage.Post(() =>
    {
        foreach (var listener in listeners.ToArray()) listener(name, data);
    });

    /// <summary>Calls a method and converts its answer; returns false, 0 or null when there is none.</summary>
    public T? CallNativeMethod<T>(string method, params object?[] arguments) => ConvertValue<T>(plugin.Call(method, arguments) as string);

    /// <summary>Reads a number, a flag or a text as it stands, and any other type as JSON; an empty text gives the default.</summary>
    public T? ConvertValue<T>(string? text)
    {
        if (string.IsNullOrEmpty(text)) return default;
        var isPlain = typeof(T).IsPrimitive || typeof(T) == typeof(string);
        return isPlain ? (T)Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture) : json.FromJson<T>(text);
    }
}
