using Corvane.Stages;

namespace Corvane.Core;

/// <summary>The address and timeouts of a module's server.</summary>
public abstract class BaseServerLink
{
    public abstract string ModuleName { get; }

    /// <summary>The address that the module's paths are appended to.</summary>
    public abstract string GetLink();

    /// <summary>Seconds for a whole request.</summary>
    public abstract int GetTimeout();

    /// <summary>Seconds to wait before each retry, or null for no retries.</summary>
    public abstract IReadOnlyList<int>? GetRequestDelays();
}

/// <summary>The servers of all modules, by the modules' names.</summary>
public static class ServerSettings
{
    /// <summary>Sets the servers; the app does so once, at its start.</summary>
    public static void Init(params BaseServerLink[] links) => Stage.Current.Get<Kept>().Links = links;

    /// <exception cref="InvalidCastException">The module's link is no T.</exception>
    public static T? GetLinkObject<T>(string moduleName) where T : BaseServerLink =>
        (T?)Stage.Current.Get<Kept>().Links.FirstOrDefault(link => link.ModuleName == moduleName);

    public static string? GetLink(string moduleName) => Find(moduleName)?.GetLink();

    /// <summary>Seconds for a whole request; -1 for an unknown module.</summary>
    public static int GetTimeout(string moduleName) => Find(moduleName)?.GetTimeout() ?? -1;

    public static IReadOnlyList<int>? GetRequestDelays(string moduleName) => Find(moduleName)?.GetRequestDelays();

    static BaseServerLink? Find(string moduleName) => GetLinkObject<BaseServerLink>(moduleName);

    sealed class Kept
    {
        public BaseServerLink[] Links { get; set; } = [];
    }
}
