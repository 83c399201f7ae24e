using System.Diagnostics.CodeAnalysis;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Adds colours, pictures and switches to those of the themes, as a running event does.</summary>
public interface IThemeProvider
{
    bool GetColor(string key, out Color color);

    bool GetSprite(string key, [NotNullWhen(true)] out Picture? sprite);

    bool GetState(string key, out bool state);

    /// <summary>Called with the name of the theme that is shown from now on.</summary>
    void ThemeChanged(string themeName);
}

/// <summary>Which theme is shown, as it is stored.</summary>
public sealed record ThemeManagerData
{
    public string? ThemeName { get; init; }
    public int CurrentTheme { get; init; }
    public bool IsLocked { get; init; }
}

/// <summary>Knows the colours, pictures and switches of the current theme.</summary>
public sealed class ThemeManager : IThemeProvider
{
    const string DataKey = "ThemeManager.Data";

    IDataProvider store = null!;
    ThemesCatalog catalog = null!;
    ThemeManagerData data = new();

    /// <summary>Raised when another theme is shown.</summary>
    public static event Action? OnThemeChanged
    {
        add => Shared.ThemeChanged += value;
        remove => Shared.ThemeChanged -= value;
    }

    /// <summary>The number of the current theme; -1 until the themes are set up.</summary>
    public static int ThemeStatic
    {
        get => Shared.Instance?.Theme ?? -1;
        set
        {
            if (Shared.Instance is { } instance) instance.Theme = value;
        }
    }

    /// <summary>The name of the current theme, or null.</summary>
    public static string? ThemeName => Shared.Instance?.Name;

    public static int ThemeCount => Shared.Instance?.catalog.Themes.Length ?? -1;

    /// <summary>The number of this manager's theme, which outlives the program.</summary>
    public int Theme
    {
        get => data.CurrentTheme;
        set
        {
            if (data.CurrentTheme == value) return;
            data = data with { CurrentTheme = value };
            store.SetValue(DataKey, data);
            if (Name is { } name)
                foreach (var provider in Shared.Providers.ToArray())
                    provider.ThemeChanged(name);
            Shared.RaiseThemeChanged();
        }
    }

    string? Name => catalog.Themes.ElementAtOrDefault(Theme)?.ThemeName;

    static Kept Shared => Stage.Current.Get<Kept>();

    public static bool GetColorStatic(ThemeKey key, out Color color) => Find(key, provider => provider.GetColor, out color);

    public static bool GetSpriteStatic(ThemeKey key, [NotNullWhen(true)] out Picture? sprite) => Find(key, provider => provider.GetSprite, out sprite);

    public static bool GetStateStatic(ThemeKey key, out bool state) => Find(key, provider => provider.GetState, out state);

    /// <summary>Registers a provider for the keys that no theme has; providers are asked in the order of registration.</summary>
    public static void RegisterThemeProvider(IThemeProvider? provider)
    {
        if (provider != null && !Shared.Providers.Contains(provider)) Shared.Providers.Add(provider);
    }

    /// <summary>Returns whether the provider was registered.</summary>
    public static bool UnregisterThemeProvider(IThemeProvider provider) => Shared.Providers.Remove(provider);

    /// <summary>Loads the stored theme and makes this the active manager.</summary>
    public void Init(IDataProvider dataProvider, ThemesCatalog themes)
    {
        store = dataProvider;
        catalog = themes;
        data = store.GetValue(DataKey, new ThemeManagerData());
        Shared.Instance = this;
    }

    public bool GetColor(string key, out Color color) => catalog.GetColor(Theme, key, out color);

    public bool GetSprite(string key, [NotNullWhen(true)] out Picture? sprite) => catalog.GetSprite(Theme, key, out sprite);

    public bool GetState(string key, out bool state) => catalog.GetState(Theme, key, out state);

    void IThemeProvider.ThemeChanged(string themeName) { }

    /// <summary>Looks a key up in the themes, and then in the registered providers.</summary>
    static bool Find<T>(ThemeKey key, Func<IThemeProvider, ThemeLookup<T>> ask, [MaybeNullWhen(false)] out T value)
    {
        if (Shared.Instance is { } manager && key.Name is { } name)
            foreach (var provider in (IThemeProvider[])[manager, .. Shared.Providers])
                if (ask(provider)(name, out value)) return true;
        value = default;
        return false;
    }

    sealed class Kept
    {
        public event Action? ThemeChanged;

        public ThemeManager? Instance { get; set; }
        public List<IThemeProvider> Providers { get; } = [];

        public void RaiseThemeChanged() => ThemeChanged.Raise();
    }
}
