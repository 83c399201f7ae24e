/*
 * Answers the game's theme lookups from one settings record, loaded out of the current event's
 * resource pack for the active theme name. The controller's events and ThemeChanged all lead to
 * SetSettings, which alone loads the record. The getters only read it, so while none is loaded
 * they return false and a default value.
 */
using System.Diagnostics.CodeAnalysis;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>Adds the current event's colours, pictures and switches to the game's theme.</summary>
public sealed class LiveOpsThemeProvider : IThemeProvider
{
    readonly LiveOpsController controller;
    ThemeStringKeysSetting? settings;

    public LiveOpsThemeProvider(LiveOpsController controller)
    {
        this.controller = controller;
        controller.EventChanged += () => ThemeChanged(ThemeManager.ThemeName ?? "");
        controller.EventInitializationStateChanged += _ => SetSettings(ThemeManager.ThemeName ?? "");
    }

    public bool IsSettings() => settings != null;

    public bool GetColor(string key, out Color color)
    {
        color = default;
        return settings?.GetColor(key, out color) ?? false;
    }

    public bool GetSprite(string key, [NotNullWhen(true)] out Picture? sprite)
    {
        sprite = null;
        return settings != null && settings.GetSprite(key, out sprite);
    }

    public bool GetState(string key, out bool state)
    {
        state = false;
        return settings?.GetValue(key, out state) ?? false;
    }

    public void ThemeChanged(string themeName)
    {
        // Has to come first: the next event may use the same theme name, and the name check in
        // SetSettings would then keep the previous event's record.
        settings = null;
        SetSettings(themeName);
    }

    void SetSettings(string themeName)
    {
        if (controller.CurrentEvent is not { IsInitialized: true } ev || themeName == "") return;
        // A further change of state for the loaded theme ends here, so "Dark" after "dark" loads
        // nothing.
        if (themeName.Equals(settings?.SettingName, StringComparison.InvariantCultureIgnoreCase)) return;
        if (ev.BundleData?.GetThemeSettingsPath(themeName) is { Length: > 0 } path)
            settings = controller.ResourceManager.LoadResource<ThemeStringKeysSetting>(ev.Config.GetPackId(LiveOpsResourceType.ResourcePack), path);
    }
}
