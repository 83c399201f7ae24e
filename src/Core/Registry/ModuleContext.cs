using Corvane.Stages;

namespace Corvane.Core;

/// <summary>The registry of one module on the current stage. Each service is found by the exact type that it was bound under.</summary>
/// <typeparam name="TModule">The derived class, which keeps this module's services apart from those of the others.</typeparam>
public abstract class ModuleContext<TModule> where TModule : ModuleContext<TModule>
{
    static Services Services => Stage.Current.Get<Kept>().Services;

    /// <summary>Enters a service under its type, and returns it.</summary>
    /// <exception cref="ArgumentException">The type is bound already.</exception>
    public static T Bind<T>(T service) where T : class => Services.Bind(service);

    public static void Unbind<T>() => Services.Remove<T>();

    /// <summary>Returns the service bound under a type, or null.</summary>
    public static T? GetInstance<T>() where T : class => Services.Get<T>();

    /// <exception cref="InvalidOperationException">No service is bound under the type.</exception>
    public static T Require<T>() where T : class =>
        GetInstance<T>() ?? throw new InvalidOperationException($"No {typeof(T).Name} is bound in {typeof(TModule).Name}.");

    sealed class Kept
    {
        public Services Services { get; } = new();
    }
}
