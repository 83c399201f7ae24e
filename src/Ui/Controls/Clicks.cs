using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Wires buttons and the Escape key to their work.</summary>
public static class Clicks
{
    /// <summary>Returns a handler that plays the click sound, reports <paramref name="action"/> if there is one, and then does the work.</summary>
    /// <param name="source">The window, or any object in it.</param>
    /// <param name="work">What the click does.</param>
    /// <param name="action">The action's name in analytics; it is reported for the window that has input.</param>
    public static Action Click(this SceneObject source, Action work, string? action = null) => () =>
    {
        var windows = source.GetAbove<WindowsManager>();
        var feedback = windows?.ClickFeedback ?? (ProjectContext.IsProjectContext ? ProjectContext.GetInstance<IClickFeedback>() : null);
        feedback?.PlayClick();
        if (action != null && windows?.GetTop() is { } window) feedback?.ReportAction(window.ScreenId, action, windows.IsTopPopup());
        work();
    };
}
