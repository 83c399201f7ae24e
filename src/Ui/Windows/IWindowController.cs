using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>The orientations that a window or a template serves.</summary>
[Flags]
public enum LumoScreenOrientation
{
    Nothing = 0,
    Portrait = 1,
    Landscape = 2,
    Everything = 3,
}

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

/// <summary>A window that takes data when it is opened.</summary>
public interface IOpen<in T>
{
    /// <summary>Takes the data, before the window is shown.</summary>
    void Open(T data);
}

/// <summary>A component on a window's object that animates its appearance.</summary>
public interface IShowAnimation
{
    /// <summary>Runs <paramref name="showLogic"/> when the window shall become visible, and <paramref name="onComplete"/> at the end.</summary>
    void PlayShow(Action showLogic, Action? onComplete);
}

/// <summary>A component on a window's object that animates its disappearance.</summary>
public interface IHideAnimation
{
    /// <summary>Runs <paramref name="hideLogic"/> when the window shall become invisible, and <paramref name="onComplete"/> at the end.</summary>
    void PlayHide(Action hideLogic, Action? onComplete);
}

/// <summary>An animated transition from one window to the next.</summary>
public interface IWindowTransition
{
    void Transition(SceneObject oldWindow, SceneObject newWindow, Action onComplete);
}

/// <summary>Tells windows the current language.</summary>
public interface ILocalizationListener
{
    /// <summary>Raised with the code of the new language.</summary>
    event Action<string>? LocalizationChanged;

    string GetLanguageCode();

    string GetDefaultLanguageCode();

    /// <summary>Whether the language is written from right to left, so that windows are mirrored.</summary>
    bool IsArabic();
}
