using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Shell;

/// <summary>Knows whether the game is laid out tall or wide. Tablets follow their window; phones do if their test group says so, and otherwise keep to one of the two.</summary>
public sealed class OrientationProvider(IDeviceTypeProvider device, CorvaneAbTestsController groups)
{
    WindowsManager? windows;

    /// <summary>Called when the game is laid out the other way.</summary>
    public event Action<LumoScreenOrientation>? OrientationChanged;

    public bool OrientationChangeEnabled => device.IsTablet() || groups.Landscape == LandscapeGroup.On;

    public LumoScreenOrientation CurrentOrientation { get; private set; } = LumoScreenOrientation.Portrait;

    /// <summary>Settles how the game is laid out, once the test groups are known.</summary>
    public void Init()
    {
        var isWide = OrientationChangeEnabled ? Stage.Current.Screen.IsWide : groups.Landscape == LandscapeGroup.Full;
        CurrentOrientation = isWide ? LumoScreenOrientation.Landscape : LumoScreenOrientation.Portrait;
    }

    /// <summary>Follows the windows of another scene.</summary>
    public void SetWindowsManager(WindowsManager manager)
    {
        if (!OrientationChangeEnabled) return;
        windows.Alive()?.OrientationChanged -= OnOrientationChanged;
        windows = manager;
        CurrentOrientation = manager.Orientation;
        manager.OrientationChanged += OnOrientationChanged;
    }

    void OnOrientationChanged(LumoScreenOrientation orientation)
    {
        if (orientation == CurrentOrientation) return;
        CurrentOrientation = orientation;
        OrientationChanged?.Invoke(orientation);
    }
}
