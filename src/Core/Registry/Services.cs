namespace Corvane.Core;

/// <summary>Services, each found by the exact type that it was bound under.</summary>
sealed class Services
{
    readonly Dictionary<Type, object> managers = [];

    /// <exception cref="ArgumentException">The type is bound already.</exception>
    public T Bind<T>(T service) where T : class
    {
        managers.Add(typeof(T), service);
        return service;
    }

    public void Replace<T>(T service) where T : class => managers[typeof(T)] = service;

    public void Remove<T>() => managers.Remove(typeof(T));

    public T? Get<T>() where T : class => (T?)managers.GetValueOrDefault(typeof(T));
}
