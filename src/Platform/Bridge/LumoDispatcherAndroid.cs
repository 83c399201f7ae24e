using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Platform;

/// <summary>Receives the plug-ins' messages on any thread, and delivers them on the main thread in the next frame.</summary>
public sealed class JavaMessageHandler(Stage stage)
{
    public void OnMessage(string message, string data) => stage.Post(() => LumoDispatcherAndroid.OnMessage(message, data));
}

/// <summary>Passes the plug-ins' messages to all listeners; each picks out its own.</summary>
public static class LumoDispatcherAndroid
{
    /// <summary>The plug-ins' start parameter. It is not valid JSON, but it is what they expect.</summary>
    internal const string LogsOff = "{\"logs\":False}";

    /// <summary>The version of the plug-ins' core; cached once it is known.</summary>
    public static string ModuleVersion
    {
        get
        {
            var kept = Current;
            return kept.Version.Length > 0 ? kept.Version : kept.Version = ReadVersion();
        }
    }

    static Kept Current => Stage.Current.Get<Kept>();

    public static bool IsAtLeast(string version) => ApplicationUtils.CompareVersions(ModuleVersion, version) <= 0;

    /// <summary>Adds a listener, once.</summary>
    public static void RegisterListener(Action<string, string> listener)
    {
        Initialize();
        if (!Current.Listeners.Contains(listener)) Current.Listeners.Add(listener);
    }

    public static void UnregisterListener(Action<string, string> listener)
    {
        Initialize();
        Current.Listeners.Remove(listener);
    }

    /// <summary>Tells the listeners in their order, also those that are added meanwhile.</summary>
    public static void OnMessage(string message, string data)
    {
        var listeners = Current.Listeners;
        for (var i = 0; i < listeners.Count; i++) listeners[i](message, data);
    }

    /// <summary>Tells the plug-ins once where their messages go.</summary>
    static void Initialize()
    {
        if (Current.IsInitialized) return;
        Current.IsInitialized = true;
        var handler = new JavaMessageHandler(Stage.Current);
        if (IsAtLeast("3.16")) LumoNativeAndroid.CallStatic(AndroidModule.EnginePlugin, "EngineInit", LogsOff, handler);
        else if (IsAtLeast("3.12")) LumoNativeAndroid.CallStatic(AndroidModule.EnginePlugin, "RegisterMessageHandler", handler);
        else LumoNativeAndroid.Plugins.Open("com.vantrel.engine.AltEngineMessage").Call("registerMessageHandler", handler);
    }

    static string ReadVersion()
    {
        try
        {
            return LumoNativeAndroid.GetModuleVersion(AndroidModule.EnginePlugin);
        }
        catch (Exception)
        {
            // An older core has another class name and reports no version; it has the version of the ads plug-in.
            LumoNativeAndroid.UseOldCore();
            return LumoNativeAndroid.GetModuleVersion(AndroidModule.Ads);
        }
    }

    sealed class Kept
    {
        public string Version { get; set; } = "";
        public bool IsInitialized { get; set; }
        public List<Action<string, string>> Listeners { get; } = [];
    }
}
