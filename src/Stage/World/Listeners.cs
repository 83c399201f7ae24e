namespace Corvane.Stages;

/// <summary>Raises events whose listeners are parts that don't know one another: an error in one is logged, and stops neither the others nor the caller.</summary>
public static class Listeners
{
    public static void Raise(this Action? listeners) => Tell(listeners, static listener => listener());

    public static void Raise<T>(this Action<T>? listeners, T value) => Tell(listeners, listener => listener(value));

    public static void Raise<T1, T2>(this Action<T1, T2>? listeners, T1 first, T2 second) => Tell(listeners, listener => listener(first, second));

    static void Tell<T>(T? listeners, Action<T> tell) where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                tell(listener);
            }
            catch (Exception error)
            {
                Log.Here.Error(error, listener.Target ?? listener.Method);
            }
        }
    }
}
