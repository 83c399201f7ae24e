using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>A window's multi-touch setting while it has input.</summary>
public enum LumoUiMultiTouch
{
    Ignore,
    Enabled,
    Disabled,
}

/// <summary>A screen or popup as the navigation stack sees it.</summary>
public interface IWindowController
{
    /// <summary>The name of the window in analytics events and ad placements.</summary>
    string ScreenId { get; }

    /// <summary>True while the window is on screen, even under a popup.</summary>
    bool IsShown { get; }

    /// <summary>True while the window plays its hide animation.</summary>
    bool IsHiding { get; }

    /// <summary>True while the window has input.</summary>
    bool IsSubscribed { get; }

    /// <summary>Whether it is unloaded each time it is closed.</summary>
    bool IsOneOff { get; }

    /// <summary>The class of the view that is made for it; its own class when it is its own view.</summary>
    Type ViewType { get; }

    void Init(IWindowsManager manager, AbstractWindowView? view, ILocalizationListener? localization);

    /// <summary>The window's object in the scene.</summary>
    SceneObject GetView();

    void Subscribe();

    void Unsubscribe();

    void Show(bool playAnimation, Action? onComplete);

    /// <summary>Hides the window; before a popup it stays visible and only reports that it is done.</summary>
    void Hide(bool beforePopup, bool playAnimation, Action? onComplete);

    /// <summary>Ends a running hide at once.</summary>
    void EndHide();

    void Unload();
}
