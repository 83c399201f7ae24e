using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>The module's windows as the controller sees them.</summary>
public interface ILiveOpsScreens : IPackTemplates
{
    /// <summary>Opens the map or the postcards, whichever the manager has a template of.</summary>
    void OpenEventScreen(IWindowsManager windows, EventScreenSettings settings);
}
