using Corvane.Stages;

namespace Corvane.Core;

/// <summary>The service registry for the lifetime of the stage. Look-ups try the current scene's services first.</summary>
public abstract class ProjectContext : Component
{
    readonly Services services = new();
    SceneContext? sceneContext;

    /// <summary>Raised each time the services of a scene have become the current ones.</summary>
    public event Action? SceneContextInitialized;

    /// <summary>Raised once, when the services are bound.</summary>
    public event Action? ProjectContextInitialized;

    /// <summary>The stage's one registry, made from the template "ProjectContext" when there is none.</summary>
    public static ProjectContext Instance
    {
        get
        {
            var stage = Stage.Current;
            var kept = stage.Get<Kept>();
            if (kept.Instance.Alive() is { } instance) return instance;
            // A new registry registers itself while it is created.
            var found = stage.Scenes.Find<ProjectContext>(withInactive: true)
                ?? stage.Templates[nameof(ProjectContext)]().Get<ProjectContext>()
                ?? throw new InvalidOperationException("The template \"ProjectContext\" holds no registry.");
            return kept.Instance = found;
        }
    }

    /// <summary>Whether a registry exists; never creates one.</summary>
    public static bool IsProjectContext => Stage.Current.Get<Kept>().Instance.Alive() != null;

    /// <summary>True from the moment that the services begin to be bound.</summary>
    public bool IsInited { get; private set; }

    /// <summary>Returns the service bound to a type by the current scene or else by the project, or null.</summary>
    public static T? GetInstance<T>() where T : class
    {
        var instance = Instance;
        instance.Initialize();
        return instance.sceneContext.Alive()?.GetInstance<T>() ?? instance.services.Get<T>();
    }

    /// <summary>Returns the service bound under a type, as <see cref="GetInstance{T}"/> does.</summary>
    /// <exception cref="InvalidOperationException">No service is bound under the type.</exception>
    public static T Require<T>() where T : class => GetInstance<T>() ?? throw new InvalidOperationException($"No {typeof(T).Name} is bound.");

    /// <summary>Wraps a project service in a decorator. References that were already handed out keep the plain service.</summary>
    public void Decorate<T>(Func<T, T> wrap) where T : class => services.Replace(wrap(Require<T>()));

    /// <summary>Finds the active scene's <see cref="SceneContext"/> again.</summary>
    public void UpdateSceneContext() => Adopt(Stage.Scenes.Active, onTop: false);

    /// <summary>Drops the services of a scene that is being unloaded.</summary>
    public void DestroySceneContext(SceneContext leaving)
    {
        if (sceneContext == leaving) sceneContext = null;
    }

    /// <summary>Creates the services and binds them. A constructor that runs here finds what was bound before it.</summary>
    protected abstract void InitContainer();

    /// <summary>Called with the error that kept a scene from binding its services.</summary>
    protected internal virtual void OnSceneContextFailed(Exception error) { }

    /// <summary>Registers a service under its type and returns it.</summary>
    protected T Bind<T>(T service) where T : class => services.Bind(service);

    protected override void OnCreated()
    {
        var kept = Stage.Get<Kept>();
        kept.Instance = kept.Instance.Alive() ?? this;
        if (kept.Instance != this)
        {
            Object.Destroy();
            return;
        }
        Object.KeepAcrossScenes();
        Initialize();
    }

    void Initialize()
    {
        if (IsInited) return;
        IsInited = true;
        Object.Name = nameof(ProjectContext);
        InitContainer();
        UpdateSceneContext();
        Stage.Scenes.SceneLoaded += Adopt;
        ProjectContextInitialized?.Invoke();
    }

    void Adopt(Scene scene, bool onTop)
    {
        if (onTop) return;
        sceneContext = scene.Root.Children.Select(root => root.Get<SceneContext>()).FirstOrDefault(found => found != null);
        if (sceneContext == null) return;
        sceneContext.Initialize();
        SceneContextInitialized?.Invoke();
    }

    sealed class Kept
    {
        public ProjectContext? Instance { get; set; }
    }
}
