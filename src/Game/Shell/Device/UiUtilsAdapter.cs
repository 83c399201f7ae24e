using Corvane.Ui;

namespace Corvane.Game.Shell;

/// <summary>Gives screens the status bar style that the game's utility class stores.</summary>
public sealed class UiUtilsAdapter(CorvaneLumoUtilsAndroid utils) : IUiUtilsAdapter
{
    public StatusBarStyle StatusBarStyle
    {
        get => utils.StoredStatusBar;
        set => utils.StoredStatusBar = value;
    }
}

/// <summary>Restores the status bar's style when the window regains focus.</summary>
public sealed class ApplicationFocusListenerUiAdapter(IUiUtilsAdapter uiUtils, StatusBarProvider statusBar) : IApplicationFocusListener
{
    public void OnApplicationFocusChanged(bool hasFocus)
    {
        if (hasFocus) statusBar.SetStyle(uiUtils.StatusBarStyle);
    }
}
