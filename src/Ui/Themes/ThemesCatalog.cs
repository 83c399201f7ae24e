using System.Diagnostics.CodeAnalysis;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Looks a value up by its name.</summary>
delegate bool ThemeLookup<T>(string key, [MaybeNullWhen(false)] out T value);

/// <summary>All themes, of which one is shown; what it lacks comes from the default one.</summary>
public sealed record ThemesCatalog(int DefaultThemeIndex, ThemeSettings?[] Themes)
{
    public bool GetColor(int theme, string key, out Color color) => Find(theme, key, block => block.GetColor, out color);

    public bool GetSprite(int theme, string key, [NotNullWhen(true)] out Picture? sprite) => Find(theme, key, block => block.GetSprite, out sprite);

    public bool GetState(int theme, string key, out bool state) => Find(theme, key, block => block.GetValue, out state);

    public bool GetStatusBarStyle(int theme, bool useDefault, out StatusBarStyle style)
    {
        var settings = Asked(theme).FirstOrDefault();
        style = (useDefault ? settings?.DefaultStatusBarStyle : settings?.AlternativeStatusBarStyle) ?? StatusBarStyle.Default;
        return settings != null;
    }

    bool Find<T>(int theme, string key, Func<ThemeStringKeysSetting, ThemeLookup<T>> ask, [MaybeNullWhen(false)] out T value)
    {
        foreach (var block in Asked(theme).SelectMany(settings => settings.Settings))
            if (ask(block)(key, out value)) return true;
        value = default;
        return false;
    }

    /// <summary>The themes that are asked when one is shown, in order.</summary>
    IEnumerable<ThemeSettings> Asked(int theme) => theme < 0 || theme >= Themes.Length
        ? []
        : new[] { Themes[theme], Themes.ElementAtOrDefault(DefaultThemeIndex) }.OfType<ThemeSettings>().Distinct();
}

/// <summary>One theme: a block for each module, and last the one that all share.</summary>
public sealed record ThemeSettings(
    string ThemeName,
    ThemeStringKeysSetting[] Settings,
    StatusBarStyle DefaultStatusBarStyle = StatusBarStyle.Default,
    StatusBarStyle AlternativeStatusBarStyle = StatusBarStyle.Default);

/// <summary>The colours, pictures and switches of one module in a theme, by their names.</summary>
public sealed record ThemeStringKeysSetting(
    string SettingName,
    Dictionary<string, Color>? Colors = null,
    Dictionary<string, Picture>? Sprites = null,
    Dictionary<string, bool>? States = null)
{
    public bool GetColor(string key, out Color color) => (Colors ?? []).TryGetValue(key, out color);

    public bool GetSprite(string key, [NotNullWhen(true)] out Picture? sprite) => (Sprites ?? []).TryGetValue(key, out sprite);

    public bool GetValue(string key, out bool state) => (States ?? []).TryGetValue(key, out state);
}
