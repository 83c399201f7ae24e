using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Keeps objects of one template for reuse, and lists those in use in order.</summary>
public sealed class ComponentPoolExtended<T> where T : Component
{
    readonly Func<SceneObject?, T> template;
    readonly SceneObject? parent;
    readonly List<T> pool = [];
    readonly List<T> active = [];

    /// <param name="template">Makes a new object under a parent.</param>
    /// <param name="parent">The parent of new objects.</param>
    /// <param name="cacheInChildren">Adds the parent's existing children to the pool.</param>
    /// <param name="dontDisable">Counts active children as in use instead of deactivating them.</param>
    public ComponentPoolExtended(Func<SceneObject?, T> template, SceneObject? parent, bool cacheInChildren = false, bool dontDisable = false)
    {
        ArgumentNullException.ThrowIfNull(template);
        this.template = template;
        this.parent = parent;
        if (parent == null || !cacheInChildren) return;
        foreach (var found in parent.GetAllBelow<T>(withInactive: true).Where(found => found.Object != parent))
        {
            var inUse = dontDisable && found.Object.Active;
            (inUse ? active : pool).Add(found);
            found.Object.Active = inUse;
        }
    }

    /// <summary>The objects in use, in the order in which they were taken.</summary>
    public IReadOnlyList<T> Active => active;

    /// <summary>The index-th object in use, as it is, or another one.</summary>
    public T GetObject(bool isActive, int index) => index < active.Count ? active[index] : GetObject(null, isActive);

    /// <summary>Returns a free object, or a new one with this name, and activates it only if asked.</summary>
    public T GetObject(string? name = null, bool isActivate = false)
    {
        T taken;
        if (pool.Count > 0)
        {
            taken = pool[^1];
            pool.RemoveAt(pool.Count - 1);
        }
        else
        {
            taken = template(parent);
            if (!string.IsNullOrEmpty(name)) taken.Object.Name = name;
        }
        if (isActivate) taken.Object.Active = true;
        active.Add(taken);
        return taken;
    }

    public void ReturnToPool(T obj)
    {
        if (!active.Remove(obj)) return;
        pool.Add(obj);
        obj.Object.Active = false;
    }

    /// <summary>Returns all but the first <paramref name="restCount"/> objects in use to the pool, the last one first.</summary>
    public void ReturnToPool(int restCount)
    {
        while (active.Count > restCount) ReturnToPool(active[^1]);
    }

    public void ReturnToPool(IEnumerable<T> objs)
    {
        foreach (var obj in objs.ToArray()) ReturnToPool(obj);
    }
}
