namespace Corvane.Stages;

/// <summary>A layout component: it sets its object's size or its children's positions. Layout runs over the tree twice, for widths and then for heights.</summary>
public abstract class Arranger : Component
{
    private protected Arranger() { }

    /// <summary>Computes its own <see cref="Wish"/> from those of the children, which are measured first.</summary>
    internal virtual void Measure(Axis axis) { }

    /// <summary>Sets the size of the own object, whose parent is done.</summary>
    internal virtual void Shape(Axis axis) { }

    /// <summary>Places the children in the own object, whose size is final.</summary>
    internal virtual void Place(Axis axis) { }

    /// <summary>Sets a field and requests a layout if its value changed.</summary>
    private protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (Object != null) Stage.Changes.Layout(Object);
    }

    /// <summary>Arranges an object and everything below it.</summary>
    internal static void Run(SceneObject top)
    {
        foreach (var axis in (ReadOnlySpan<Axis>)[Axis.Horizontal, Axis.Vertical])
        {
            MeasureAll(top, axis);
            ArrangeAll(top, axis);
        }
    }

    /// <summary>The highest object from this one upwards whose arrangement it is part of.</summary>
    internal static SceneObject TopOf(SceneObject changed)
    {
        var top = changed;
        for (var at = changed; at != null; at = at.Parent)
            if (at.Arranges)
                top = at;
        return top;
    }

    static void MeasureAll(SceneObject at, Axis axis)
    {
        foreach (var child in at.ChildList)
            if (child.Active)
                MeasureAll(child, axis);
        if (!at.Arranges) return;
        foreach (var component in at.ComponentList)
            if (component is Arranger { Enabled: true } arranger)
                arranger.Measure(axis);
    }

    static void ArrangeAll(SceneObject at, Axis axis)
    {
        if (at.Arranges)
        {
            foreach (var component in at.ComponentList)
                if (component is Arranger { Enabled: true } arranger)
                    arranger.Shape(axis);
            foreach (var component in at.ComponentList)
                if (component is Arranger { Enabled: true } arranger)
                    arranger.Place(axis);
        }
        foreach (var child in at.ChildList)
            if (child.Active)
                ArrangeAll(child, axis);
    }
}
