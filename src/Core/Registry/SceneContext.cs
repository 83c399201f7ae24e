using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Holds the services of one scene; it sits on one of the scene's root objects.</summary>
public abstract class SceneContext : Component
{
    readonly Services services = new();

    public bool IsInitialized { get; private set; }

    /// <summary>The service that this scene has bound under a type, or null.</summary>
    public T? GetInstance<T>() where T : class
    {
        Initialize();
        return services.Get<T>();
    }

    /// <summary>Binds the services, once.</summary>
    public void Initialize()
    {
        if (IsInitialized) return;
        IsInitialized = true;
        try
        {
            InitContainer();
        }
        catch (Exception error) when (ProjectContext.IsProjectContext)
        {
            ProjectContext.Instance.OnSceneContextFailed(error);
            throw;
        }
    }

    /// <summary>Creates the scene's services and binds them.</summary>
    protected abstract void InitContainer();

    /// <summary>Registers a service under its type and returns it.</summary>
    protected T Bind<T>(T service) where T : class => services.Bind(service);

    protected override void OnCreated() => ProjectContext.Instance.UpdateSceneContext();

    protected override void OnDestroyed()
    {
        if (ProjectContext.IsProjectContext) ProjectContext.Instance.DestroySceneContext(this);
    }
}
