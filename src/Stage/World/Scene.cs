namespace Corvane.Stages;

/// <summary>A tree of objects that is loaded and unloaded as one.</summary>
public sealed class Scene
{
    internal Scene(Stage stage, string name)
    {
        Stage = stage;
        Name = name;
        Root = SceneObject.RootOf(this);
    }

    public Stage Stage { get; }
    public string Name { get; }

    /// <summary>The object that all others of this scene stand below.</summary>
    public SceneObject Root { get; }

    /// <summary>The camera that the scene is seen through.</summary>
    public Camera? Camera => Root.GetBelow<Camera>();
}

/// <summary>A scene that was asked for and comes, or fails to, at the start of the next frame.</summary>
public sealed class SceneChange
{
    internal SceneChange(string name, Scene? leaving, bool onTop)
    {
        Name = name;
        Leaving = leaving;
        OnTop = onTop;
    }

    public string Name { get; }
    public bool IsDone { get; private set; }

    /// <summary>The scene that was loaded; null while it isn't there, when it failed, and when one was unloaded.</summary>
    public Scene? Scene { get; private set; }

    /// <summary>Why it failed, or null.</summary>
    public Exception? Error { get; private set; }

    /// <summary>Raised once, when the change is done or has failed.</summary>
    public event Action<SceneChange>? Done;

    internal Scene? Leaving { get; }
    internal bool OnTop { get; }

    internal void End(Scene? scene, Exception? error)
    {
        Scene = scene;
        Error = error;
        IsDone = true;
        Done?.Invoke(this);
    }
}
