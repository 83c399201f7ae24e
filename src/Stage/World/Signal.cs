namespace Corvane.Stages;

/// <summary>An event for which a handler counts once, however often it is added.</summary>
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

    /// <summary>Calls the handlers in the order in which they were added; they may take themselves away.</summary>
    public void Raise() => handlers?.Invoke();
}
