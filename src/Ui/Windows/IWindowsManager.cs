namespace Corvane.Ui;

/// <summary>Opens, stacks and closes windows.</summary>
public interface IWindowsManager
{
    /// <summary>Raised with a window that became the top by an open or a back.</summary>
    event Action<IWindowController>? OpenWindow;

    /// <summary>Raised with a window that was closed.</summary>
    event Action<IWindowController>? WindowClosed;

    /// <summary>Raised when the screen has become tall or wide.</summary>
    event Action<LumoScreenOrientation>? OrientationChanged;

    LumoScreenOrientation Orientation { get; }

    /// <summary>What the back key does while the current window has input.</summary>
    Action? OnEscape { get; set; }

    bool IsOpened<T>();

    /// <summary>Creates a window before it is needed, so that a large one can open without delay.</summary>
    void Prepare<T>() where T : class, IWindowController;

    /// <summary>Opens a window; a popup leaves the one below visible.</summary>
    T Open<T>(bool isPopup = false, IWindowTransition? transition = null) where T : class, IWindowController;

    /// <summary>Opens a window and hands it data first.</summary>
    T Open<T, TData>(TData data, bool isPopup = false, IWindowTransition? transition = null) where T : class, IWindowController;

    /// <summary>Closes the top window and returns the one below; null while windows change, or when there is none.</summary>
    IWindowController? Back(IWindowTransition? transition = null);

    /// <summary>Closes several windows at once.</summary>
    IWindowController? Back(int count, IWindowTransition? transition = null);

    /// <summary>Closes everything above a window.</summary>
    T? BackToSelectWindow<T>(IWindowTransition? transition = null) where T : class, IWindowController;

    /// <summary>Closes the topmost window of a class; returns whether there was one.</summary>
    bool Close<T>(bool withOpenPrevious);

    /// <summary>Closes the top window; returns whether another one took its place.</summary>
    bool CloseTopmost(bool withOpenPrevious);

    /// <summary>The view of a class for the current orientation.</summary>
    T GetView<T>() where T : AbstractWindowView;

    void Unload();
}
