using Corvane.Stages;

namespace Corvane.Game.Shell;

/// <summary>Tells its listeners of each change of focus, the newest listener first.</summary>
public interface IApplicationFocusObserver
{
    /// <summary>Adds a listener, unless it is there already.</summary>
    void AddListener(IApplicationFocusListener listener);

    void RemoveListener(IApplicationFocusListener listener);
}

/// <inheritdoc cref="IApplicationFocusObserver"/>
public sealed class ApplicationFocusObserver : Component, IApplicationFocusObserver
{
    readonly List<IApplicationFocusListener> listeners = [];

    public void AddListener(IApplicationFocusListener listener)
    {
        if (!listeners.Contains(listener)) listeners.Add(listener);
    }

    public void RemoveListener(IApplicationFocusListener listener) => listeners.Remove(listener);

    protected override void OnFocusChanged(bool focused)
    {
        foreach (var listener in Enumerable.Reverse(listeners.ToArray()))
            Stage.Guard(() => listener.OnApplicationFocusChanged(focused), listener);
    }
}
