namespace Corvane.Stages;

/// <summary>An event that ignores duplicate subscriptions.</summary>
public sealed class Signal
{
    Action? handlers;

    public void Add(Action handler)
    {
        handlers -= handler;
        handlers += handler;
    }

    public void Remove(Action handler) => handlers -= handler;

    public void Clear() => handlers = null;

    /// <summary>Calls the handlers in the order of subscription; they may unsubscribe meanwhile.</summary>
    public void Raise() => handlers?.Invoke();
}
