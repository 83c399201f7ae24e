using System.Numerics;

namespace Corvane.Stages;

/// <summary>A piece of behaviour on a <see cref="SceneObject"/>, with life-cycle callbacks.</summary>
public abstract class Component : ILiving
{
    bool enabled = true;
    Vector2 seenSize;

    /// <summary>The object this component is on.</summary>
    public SceneObject Object { get; internal set; } = null!;

    /// <summary>The running world it belongs to.</summary>
    public Stage Stage => Object.Stage;

    /// <summary>Whether the component itself is enabled; see also <see cref="IsActive"/>.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            if (!IsCreated || IsGone) return;
            Stage.Changes.Structure();
            Refresh();
        }
    }

    /// <summary>True when the component, its object and all parents are switched on.</summary>
    public bool IsActive => enabled && !IsGone && Object is { IsActive: true };

    /// <summary>True from the moment that the component, or its object, is destroyed.</summary>
    public bool IsGone { get; internal set; }

    internal bool IsCreated { get; private set; }
    internal bool IsStarted { get; private set; }
    internal bool IsLive { get; private set; }
    internal ComponentCalls Calls { get; set; }

    /// <summary>Runs once, inside the call that makes the object, when its template is complete, even while the object is off.</summary>
    protected virtual void OnCreated() { }

    /// <summary>Runs each time the component becomes active.</summary>
    protected virtual void OnEnabled() { }

    /// <summary>Runs once, before the first update and before the object is first drawn.</summary>
    protected virtual void OnStarted() { }

    /// <summary>Runs every frame.</summary>
    protected virtual void OnUpdate() { }

    /// <summary>Runs every frame, when updates, routines and motion are done.</summary>
    protected virtual void OnLateUpdate() { }

    /// <summary>Runs each time the component stops being active.</summary>
    protected virtual void OnDisabled() { }

    /// <summary>Runs once, at the end of the frame in which the component or its object was destroyed.</summary>
    protected virtual void OnDestroyed() { }

    /// <summary>Runs when the window gains or loses focus.</summary>
    protected virtual void OnFocusChanged(bool focused) { }

    /// <summary>Runs when the app goes to the background (minimised) and when it comes back.</summary>
    protected virtual void OnPauseChanged(bool paused) { }

    /// <summary>Runs when the program is about to end.</summary>
    protected virtual void OnQuit() { }

    /// <summary>Runs after layout, when the object's measured size has changed.</summary>
    protected virtual void OnResized() { }

    /// <summary>Components with a higher number are late-updated after those with a lower one.</summary>
    protected internal virtual int LateOrder => 0;

    /// <summary>Starts a routine; its first step runs now. It ends with this component, or when the object is switched off.</summary>
    public Routine Run(IEnumerator<Wait> steps) => Stage.Routines.Run(steps, this);

    /// <summary>Stops every routine that runs on this component.</summary>
    public void StopRoutines() => Stage.Routines.StopOf(this);

    /// <summary>Removes this component from its object.</summary>
    public void Destroy()
    {
        if (!IsGone) Object.Remove(this);
    }

    /// <summary>The first component of a class or interface on the same object.</summary>
    public T? Get<T>() where T : class => Object.Get<T>();

    internal void Create()
    {
        if (IsCreated || IsGone) return;
        IsCreated = true;
        Guarded(static c => c.OnCreated());
    }

    /// <summary>Calls <see cref="OnEnabled"/> or <see cref="OnDisabled"/> if the active state has changed.</summary>
    internal void Refresh()
    {
        var live = IsActive;
        if (live == IsLive || !IsCreated) return;
        IsLive = live;
        if (live)
        {
            Stage.Calls.Add(this);
            Guarded(static c => c.OnEnabled());
        }
        else
        {
            Stage.Calls.Remove(this);
            if (!Object.IsActive) Stage.Routines.StopOf(this);
            Guarded(static c => c.OnDisabled());
        }
    }

    /// <summary>Calls <see cref="OnResized"/> if the object's size has changed.</summary>
    internal void SeeSize()
    {
        if (Object.Size == seenSize) return;
        seenSize = Object.Size;
        OnResized();
    }

    internal void Start()
    {
        if (IsStarted || !IsLive || IsGone) return;
        IsStarted = true;
        Guarded(static c => c.OnStarted());
    }

    internal void Bury()
    {
        if (IsLive)
        {
            IsLive = false;
            Guarded(static c => c.OnDisabled());
        }
        if (IsCreated) Guarded(static c => c.OnDestroyed());
    }

    internal void Update() => OnUpdate();
    internal void LateUpdate() => OnLateUpdate();
    internal void FocusChanged(bool focused) => OnFocusChanged(focused);
    internal void PauseChanged(bool paused) => OnPauseChanged(paused);
    internal void Quit() => OnQuit();

    void Guarded(Action<Component> call)
    {
        try
        {
            call(this);
        }
        catch (Exception error)
        {
            Stage.Log.Error(error, this);
        }
    }

    public override string ToString() => $"{GetType().Name} on {Object?.Path ?? "nothing"}";
}
