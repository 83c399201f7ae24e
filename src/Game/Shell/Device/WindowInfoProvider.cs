using Corvane.Platform;
using Corvane.Ui;

namespace Corvane.Game.Shell;

/// <summary>Keeps the ads plug-in informed of the screen on top, also after the window was out of focus.</summary>
public sealed class WindowInfoProvider(ILumoUtils utils) : IWindowsInfoProvider, IApplicationFocusListener
{
    public string? CurrentScreenId
    {
        get;
        set
        {
            field = value;
            SetActiveScreenToModule();
        }
    }

    public void SetActiveScreenToModule() => utils.SetActiveScreenToModule(CurrentScreenId ?? "", toLowerCase: true);

    public void OnApplicationFocusChanged(bool hasFocus)
    {
        if (hasFocus && !string.IsNullOrEmpty(CurrentScreenId)) SetActiveScreenToModule();
    }
}
