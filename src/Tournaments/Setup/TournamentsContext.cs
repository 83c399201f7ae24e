using Corvane.Stages;

namespace Corvane.Tournaments;

/// <summary>The module's own registry, in which window controllers without a template find their services.</summary>
public static class TournamentsContext
{
    static Dictionary<Type, object> Instances => Stage.Current.Get<Kept>().Instances;

    /// <exception cref="ArgumentException">The type is bound already.</exception>
    public static void Bind<T>(T instance) where T : class => Instances.Add(typeof(T), instance);

    public static void Unbind<T>() => Instances.Remove(typeof(T));

    public static T? GetInstance<T>() where T : class => (T?)Instances.GetValueOrDefault(typeof(T));

    /// <exception cref="InvalidOperationException">The type is not bound.</exception>
    public static T Require<T>() where T : class =>
        GetInstance<T>() ?? throw new InvalidOperationException($"{TournamentsSettings.Tag} {typeof(T).Name} is not bound.");

    sealed class Kept
    {
        public Dictionary<Type, object> Instances { get; } = [];
    }
}
