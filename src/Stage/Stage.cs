namespace Corvane.Stages;

/// <summary>One running world: its scenes, time, motion, input, sound and files. Many can run side by side.</summary>
public sealed class Stage
{
    /// <summary>What a frame does, in this order.</summary>
    static readonly Action<Stage>[] Steps =
    [
        s => s.Host.DeliverEvents(),
        s => s.Screen.Measure(),
        s => s.Input.EndReports(),
        s => s.Scenes.Apply(),
        s => s.queue.Run(),
        s => s.Calls.StartNew(),
        s => s.Calls.Update(),
        s => s.Routines.Continue(endOfFrame: false),
        s => s.Motions.Step(s.Time.Delta, s.Time.RealDelta),
        s => s.Calls.LateUpdate(),
        s => s.Screen.Settle(),
        s => s.IsStirred |= s.Changes.PictureChanged,
        s => s.Host.Draw(),
        s => s.Routines.Continue(endOfFrame: true),
        s => s.BuryDead(),
    ];

    [ThreadStatic] static Stage? current;

    readonly Dictionary<Type, object> services = [];
    readonly MainQueue queue;
    readonly List<Component> building = [];
    readonly List<object> dying = [];
    int buildDepth;
    bool isPaused;
    double frameAt, attendedAt;
    Preferences? preferences;

    internal Stage(Host host)
    {
        Host = host;
        queue = new(this);
        Log.Written += host.Written;
        Time = new(host);
        Calls = new(this);
        Routines = new(this);
        Motions = new(this);
        Scenes = new(this);
        Screen = new(this);
        Input = new(this);
    }

    /// <summary>The stage whose frame runs on this thread.</summary>
    public static Stage Current => current ??
        throw new InvalidOperationException("No stage is running on this thread; use host.Do(…), or stage.Post(…) from another thread.");

    /// <summary>The host: a real window, or a headless one.</summary>
    public Host Host { get; }

    /// <summary>The machine and the player's system.</summary>
    public Device Device => Host.Device;

    public Scenes Scenes { get; }
    public Clock Time { get; }
    public Routines Routines { get; }
    public Motions Motions { get; }
    public Screen Screen { get; }
    public Input Input { get; }
    public HitBoxes HitBoxes { get; } = new();
    public Log Log { get; } = new();

    /// <summary>The persistent key-value store.</summary>
    /// <exception cref="IOException">Its file can't be opened; the message names it.</exception>
    public Preferences Preferences => preferences ??= new(this, Host.UserFolder);

    /// <summary>The shared random generator, which a test can seed.</summary>
    public Random Random { get; set; } = new();

    /// <summary>Templates that are asked for by name.</summary>
    public Dictionary<string, Func<SceneObject>> Templates { get; } = [];

    internal Changes Changes { get; } = new();
    internal CallLists Calls { get; }

    /// <summary>Returns the stage's single instance of a class, created on first use. It takes the place of static state.</summary>
    public T Get<T>() where T : class, new()
    {
        if (services.TryGetValue(typeof(T), out var service)) return (T)service;
        var made = new T();
        services[typeof(T)] = made;
        return made;
    }

    /// <summary>Queues an action for the main thread at the start of the next frame; any thread may call it.</summary>
    public void Post(Action action) => queue.Post(static a => ((Action)a!)(), action);

    /// <summary>Runs one frame. Callbacks are guarded one by one; whatever else goes wrong ends its step, never the program.</summary>
    internal void Frame(double seconds)
    {
        using var _ = Enter();
        Time.Step(seconds);
        frameAt = double.MaxValue;
        IsStirred = false;
        Input.BeginFrame();
        foreach (var step in Steps)
        {
            try
            {
                step(this);
            }
            catch (Exception error)
            {
                Log.Error(error, "The frame");
            }
        }
    }

    /// <summary>Makes this the current stage until the result is disposed of.</summary>
    internal Entered Enter() => new(this);

    /// <summary>Runs a callback whose error must not stop the frame.</summary>
    public void Guard(Action action, object source)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            Log.Error(error, source);
        }
    }

    /// <summary>Tells every component that the window has gained or lost focus.</summary>
    internal void TellFocus(bool focused)
    {
        if (!focused) Input.Abandon();
        Tell(c => c.FocusChanged(focused));
    }

    /// <summary>Tells every component when the app goes to the background or comes back. Before it rests, what waits in the queue is done.</summary>
    internal void TellPause(bool paused)
    {
        if (paused != isPaused)
        {
            isPaused = paused;
            Tell(c => c.PauseChanged(paused));
        }
        if (!paused) return;
        queue.Run();
        preferences?.SaveAndWait();
    }

    /// <summary>Gives what is saved from now on more time: the program ends, and nothing can be saved later.</summary>
    internal void BeginEnd() => preferences?.BeginEnd();

    /// <summary>Tells every component that the program ends, as it does when the player closes the window.</summary>
    internal void TellQuit()
    {
        Tell(c => c.Quit());
        preferences?.SaveAndWait();
    }

    /// <summary>Requests a frame within this many seconds even if nothing moves, for components that count time in their update.</summary>
    public void FrameWithin(double seconds) => frameAt = Math.Min(frameAt, Time.Real + seconds);

    /// <summary>Whether the player did anything within the last half minute. Otherwise what moves for ever stands still, so that the stage can sleep.</summary>
    public bool IsAttended => Time.Real - attendedAt < 30;

    /// <summary>Notes an event of the window: input, focus, or a change of the window itself.</summary>
    internal void NoteEvent()
    {
        IsStirred = true;
        attendedAt = Time.Real;
    }

    /// <summary>Whether something happened in this frame, so that another frame must follow.</summary>
    internal bool IsStirred { get; set; }

    /// <summary>Seconds until a frame is needed; 0 while something moves or waits for the next one.</summary>
    internal double RestingSeconds
    {
        get
        {
            const double longest = 0.25;
            if (IsStirred || Changes.PictureChanged || !queue.IsEmpty || Scenes.HasChanges || Input.IsBusy) return 0;
            return Math.Clamp(Math.Min(frameAt - Time.Real, Math.Min(Routines.RestingSeconds, Motions.RestingSeconds)), 0, longest);
        }
    }

    /// <summary>Whether routines wait for work on other threads, which could end before the next frame.</summary>
    internal bool AwaitsWork => queue.IsEmpty && Routines.AwaitWork;

    /// <summary>The stage whose frame runs on this thread, or null.</summary>
    internal static Stage? Running => current;

    internal static bool IsCurrent(Stage stage) => current == stage;

    /// <summary>Defers the <c>OnCreated</c> calls of new components until the result is disposed of.</summary>
    internal Build Building() => new(this);

    internal void Wake(Component component)
    {
        if (buildDepth > 0)
        {
            building.Add(component);
            return;
        }
        component.Create();
        component.Refresh();
    }

    internal void Bury(object destroyed) => dying.Add(destroyed);

    /// <summary>Makes the final calls on destroyed objects and components.</summary>
    internal void BuryDead()
    {
        for (var i = 0; i < dying.Count; i++)
        {
            if (dying[i] is SceneObject gone)
            {
                gone.Bury();
                continue;
            }
            var component = (Component)dying[i];
            component.Bury();
            Motions.KillOf(component);
        }
        dying.Clear();
    }

    void Tell(Action<Component> call)
    {
        foreach (var component in Scenes.FindAll<Component>())
            if (!component.IsGone)
                Guard(() => call(component), component);
    }

    void EndBuild()
    {
        if (--buildDepth > 0) return;
        Component[] made = [.. building];
        building.Clear();
        foreach (var component in made) component.Create();
        foreach (var component in made) component.Refresh();
    }

    internal readonly struct Entered : IDisposable
    {
        readonly Stage? before = current;
        readonly SynchronizationContext? context = SynchronizationContext.Current;

        public Entered(Stage stage)
        {
            current = stage;
            SynchronizationContext.SetSynchronizationContext(stage.queue);
        }

        public void Dispose()
        {
            current = before;
            SynchronizationContext.SetSynchronizationContext(context);
        }
    }

    internal readonly struct Build : IDisposable
    {
        readonly Stage stage;

        public Build(Stage stage)
        {
            this.stage = stage;
            stage.buildDepth++;
        }

        public void Dispose() => stage.EndBuild();
    }
}
