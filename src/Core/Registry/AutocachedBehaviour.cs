using Corvane.Stages;

namespace Corvane.Core;

/// <summary>A component that finds another one on its object when it is first needed, and again once that is destroyed.</summary>
public abstract class AutocachedBehaviour<T1> : Component where T1 : Component
{
    /// <summary>Whether the children are searched too, inactive ones included.</summary>
    public bool CacheInChildren { get; init; }

    public T1? Cached => field = Refresh(field);

    private protected T? Refresh<T>(T? cached) where T : Component => cached.Alive() ?? (CacheInChildren ? Object.GetBelow<T>(withInactive: true) : Get<T>());
}

/// <summary>An <see cref="AutocachedBehaviour{T1}"/> that needs two components.</summary>
public abstract class AutocachedBehaviour<T1, T2> : AutocachedBehaviour<T1> where T1 : Component where T2 : Component
{
    public T2? Cached2 => field = Refresh(field);
}

/// <summary>An <see cref="AutocachedBehaviour{T1}"/> that needs three components.</summary>
public abstract class AutocachedBehaviour<T1, T2, T3> : AutocachedBehaviour<T1, T2> where T1 : Component where T2 : Component where T3 : Component
{
    public T3? Cached3 => field = Refresh(field);
}
