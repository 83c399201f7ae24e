using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Owns the windows of the canvas it is on: makes them from templates, stacks them and tells what opens and closes.</summary>
public sealed class WindowsManager : Component, IWindowsManager, IControllersFactory
{
    readonly Dictionary<Type, IWindowController> controllers = [];
    readonly List<(UiTemplate Template, AbstractWindowView View)> views = [];
    IDeviceTypeProvider device = new DeviceTypeProvider();
    ILocalizationListener? localization;
    NavigationStack stack = null!;

    public event Action<IWindowController>? OpenWindow;
    public event Action<IWindowController>? WindowClosed;
    public event Action<LumoScreenOrientation>? OrientationChanged;

    /// <summary>As <see cref="OpenWindow"/>, for every manager.</summary>
    public static event Action<IWindowController, WindowsManager> OpenWindowStatic
    {
        add => Stage.Current.Get<WindowEvents>().Opened += value;
        remove => Stage.Current.Get<WindowEvents>().Opened -= value;
    }

    /// <summary>As <see cref="WindowClosed"/>, for every manager.</summary>
    public static event Action<IWindowController, WindowsManager> WindowClosedStatic
    {
        add => Stage.Current.Get<WindowEvents>().Closed += value;
        remove => Stage.Current.Get<WindowEvents>().Closed -= value;
    }

    public bool IsInitialized { get; private set; }

    public LumoScreenOrientation Orientation { get; private set; }

    public Action? OnEscape { get; set; }

    /// <summary>A module's own click sound and analytics; null for the game's.</summary>
    public IClickFeedback? ClickFeedback { get; set; }

    /// <summary>A module's own texts, for the windows made from now on; null for the game's.</summary>
    public ITexts? Texts
    {
        get => Get<ModuleTexts>()?.Texts;
        set => (Get<ModuleTexts>() ?? Object.Add(new ModuleTexts(null))).Texts = value;
    }

    /// <summary>Whether one of its windows is on screen, be it coming or going.</summary>
    public bool ShowsWindow => Get<Canvas>() is { Visible: true } && controllers.Values.Any(window => window.IsShown || window.IsHiding);

    /// <summary>The templates of its windows. One that is replaced there counts for the windows made afterwards.</summary>
    public UiSceneSettingsBase Templates { get; private set; } = new UiSceneSettings();

    /// <summary>The canvas that the windows stand on.</summary>
    public Canvas Canvas => Get<Canvas>()!;

    /// <summary>Makes the manager ready; windows of an earlier use are unloaded.</summary>
    public void Initialize(UiSceneSettingsBase templates, IDeviceTypeProvider deviceTypeProvider, ILocalizationListener? localizationListener)
    {
        Unload();
        Templates = templates;
        device = deviceTypeProvider;
        localization = localizationListener;
        Orientation = ScreenOrientation;
        stack = new NavigationStack(this, Stage.Log) { WindowClosed = Closed };
        if (Get<IBackButtonListener>() is { } backButton) backButton.BackClick = OnBackButtonClick;
        IsInitialized = true;
    }

    public bool IsTablet() => device.IsTablet();

    public bool IsOpened<T>() => GetTop() != null && stack.IsOpened<T>();

    /// <summary>The window on top, or null.</summary>
    public IWindowController? GetTop() => stack?.GetTop();

    public bool IsTopPopup() => GetTop() != null && stack.IsTopPopup();

    public void Prepare<T>() where T : class, IWindowController => GetController<T>();

    public T Open<T>(bool isPopup = false, IWindowTransition? transition = null) where T : class, IWindowController
    {
        EndHide<T>();
        return Opened(Change(() => stack.Push<T>(isPopup, transition)));
    }

    public T Open<T, TData>(TData data, bool isPopup = false, IWindowTransition? transition = null) where T : class, IWindowController
    {
        EndHide<T>();
        return Opened(Change(() => stack.Push<T, TData>(data, isPopup, transition)));
    }

    /// <summary>Opens a window whose class is known only at run time.</summary>
    /// <exception cref="ArgumentException">The class is not a window.</exception>
    public IWindowController Open(Type type, bool isPopup = false)
    {
        if (!typeof(IWindowController).IsAssignableFrom(type)) throw new ArgumentException($"[LumoUI] {type.Name} not implements IWindowController");
        Func<bool, IWindowTransition?, IWindowController> open = Open<IWindowController>;
        open = open.Method.GetGenericMethodDefinition().MakeGenericMethod(type).CreateDelegate<Func<bool, IWindowTransition?, IWindowController>>(this);
        return open(isPopup, null);
    }

    public IWindowController? Back(IWindowTransition? transition = null) =>
        GetTop() == null ? null : Opened(Change(() => stack.Pop(transition, true)));

    public IWindowController? Back(int count, IWindowTransition? transition = null) =>
        GetTop() == null ? null : Opened(Change(() => stack.Pop(count, transition)));

    public T? BackToSelectWindow<T>(IWindowTransition? transition = null) where T : class, IWindowController =>
        Opened(Change(() => stack.BackToSelectedWindow<T>(transition)));

    public bool Close<T>(bool withOpenPrevious) => Change(() => stack.Close<T>(withOpenPrevious));

    public bool CloseTopmost(bool withOpenPrevious) => Change(() => stack.Pop(null, withOpenPrevious) != null);

    /// <summary>Closes every window without animation.</summary>
    public void CloseAll()
    {
        OnEscape = null;
        stack?.CloseAll();
    }

    /// <summary>Destroys every window, open or not; each is made again when it is next opened.</summary>
    public void Unload()
    {
        stack?.Unload();
        foreach (var controller in controllers.Values.ToArray()) controller.Unload();
        foreach (var (_, view) in views) view.Unload();
        controllers.Clear();
        views.Clear();
        OnEscape = null;
    }

    public T GetView<T>() where T : AbstractWindowView => (T)GetView(typeof(T));

    /// <summary>Returns the one window of a class, made now if need be, without opening it.</summary>
    public T GetController<T>() where T : class, IWindowController => (T)GetController(typeof(T));

    public IWindowController GetController(Type type)
    {
        if (controllers.TryGetValue(type, out var known)) return known;
        IWindowController controller;
        AbstractWindowView? view = null;
        if (typeof(Component).IsAssignableFrom(type))
        {
            var template = Templates.GetViewController(type, IsTablet()) ?? throw Missing(type.Name);
            controller = (IWindowController)template.MakeUnder(Object, active: false);
        }
        else
        {
            if (type.GetConstructor(Type.EmptyTypes) == null)
                throw new InvalidOperationException($"[LumoUI] IWindowController: {type.Name} hasn't public parameterless constructor");
            controller = (IWindowController)Activator.CreateInstance(type)!;
            view = GetView(controller.ViewType);
        }
        controller.Init(this, view, localization);
        return controllers[type] = controller;
    }

    /// <summary>Destroys a window that is not open; it is made again when it is next needed.</summary>
    public void UnloadController(IWindowController controller)
    {
        foreach (var (type, known) in controllers)
            if (known == controller)
                controllers.Remove(type);
        views.RemoveAll(v => v.View.Object == controller.GetView());
        controller.Unload();
    }

    protected override void OnResized()
    {
        if (!IsInitialized || ScreenOrientation == Orientation) return;
        Orientation = ScreenOrientation;
        OrientationChanged.Raise(Orientation);
    }

    LumoScreenOrientation ScreenOrientation => Stage.Screen.IsWide ? LumoScreenOrientation.Landscape : LumoScreenOrientation.Portrait;

    AbstractWindowView GetView(Type type)
    {
        var template = Templates.GetView(type, IsTablet(), Orientation) ?? throw Missing($"{type.Name} for orientation: {Orientation}");
        if (views.Find(v => v.Template == template).View is { } known) return known;
        var view = (AbstractWindowView)template.MakeUnder(Object, active: false);
        view.Init();
        views.Add((template, view));
        return view;
    }

    InvalidOperationException Missing(string what)
    {
        var text = "[LumoUI] No prefab of type: " + what;
        Stage.Log.Error(text);
        return new(text);
    }

    /// <summary>Completes a window's running hide before it takes new data.</summary>
    void EndHide<T>() => controllers.GetValueOrDefault(typeof(T))?.EndHide();

    /// <summary>Each change clears the Escape handler, unless the same window stays on top.</summary>
    T Change<T>(Func<T> change)
    {
        var (before, escape) = (GetTop(), OnEscape);
        OnEscape = null;
        try
        {
            return change();
        }
        finally
        {
            if (before != null && GetTop() == before) OnEscape = escape;
        }
    }

    T Opened<T>(T controller) where T : IWindowController?
    {
        if (controller == null) return controller;
        OpenWindow.Raise(controller);
        Stage.Get<WindowEvents>().Opened.Raise(controller, this);
        return controller;
    }

    void Closed(IWindowController controller)
    {
        WindowClosed.Raise(controller);
        Stage.Get<WindowEvents>().Closed.Raise(controller, this);
    }

    void OnBackButtonClick()
    {
        if (OnEscape != null) OnEscape();
        else if (stack.Count > 1) Back();
    }

    sealed class WindowEvents
    {
        public Action<IWindowController, WindowsManager>? Opened;
        public Action<IWindowController, WindowsManager>? Closed;
    }
}
