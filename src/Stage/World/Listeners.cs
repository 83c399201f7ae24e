namespace Corvane.Stages;

/// <summary>Raises events whose listeners are parts that don't know one another: an error in one is logged, and stops neither the others nor the caller.</summary>
public static class Listeners
{
    /// <param name="listeners">The event.</param>
    /// <param name="source">Whose event it is, where that says more in the log than who listened.</param>
    public static void Raise(this Action? listeners, object? source = null) => Tell(listeners, static listener => listener(), source);

    public static void Raise<T>(this Action<T>? listeners, T value) => Tell(listeners, listener => listener(value));

    public static void Raise<T1, T2>(this Action<T1, T2>? listeners, T1 first, T2 second) => Tell(listeners, listener => listener(first, second));

    static void Tell<T>(T? listeners, Action<T> tell, object? source = null) where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                tell(listener);
            }
            catch (Exception error)
            {
                Log.Here.Error(error, source ?? listener.Target ?? listener.Method);
            }
        }
    }
}
