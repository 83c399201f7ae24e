namespace Corvane.Stages;

/// <summary>A node of a scene: it has a name, a transform, ordered children and components.</summary>
public sealed partial class SceneObject : ILiving
{
    readonly List<SceneObject> children = [];
    readonly List<Component> components = [];
    bool active = true;
    uint layer = 1;

    /// <summary>Creates an object under a parent, or at the top of the active scene. Under a destroyed parent it is destroyed from the start.</summary>
    public SceneObject(string name, SceneObject? parent = null)
        : this(name, (parent ?? Stage.Current.Scenes.Active.Root).Scene)
    {
        Parent = parent ?? Scene.Root;
        layer = Parent.Layer;
        IsGone = Parent.IsGone;
        IsActive = Parent.IsActive;
        if (!IsGone) Attach(Parent);
    }

    SceneObject(string name, Scene scene)
    {
        Name = name;
        Scene = scene;
    }

    internal static SceneObject RootOf(Scene scene) => new(scene.Name, scene) { IsActive = true };

    public string Name { get; set; }

    /// <summary>The scene it stands in.</summary>
    public Scene Scene { get; private set; }

    public Stage Stage => Scene.Stage;

    /// <summary>The object it belongs to; only a scene's own root has none.</summary>
    public SceneObject? Parent { get; private set; }

    /// <summary>The children, the last one in front.</summary>
    public IReadOnlyList<SceneObject> Children => children;

    /// <summary>The components, in the order in which they were added.</summary>
    public IReadOnlyList<Component> Components => components;

    /// <summary>The children, to be walked without an allocation.</summary>
    internal List<SceneObject> ChildList => children;

    /// <summary>The components, to be walked without an allocation.</summary>
    internal List<Component> ComponentList => components;

    /// <summary>Whether it has, or had, a component that arranges.</summary>
    internal bool Arranges { get; private set; }

    /// <summary>Names from the top of the scene down to this object, with slashes between.</summary>
    public string Path => Parent is { Parent: not null } ? Parent.Path + "/" + Name : Name;

    public bool IsGone { get; private set; }

    /// <summary>The object's own active flag; see also <see cref="IsActive"/>.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value || IsGone) return;
            active = value;
            Stage.Changes.Structure();
            RefreshActive();
        }
    }

    /// <summary>True when the object and all its parents are switched on.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Which cameras and hit tests see this object, as a bit mask; new children take it over.</summary>
    public uint Layer
    {
        get => layer;
        set
        {
            layer = value;
            Stage.Changes.Picture();
        }
    }

    /// <summary>Its place among its siblings; a later one is in front.</summary>
    public int Index
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is not { } parent || IsGone) return;
            parent.children.Remove(this);
            parent.children.Insert(Math.Clamp(value, 0, parent.children.Count), this);
            Stage.Changes.Structure();
        }
    }

    public void MoveToFront() => Index = int.MaxValue;

    public void MoveToBack() => Index = 0;

    /// <summary>Creates a child. What <paramref name="build"/> adds is created when the outermost build is complete, so that all fields are filled by then.</summary>
    public SceneObject AddChild(string childName, Action<SceneObject>? build = null)
    {
        if (build == null) return new SceneObject(childName, this);
        using (Stage.Building())
        {
            var child = new SceneObject(childName, this);
            try
            {
                build(child);
            }
            catch
            {
                // A half-built window would otherwise stay on screen and could not be closed.
                child.DestroyNow();
                throw;
            }
            return child;
        }
    }

    /// <summary>Puts a component on this object.</summary>
    public T Add<T>(T component) where T : Component
    {
        if (component.Object != null) throw new InvalidOperationException($"{component} is on an object already.");
        component.Object = this;
        component.IsGone = IsGone;
        if (IsGone) return component;
        components.Add(component);
        Arranges |= component is Arranger;
        Stage.Changes.Structure();
        Stage.Wake(component);
        return component;
    }

    /// <summary>The first component of a class or interface on this object, or null.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found) return found;
        return null;
    }

    /// <summary>The first component of a class or interface on this object or, going up, on its parents.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var at = this; at != null; at = at.Parent)
            if (at.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>The first component of a class or interface on this object or below, in tree order.</summary>
    public T? GetBelow<T>(bool withInactive = false) where T : class
    {
        if (!withInactive && !IsActive) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in children)
            if (child.GetBelow<T>(withInactive) is { } found) return found;
        return null;
    }

    /// <summary>All components of a class or interface on this object and below, in tree order.</summary>
    public List<T> GetAllBelow<T>(bool withInactive = false) where T : class
    {
        var found = new List<T>();
        Collect(found, withInactive);
        return found;
    }

    /// <summary>The child at a path of names, or null.</summary>
    public SceneObject? Find(string path)
    {
        var at = this;
        foreach (var part in path.Split('/'))
        {
            at = at.children.Find(c => c.Name == part);
            if (at == null) return null;
        }
        return at;
    }

    /// <summary>Whether another object is this one, or somewhere below it.</summary>
    public bool Holds(SceneObject? other)
    {
        for (; other != null; other = other.Parent)
            if (other == this) return true;
        return false;
    }

    /// <summary>Moves the object under another parent (without one, to the top of the active scene), in front of its children. It keeps its place in the world, or else its local values.</summary>
    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        parent ??= Stage.Scenes.Active.Root;
        if (IsGone || parent.IsGone || parent == Parent || Parent == null) return;
        if (Holds(parent)) throw new InvalidOperationException($"{Path} can't move below itself.");
        var (position, angle, scale) = (WorldPosition, WorldAngle, WorldScale);
        Parent.children.Remove(this);
        Attach(parent);
        if (Scene != parent.Scene) MoveTo(parent.Scene);
        if (keepWorld)
        {
            WorldScale = scale;
            WorldAngle = angle;
            WorldPosition = position;
        }
        RefreshActive();
    }

    /// <summary>Lets the object survive when another scene replaces its own.</summary>
    public void KeepAcrossScenes() => SetParent(Stage.Scenes.Lasting.Root);

    /// <summary>Destroys the object and everything below it. It counts as gone at once; its final callbacks run at the end of the frame.</summary>
    public void Destroy()
    {
        if (IsGone || Parent == null) return;
        Detach();
        Stage.Bury(this);
    }

    /// <summary>Calls <see cref="Destroy"/> on each child.</summary>
    public void DestroyChildren()
    {
        foreach (var child in children.ToArray()) child.Destroy();
    }

    /// <summary>Destroys the object and runs its final callbacks at once.</summary>
    public void DestroyNow()
    {
        if (IsGone || Parent == null) return;
        Detach();
        Bury();
    }

    public override string ToString() => Path;

    internal void Remove(Component component)
    {
        component.IsGone = true;
        components.Remove(component);
        Forget(component);
        Stage.Changes.Structure();
        Stage.Bury(component);
    }

    /// <summary>Runs the final callbacks, parents first, and kills the object's motions.</summary>
    internal void Bury()
    {
        foreach (var component in components) component.Bury();
        foreach (var child in children) child.Bury();
        foreach (var component in components) Stage.Motions.KillOf(component);
        Stage.Motions.KillOf(this);
    }

    /// <summary>Marks the object and everything below it as gone, without callbacks.</summary>
    internal void Vanish()
    {
        MarkGone();
        Forget();
    }

    void Detach()
    {
        Stage.Changes.Structure();
        Parent!.children.Remove(this);
        Vanish();
    }

    void MarkGone()
    {
        IsGone = true;
        IsActive = false;
        foreach (var component in components) component.IsGone = true;
        foreach (var child in children) child.MarkGone();
    }

    /// <summary>Unregisters the components. Their routines' clean-up code runs here, so all objects must be marked as gone first.</summary>
    void Forget()
    {
        foreach (var component in components) Forget(component);
        foreach (var child in children) child.Forget();
    }

    void Forget(Component component)
    {
        Stage.Calls.Remove(component);
        Stage.Routines.StopOf(component);
    }

    void Attach(SceneObject parent)
    {
        Parent = parent;
        parent.children.Add(this);
        Moved();
        Stage.Changes.Structure();
    }

    void MoveTo(Scene scene)
    {
        Scene = scene;
        foreach (var child in children) child.MoveTo(scene);
    }

    void RefreshActive()
    {
        var now = active && !IsGone && (Parent?.IsActive ?? true);
        if (now == IsActive) return;
        IsActive = now;
        // Callbacks may add and remove components and children, or switch the object back.
        foreach (var component in components.ToArray())
            if (IsActive == now)
                component.Refresh();
        foreach (var child in children.ToArray())
            if (IsActive == now)
                child.RefreshActive();
    }

    void Collect<T>(List<T> found, bool withInactive) where T : class
    {
        if (!withInactive && !IsActive) return;
        foreach (var component in components)
            if (component is T match)
                found.Add(match);
        foreach (var child in children) child.Collect(found, withInactive);
    }
}
