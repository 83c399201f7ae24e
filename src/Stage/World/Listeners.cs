namespace Corvane.Stages;

/// <summary>Raises events whose listeners are parts that don't know one another: an error in one is logged, and stops neither the others nor the caller.</summary>
public static class Listeners
{
    /// <param name="listeners">The event.</param>
    /// <param name="source">Whose event it is, where that says more in the log than who listened.</param>
    public static void Raise(this Action? listeners, object? source = null) => Tell(listeners, 0, static (listener, _) => listener(), source);

    public static void Raise<T>(this Action<T>? listeners, T value) => Tell(listeners, value, static (listener, value) => listener(value));

    public static void Raise<T1, T2>(this Action<T1, T2>? listeners, T1 first, T2 second) =>
        Tell(listeners, (first, second), static (listener, values) => listener(values.first, values.second));

    static void Tell<TListener, TValue>(TListener? listeners, TValue value, Action<TListener, TValue> tell, object? source = null) where TListener : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                tell(listener, value);
            }
            catch (Exception error)
            {
                Log.Here.Error(error, source ?? listener.Target ?? listener.Method);
            }
        }
    }
}
