using Corvane.Stages;

namespace Corvane.DailyChallenges;

/// <summary>The module's services, each found by the type that it was bound under.</summary>
public static class DailyChallengeContext
{
    static Dictionary<Type, object> Services => Stage.Current.Get<Bound>().Services;

    /// <exception cref="ArgumentException">The type is bound already.</exception>
    public static void Bind<T>(T service) where T : class => Services.Add(typeof(T), service);

    public static void Unbind<T>() => Services.Remove(typeof(T));

    /// <summary>Returns the service, or null when none is bound.</summary>
    public static T? GetInstance<T>() where T : class => (T?)Services.GetValueOrDefault(typeof(T));

    sealed class Bound
    {
        public Dictionary<Type, object> Services { get; } = [];
    }
}
