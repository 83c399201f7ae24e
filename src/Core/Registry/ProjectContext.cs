using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Holds the services that live as long as the stage, and finds every service: the current scene's first.</summary>
public abstract class ProjectContext : Component
{
    readonly Services services = new();
    SceneContext? sceneContext;

    /// <summary>Called each time the services of a scene have become the current ones.</summary>
    public event Action? SceneContextInitialized;

    /// <summary>Called once, when the services are bound.</summary>
    public event Action? ProjectContextInitialized;

    /// <summary>The stage's one registry, made from the template "ProjectContext" when there is none.</summary>
    public static ProjectContext Instance
    {
        get
        {
            var stage = Stage.Current;
            var kept = stage.Get<Kept>();
            if (kept.Instance.Alive() is { } instance) return instance;
            // A new registry enters itself while it is made.
            var found = stage.Scenes.Find<ProjectContext>(withInactive: true)
                ?? stage.Templates[nameof(ProjectContext)]().Get<ProjectContext>()
                ?? throw new InvalidOperationException("The template \"ProjectContext\" holds no registry.");
            return kept.Instance = found;
        }
    }

    /// <summary>Whether there is a registry; never makes one.</summary>
    public static bool IsProjectContext => Stage.Current.Get<Kept>().Instance.Alive() != null;

    /// <summary>True from the moment that the services begin to be bound.</summary>
    public bool IsInited { get; private set; }

    /// <summary>The service bound under a type, by the current scene or else for the whole run; null when there is none.</summary>
    public static T? GetInstance<T>() where T : class
    {
        var instance = Instance;
        instance.Initialize();
        return instance.sceneContext.Alive()?.GetInstance<T>() ?? instance.services.Get<T>();
    }

    /// <summary>Returns the service bound under a type, as <see cref="GetInstance{T}"/> does.</summary>
    /// <exception cref="InvalidOperationException">No service is bound under the type.</exception>
    public static T Require<T>() where T : class => GetInstance<T>() ?? throw new InvalidOperationException($"No {typeof(T).Name} is bound.");

    /// <summary>Puts a decorator in the place of a service of the whole run. Whoever has taken the service already keeps the plain one.</summary>
    public void Decorate<T>(Func<T, T> wrap) where T : class => services.Replace(wrap(Require<T>()));

    /// <summary>Looks for the services of the active scene anew.</summary>
    public void UpdateSceneContext() => Adopt(Stage.Scenes.Active, onTop: false);

    /// <summary>Forgets the services of a scene that goes.</summary>
    public void DestroySceneContext(SceneContext leaving)
    {
        if (sceneContext == leaving) sceneContext = null;
    }

    /// <summary>Creates the services and binds them. A constructor that runs here finds what was bound before it.</summary>
    protected abstract void InitContainer();

    /// <summary>Called with the error that kept a scene from binding its services.</summary>
    protected internal virtual void OnSceneContextFailed(Exception error) { }

    /// <summary>Enters a service under its type, and hands it back to those who need it.</summary>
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
