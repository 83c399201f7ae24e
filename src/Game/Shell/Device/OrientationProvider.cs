using Corvane.Core;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Shell;

/// <summary>
/// Knows whether the game is laid out tall or wide. Tablets follow their window; phones do if their A/B group says so,
/// and otherwise keep to one of the two.
/// </summary>
public sealed class OrientationProvider(IDeviceTypeProvider device, CorvaneAbTestsController groups) : IOrientationLock
{
    WindowsManager? windows;
    LumoScreenOrientation requested = LumoScreenOrientation.Portrait;

    /// <summary>Raised when the game is laid out the other way.</summary>
    public event Action<LumoScreenOrientation>? OrientationChanged;

    public bool OrientationChangeEnabled => device.IsTablet() || groups.LandscapeNewGroup == ab_landscape_new.ab_landscape_new_on;

    /// <summary>While this is false, orientation changes are deferred.</summary>
    public bool OrientationChangeAllowed { get; private set; } = true;

    public LumoScreenOrientation CurrentOrientation { get; private set; } = LumoScreenOrientation.Portrait;

    /// <summary>Chooses the first orientation, once the A/B groups are known.</summary>
    public void Init()
    {
        var isWide = OrientationChangeEnabled ? Stage.Current.Screen.IsWide : groups.LandscapeNewGroup == ab_landscape_new.ab_landscape_new_full;
        CurrentOrientation = requested = isWide ? LumoScreenOrientation.Landscape : LumoScreenOrientation.Portrait;
    }

    /// <summary>Switches to another scene's windows manager.</summary>
    public void SetWindowsManager(WindowsManager manager)
    {
        if (!OrientationChangeEnabled) return;
        windows.Alive()?.OrientationChanged -= OnOrientationChanged;
        windows = manager;
        CurrentOrientation = requested = manager.Orientation;
        manager.OrientationChanged += OnOrientationChanged;
    }

    /// <summary>Locks the current orientation, or unlocks it and applies a turn that happened meanwhile.</summary>
    public void AllowOrientationChange(bool allow)
    {
        OrientationChangeAllowed = allow;
        OnOrientationChanged(requested);
    }

    /// <summary>Nothing keeps a player from reshaping a window, so the lock only holds the layout.</summary>
    public void LockOrientationToCurrent() => AllowOrientationChange(false);

    public void ReleaseOrientationLock() => AllowOrientationChange(true);

    /// <summary>Whether the system lets the screen turn with the device.</summary>
    public bool GetDeviceAutorotationEnabled() =>
        LumoNativeAndroid.Plugins.Open("android.provider.Settings$System").Call("getInt", "accelerometer_rotation") is 1;

    void OnOrientationChanged(LumoScreenOrientation orientation)
    {
        requested = orientation;
        if (!OrientationChangeAllowed || orientation == CurrentOrientation) return;
        CurrentOrientation = orientation;
        OrientationChanged.Raise(orientation);
    }
}

/// <summary>Keeps the orientation as it is while its object is shown.</summary>
public sealed class BlockRotationChangeWhenActive(OrientationProvider orientation) : Component
{
    protected override void OnEnabled() => orientation.LockOrientationToCurrent();

    protected override void OnDisabled() => orientation.ReleaseOrientationLock();
}
