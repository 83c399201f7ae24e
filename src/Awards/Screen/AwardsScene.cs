using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Awards;

/// <summary>Loads the scene of the awards screen on top of the game's, unloads it again, and tells the game of both.</summary>
public sealed class AwardsScene(AwardsManager awards, AwardsManagerSetup setup)
{
    public const string SceneName = "Awards";

    const int CanvasOrder = 100;
    const float SlideInSeconds = 0.5f;
    const string Failure = "Something went wrong";

    readonly Scenes scenes = Stage.Current.Scenes;
    WindowsManager? windows;
    SceneChange? loading;
    string currentScreen = "";

    /// <summary>Raised when the game wants the screen closed.</summary>
    public event Action? ExitRequested;

    /// <summary>Why the scene was last opened.</summary>
    public IOpenAwardsSceneReason? OpenAwardsSceneReason { get; private set; }

    /// <summary>True from the moment that the scene is closed until it is next opened.</summary>
    public bool IsExitAlreadyInProcess { get; private set; }

    /// <summary>Opens the scene; while it is open or on its way, nothing happens.</summary>
    public void OpenAwardsScene(Action? onLoaded = null, Action<object>? onFallback = null, IOpenAwardsSceneReason? openReason = null)
    {
        if (!Exists(onFallback) || loading is { IsDone: false } || scenes.IsLoaded(SceneName)) return;
        OpenAwardsSceneReason = openReason;
        loading = scenes.LoadOnTop(SceneName);
        loading.Done += change =>
        {
            if (change.Error == null) onLoaded?.Invoke();
            else onFallback?.Invoke(new InvalidOperationException(Failure, change.Error));
        };
    }

    /// <summary>Unloads the windows and the scene; a scene that is not open, or is leaving already, is left alone.</summary>
    public void CloseAwardsScene(Action? onUnloaded, Action<object>? onFallback, ICloseAwardsSceneReason? closeReason)
    {
        if (!Exists(onFallback) || IsExitAlreadyInProcess) return;
        if (scenes.Loaded.FirstOrDefault(loaded => loaded.Name == SceneName) is not { } scene) return;
        IsExitAlreadyInProcess = true;
        windows.Alive()?.Unload();
        currentScreen = "";
        scenes.Unload(scene).Done += change =>
        {
            if (change.Error == null) onUnloaded?.Invoke();
            else onFallback?.Invoke(Failure);
        };
        setup.AwardsAdapterUi.OnSceneClosed(closeReason);
    }

    /// <summary>Returns the id of the open awards screen, or "".</summary>
    public string GetScreenName() => windows.Alive() == null ? "" : currentScreen;

    internal void Init()
    {
        scenes.Add(SceneName, Build);
        setup.AwardsAdapterUi.OnExitRequested += () => ExitRequested?.Invoke();
    }

    internal void AwardsScreenOpenedNotify(string screenName)
    {
        currentScreen = screenName;
        setup.AwardsAdapterUi.OnAwardsOpened();
    }

    internal void CloseAwardsScreenNotify(ICloseAwardsSceneReason reason) => setup.AwardsAdapterUi.OnAwardsStartClosing(reason);

    bool Exists(Action<object>? onFallback)
    {
        if (scenes.Names.Contains(SceneName)) return true;
        onFallback?.Invoke(new InvalidOperationException($"Scene {SceneName} not exists in build list"));
        return false;
    }

    void Build(Scene scene)
    {
        IsExitAlreadyInProcess = false;
        var manager = windows = scene.Root.AddModuleWindows("Windows", CanvasOrder);
        manager.Object.Add(new AwardsSceneContext(OpenScreen(manager)));
    }

    /// <summary>Sets up the manager, builds the screen and opens it, each in a frame of its own: together they would make a frame late.</summary>
    IEnumerator<Wait> OpenScreen(WindowsManager manager)
    {
        var isTablet = setup.DeviceTypeProvider.IsTablet();
        var templates = new UiSceneSettings()
            .Add(window => window.Fill().Add(new EmptyVc()))
            .Add(window => AwardsScreenVc.Build(window, awards, setup.AwardsAdapterSounds, isTablet));
        manager.Initialize(templates, setup.DeviceTypeProvider, setup.LocalizationListener);
        manager.Open<EmptyVc>();
        yield return Wait.NextFrame;
        try
        {
            manager.Prepare<AwardsScreenVc>();
        }
        catch
        {
            // The game waits with its own screen until this one is closed.
            CloseAwardsScene(null, null, null);
            throw;
        }
        yield return Wait.NextFrame;
        if (isTablet) manager.Open<AwardsScreenVc>(isPopup: true);
        else manager.Open<AwardsScreenVc>(transition: new WindowSwipeTransitionForward(SwipeAnimationType.Down, SlideInSeconds));
    }

    /// <summary>Opens the screen once the scene's canvas has its camera and its size.</summary>
    sealed class AwardsSceneContext(IEnumerator<Wait> opening) : Component
    {
        protected override void OnStarted() => Run(opening);
    }

    /// <summary>The invisible window that the screen slides in over.</summary>
    sealed class EmptyVc : AbstractWindowViewController
    {
        public override string ScreenId => "stub";
    }
}
