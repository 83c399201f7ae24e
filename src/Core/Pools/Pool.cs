using Corvane.Stages;

namespace Corvane.Core;

/// <summary>The kinds of objects that a <see cref="Pool"/> keeps.</summary>
public enum PoolObjectType
{
    None,
    ParticleSystem,
    SpriteRenderer,
    ParticleSystemHighscore,
    ParticleSystemHighscoreRotated,
    ParticleSystemLandscapeHighscore,
}

/// <summary>Marks an object as one that a <see cref="Pool"/> keeps.</summary>
public sealed class PoolObject(PoolObjectType type) : Component
{
    public PoolObjectType PoolObjectType => type;
}

/// <summary>The template for one kind of pooled object, and how many to create at the start.</summary>
public sealed record PoolTemplate(PoolObjectType Type, int InitialCount, Action<SceneObject> Build);

/// <summary>Keeps effects of several kinds for reuse; unused ones are inactive.</summary>
public sealed class Pool(params PoolTemplate[] templates) : Component
{
    readonly List<PoolObject> pooled = [];

    /// <summary>Returns an active object of this kind, by one of its components.</summary>
    public T GetPoolObject<T>(PoolObjectType type) where T : Component
    {
        pooled.RemoveAll(static kept => kept.IsGone);
        var free = pooled.FindLast(kept => !kept.Object.Active && kept.PoolObjectType == type) ?? Make(type);
        free.Object.Active = true;
        return free.Get<T>() ?? throw new InvalidOperationException($"The template for {type} has no {typeof(T).Name}.");
    }

    public void ReturnObjectToPool(PoolObject poolObject)
    {
        poolObject.Object.Active = false;
        poolObject.Object.SetParent(Object);
        if (!pooled.Contains(poolObject)) pooled.Add(poolObject);
    }

    protected override void OnCreated()
    {
        foreach (var template in templates)
        {
            for (var i = 0; i < template.InitialCount; i++) ReturnObjectToPool(Make(template.Type));
        }
    }

    PoolObject Make(PoolObjectType type)
    {
        var template = templates.First(t => t.Type == type);
        var mark = new PoolObject(type);
        Object.AddChild(type.ToString(), made =>
        {
            template.Build(made);
            made.Add(mark);
        });
        return mark;
    }
}
