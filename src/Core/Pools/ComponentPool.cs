using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Keeps objects of one template for reuse, by one of their components.</summary>
public sealed class ComponentPool<T> where T : Component
{
    readonly Func<SceneObject?, T> template;
    readonly SceneObject? parent;
    readonly Stack<T> pool = new();

    /// <param name="template">Makes a new object under a parent.</param>
    /// <param name="parent">The parent of new objects.</param>
    /// <param name="cacheInChildren">Adds the parent's existing children to the pool; the first one is taken first.</param>
    public ComponentPool(Func<SceneObject?, T> template, SceneObject? parent = null, bool cacheInChildren = false)
    {
        ArgumentNullException.ThrowIfNull(template);
        this.template = template;
        this.parent = parent;
        if (parent == null || !cacheInChildren) return;
        ReturnToPool(parent.GetAllBelow<T>(withInactive: true).Where(found => found.Object != parent).Reverse());
    }

    /// <summary>Returns a pooled or new object, and activates it only if asked.</summary>
    public T GetObject(string? name = null, bool isActivateGO = false, SceneObject? under = null)
    {
        under ??= parent;
        if (pool.TryPop(out var taken)) taken.Object.SetParent(under, keepWorld: false);
        else taken = template(under);
        if (!string.IsNullOrEmpty(name)) taken.Object.Name = name;
        if (isActivateGO) taken.Object.Active = true;
        return taken;
    }

    public void ReturnToPool(T? obj)
    {
        if (obj == null || pool.Contains(obj)) return;
        pool.Push(obj);
        obj.Object.Active = false;
    }

    public void ReturnToPool(IEnumerable<T> objs)
    {
        foreach (var obj in objs.ToArray()) ReturnToPool(obj);
    }
}
