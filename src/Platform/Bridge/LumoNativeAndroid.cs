using System.Globalization;
using System.Text.RegularExpressions;
using Corvane.Stages;

namespace Corvane.Platform;

/// <summary>Calls the maker's plug-ins. On a desktop they are <see cref="DesktopPlugins"/>, unless replaced.</summary>
public static partial class LumoNativeAndroid
{
    /// <summary>The implementation that receives the calls.</summary>
    public static IPlugins Plugins
    {
        get => Current.Plugins ??= Stage.Current.Scenes.Lasting.Root.AddChild("Plug-ins").Add(new DesktopPlugins());
        set => Current.Plugins = value;
    }

    static Table Current => Stage.Current.Get<Table>();

    /// <summary>The full name of a module's class.</summary>
    public static string GetModuleType(AndroidModule androidModule) =>
        Enum.IsDefined(androidModule) ? Current.Names[(int)androidModule] : throw new ArgumentOutOfRangeException(nameof(androidModule));

    /// <summary>A module's class, which is opened once.</summary>
    public static IPluginClass GetClass(AndroidModule module) => Enum.IsDefined(module)
        ? Current.Classes[(int)module] ??= Plugins.Open(GetModuleType(module))
        : throw new ArgumentException($"Wrong android module type: {module}");

    public static void CallStatic(AndroidModule module, string method, params object?[] arguments) => GetClass(module).Call(method, arguments);

    /// <summary>Calls a method and returns its result; false, 0 or null when there is none.</summary>
    public static T? CallStatic<T>(AndroidModule module, string method, params object?[] arguments) =>
        GetClass(module).Call(method, arguments) is { } answer ? (T)Convert.ChangeType(answer, typeof(T), CultureInfo.InvariantCulture) : default;

    /// <summary>Returns the number in a module's version string, like "4.5.0" in "4.5.0-release".</summary>
    public static string GetModuleVersion(AndroidModule module)
    {
        var answer = CallStatic<string>(module, "GetModuleVersion") ?? "";
        return Version().Match(answer) is { Success: true } version ? version.Value : answer;
    }

    /// <summary>Switches to the core's former class name.</summary>
    internal static void UseOldCore() => Current.Names[(int)AndroidModule.EnginePlugin] = "com.vantrel.engine.EnginePlugin";

    [GeneratedRegex(@"\d{1,2}\.\d{1,2}(\.\d{1,3})?")]
    private static partial Regex Version();

    sealed class Table
    {
        public IPlugins? Plugins { get; set; }

        public IPluginClass?[] Classes { get; } = new IPluginClass?[Enum.GetValues<AndroidModule>().Length];

        /// <summary>In the order of <see cref="AndroidModule"/>.</summary>
        public string[] Names { get; } =
        [
            "com.vantrel.lifecycle.engine.LifecyclePlugin",
            "com.vantrel.consent2.engine.ConsentPlugin",
            "com.vantrel.ads.engine.AdsPlugin",
            "com.vantrel.abtest.engine.AbTestPlugin",
            "com.vantrel.analytics.engine.AnalyticsPlugin",
            "com.vantrel.rate.engine.RateDialogPlugin",
            "com.vantrel.engine.EngineUtils",
            "com.vantrel.crosspromo.engine.CrossPromoPlugin",
            "com.vantrel.config.engine.ConfigPlugin",
            "com.vantrel.modules.engine.EnginePlugin",
            "com.vantrel.identification.engine.IdentificationPlugin",
            "com.vantrel.stability.engine.StabilityPlugin",
            "com.vantrel.wrappers.LumoUtils",
        ];
    }
}
