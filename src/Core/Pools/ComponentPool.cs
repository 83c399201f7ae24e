using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Keeps objects of one template for reuse, by one of their components.</summary>
/// <param name="template">Makes a new object under a parent.</param>
/// <param name="parent">Where new objects stand.</param>
public sealed class ComponentPool<T>(Func<SceneObject?, T> template, SceneObject? parent = null) where T : Component
{
    readonly Stack<T> pool = new();

    /// <summary>An object under the pool's parent, or another one; it is switched on only if asked.</summary>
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
