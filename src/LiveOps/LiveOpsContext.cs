using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>The services of the started module, for records and components that cannot be handed them.</summary>
public static class LiveOpsContext
{
    static Dictionary<Type, object?> Services => Stage.Current.Get<Kept>().Services;

    /// <exception cref="ArgumentException">The type is bound already.</exception>
    public static void Bind<T>(T? service) where T : class => Services.Add(typeof(T), service);

    /// <summary>Returns the service bound under a type, or null.</summary>
    public static T? GetInstance<T>() where T : class => (T?)Services.GetValueOrDefault(typeof(T));

    public static void Unbind<T>() => Services.Remove(typeof(T));

    sealed class Kept
    {
        public Dictionary<Type, object?> Services { get; } = [];
    }
}
