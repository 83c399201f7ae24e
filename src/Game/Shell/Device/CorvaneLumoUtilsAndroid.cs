using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Shell;

/// <summary>The device services of the plug-ins, and those of the game's own utility class beside them.</summary>
public sealed class CorvaneLumoUtilsAndroid : LumoUtilsAndroid, IVibrator
{
    const string ThemeKey = "theme_id", LightTheme = "1", DarkTheme = "0";

    /// <summary>The status bar's style as the utility class stores it, which knows only Light and Default.</summary>
    public StatusBarStyle StoredStatusBar
    {
        get => GetUserThemeId() == LightTheme ? StatusBarStyle.Light : StatusBarStyle.Default;
        set
        {
            if (Enum.IsDefined(value)) SetStatusBarTheme(value == StatusBarStyle.Light ? LightTheme : DarkTheme);
        }
    }

    public string GetUserThemeId() => Ask<string>("GetSharedPrefString", ThemeKey) ?? "";

    public void SetStatusBarTheme(string themeId)
    {
        Call("SetSharedPrefString", ThemeKey, themeId);
        Call("EnableStatusBar");
        Call("UpdateStatusBarColor");
    }

    public int GetStatusBarHeight() => Ask<int>("GetStatusBarHeight");

    public int GetStatusBarHeightBasedOnDensity() => Ask<int>("GetStatusBarHeightBasedOnDensity");

    public float GetDensity() => Ask<float>("GetDensity");

    public bool HasVibrator() => Ask<bool>("HasVibrator");

    public void Vibrate(HapticPattern pattern) => Call("Vibrate", pattern.ToString());

    /// <summary>The link that the program was opened with, or "".</summary>
    public string GetDeeplink() => Ask<string>("GetDeepLink") ?? "";

    public void ClearDeepLink() => Call("ClearDeepLink");

    /// <summary>Minimises the window.</summary>
    public void GoToBackground() => Stage.Current.Host.Minimise();

    /// <summary>What the device and the stage know of the display, in one line.</summary>
    public string GetDisplayMetrics()
    {
        string[] facts = ["Density", "ScaledDensity", "DensityDpi", "DensityYdpi", "HeightPixels"];
        var host = Stage.Current.Host;
        var native = string.Join(", ", facts.Select(fact => FormattableString.Invariant($"{fact} {Ask<float>("Get" + fact)}")));
        return FormattableString.Invariant($"{native}; stage: density {host.Density}, height {host.PixelSize.Y}");
    }

    static void Call(string method, params object?[] arguments) => LumoNativeAndroid.CallStatic(AndroidModule.EngineUtils, method, arguments);

    static T? Ask<T>(string method, params object?[] arguments) => LumoNativeAndroid.CallStatic<T>(AndroidModule.EngineUtils, method, arguments);
}
