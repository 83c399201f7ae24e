using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>How the postcards are laid out, as an event's resource pack holds it.</summary>
public sealed record PostcardScreenSettings
{
    public IReadOnlyList<DeviceSetting> Settings { get; init; } = [];

    /// <summary>Whether the postcards beside the one in view are dimmed.</summary>
    public bool AlphaForSlides { get; init; }

    /// <summary>Whether only the postcard in view shows its counter.</summary>
    public bool AlphaForSlideCounters { get; init; } = true;

    /// <summary>Whether a sparkle blinks on the finished postcard in view.</summary>
    public bool Blinks { get; init; }

    /// <summary>Returns the first setting for a device and orientation, or else the default one.</summary>
    public DeviceSetting GetSettings(bool isTablet, LumoScreenOrientation orientation) =>
        Settings.FirstOrDefault(setting => setting.IsTablet == isTablet && setting.Orientation.HasFlag(orientation)) ?? new();

    /// <summary>The size of a postcard where there is room for it, and the height of the buttons in percent of the window's.</summary>
    public sealed record DeviceSetting(
        bool IsTablet = false,
        LumoScreenOrientation Orientation = LumoScreenOrientation.Everything,
        int PostcardSize = 314,
        int ButtonsPositionPercent = 10);
}
