using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Keeps objects of one template for reuse, by one of their components.</summary>
/// <param name="template">Makes a new object under a parent.</param>
/// <param name="parent">The parent of new objects.</param>
public sealed class ComponentPool<T>(Func<SceneObject?, T> template, SceneObject? parent = null) where T : Component
{
    readonly Stack<T> pool = new();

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
