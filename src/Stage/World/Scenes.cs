namespace Corvane.Stages;

/// <summary>The scenes of a stage: which can be loaded, which are, and which one is active.</summary>
public sealed class Scenes
{
    readonly Stage stage;
    readonly Dictionary<string, Action<Scene>> builders = [];
    readonly List<Scene> loaded = [];
    readonly Queue<SceneChange> asked = [];

    internal Scenes(Stage stage)
    {
        this.stage = stage;
        Lasting = new Scene(stage, "Lasting");
        Active = new Scene(stage, "Start");
        loaded.Add(Active);
    }

    /// <summary>The scene that new objects join.</summary>
    public Scene Active { get; private set; }

    /// <summary>Holds the objects that survive scene changes.</summary>
    public Scene Lasting { get; }

    /// <summary>The loaded scenes, the latest last.</summary>
    public IReadOnlyList<Scene> Loaded => loaded;

    /// <summary>The names of all scenes that can be loaded.</summary>
    public IEnumerable<string> Names => builders.Keys;

    /// <summary>Raised when the objects of a scene are created, before they start; true when it was loaded on top.</summary>
    public event Action<Scene, bool>? SceneLoaded;

    /// <summary>Raised when the loaded scenes have ended, before the one that replaces them is built.</summary>
    public event Action? ScenesEnded;

    /// <summary>Registers a scene under a name.</summary>
    public void Add(string name, Action<Scene> build) => builders[name] = build;

    public bool IsLoaded(string name) => loaded.Exists(s => s.Name == name);

    /// <summary>Requests a scene in place of all loaded ones; it loads at the start of the next frame.</summary>
    public SceneChange Load(string name) => Ask(new(name, null, false));

    /// <summary>Requests a scene in addition to the loaded ones.</summary>
    public SceneChange LoadOnTop(string name) => Ask(new(name, null, true));

    /// <summary>Requests that a scene be unloaded.</summary>
    public SceneChange Unload(Scene scene) => Ask(new(scene.Name, scene, true));

    /// <summary>The first component of a class or interface in the loaded scenes and among the lasting objects.</summary>
    public T? Find<T>(bool withInactive = false) where T : class =>
        All().Select(s => s.Root.GetBelow<T>(withInactive)).FirstOrDefault(found => found != null);

    /// <summary>All components of a class or interface in the loaded scenes and among the lasting objects.</summary>
    public List<T> FindAll<T>(bool withInactive = false) where T : class =>
        [.. All().SelectMany(s => s.Root.GetAllBelow<T>(withInactive))];

    internal IEnumerable<Scene> All() => loaded.Append(Lasting);

    internal bool HasChanges => asked.Count > 0;

    /// <summary>Carries out what the last frame asked for.</summary>
    internal void Apply()
    {
        for (var count = asked.Count; count > 0; count--)
        {
            var change = asked.Dequeue();
            Scene? scene = null;
            Exception? failure = null;
            try
            {
                if (change.Leaving != null) Leave(change.Leaving);
                else scene = Enter(change);
            }
            catch (Exception error)
            {
                stage.Log.Error(error, $"Scene {change.Name}");
                failure = error;
            }
            stage.Guard(() => change.End(scene, failure), change.Name);
        }
    }

    SceneChange Ask(SceneChange change)
    {
        asked.Enqueue(change);
        return change;
    }

    Scene Enter(SceneChange change)
    {
        if (!builders.TryGetValue(change.Name, out var build)) throw new ArgumentException($"There is no scene \"{change.Name}\".");
        var scene = new Scene(stage, change.Name);
        if (!change.OnTop)
        {
            // What was destroyed since the last frame also ends before the new scene begins.
            stage.BuryDead();
            foreach (var old in loaded) End(old);
            loaded.Clear();
            ScenesEnded.Raise(this);
            Active = scene;
            stage.Time.SceneLoadedAt = stage.Time.Game;
        }
        loaded.Add(scene);
        var before = Active;
        Active = scene;
        try
        {
            using (stage.Building()) build(scene);
        }
        catch when (change.OnTop)
        {
            loaded.Remove(scene);
            End(scene);
            throw;
        }
        finally
        {
            Active = before;
        }
        foreach (var listener in Delegate.EnumerateInvocationList(SceneLoaded)) stage.Guard(() => listener(scene, change.OnTop), scene.Name);
        return scene;
    }

    void Leave(Scene scene)
    {
        // A change that was asked for earlier in the same frame may have ended it.
        if (scene.Root.IsGone) return;
        if (!loaded.Remove(scene)) throw new ArgumentException($"Scene \"{scene.Name}\" is not loaded.");
        End(scene);
        if (loaded.Count == 0) loaded.Add(new Scene(stage, "Empty"));
        if (Active == scene) Active = loaded[^1];
    }

    /// <summary>Destroys all objects of a scene at once; what their last calls still add to it is gone from the start.</summary>
    void End(Scene scene)
    {
        scene.Root.Vanish();
        scene.Root.Bury();
        stage.Changes.Structure();
    }
}
