using Corvane.Core;
using Corvane.Platform;
using Corvane.Ui;

namespace Corvane.Game.Shell;

/// <summary>Shows the device's status bar as the current screen wants it. A phone on its side has no room for one.</summary>
public sealed class StatusBarProvider(ILumoUtils utils, IUiUtilsAdapter uiUtils, IDeviceTypeProvider device, OrientationProvider orientation)
{
    bool isShown = true, isRequested = true, isInitialized;
    StatusBarStyle style;

    /// <summary>Begins to follow the orientation.</summary>
    public void Init()
    {
        isInitialized = true;
        if (device.IsTablet() || !orientation.OrientationChangeEnabled) return;
        orientation.OrientationChanged += _ => Follow();
        Follow();
    }

    /// <summary>Shows the bar as soon as there is room for it.</summary>
    public void ShowStatusBar()
    {
        isRequested = true;
        isShown = device.IsTablet() || orientation.CurrentOrientation == LumoScreenOrientation.Portrait;
        if (isShown)
        {
            utils.ShowStatusBar();
            SetStyle(style);
        }
        else
        {
            utils.HideStatusBar();
        }
    }

    public void HideStatusBar()
    {
        isRequested = isShown = false;
        utils.HideStatusBar();
    }

    /// <summary>Sets the colour of the bar's icons; a hidden one takes the style when it is shown again.</summary>
    public void SetStyle(StatusBarStyle newStyle)
    {
        style = newStyle;
        if (isShown && isInitialized) uiUtils.StatusBarStyle = newStyle;
    }

    void Follow()
    {
        if (isRequested) ShowStatusBar();
    }
}
