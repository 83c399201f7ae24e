namespace Corvane.Stages;

/// <summary>Dirty flags: what has changed since the last frame, so that an idle stage draws and lays out nothing.</summary>
sealed class Changes
{
    internal bool PictureChanged { get; set; } = true;
    internal bool OrderChanged { get; set; } = true;
    internal bool LayoutChanged { get; set; } = true;

    /// <summary>The last object that has asked for a new layout.</summary>
    internal SceneObject? Reshaped { get; private set; }

    /// <summary>Requests a redraw.</summary>
    public void Picture() => PictureChanged = true;

    /// <summary>Marks the drawing order as changed.</summary>
    public void Order() => PictureChanged = OrderChanged = true;

    /// <summary>Requests a layout, after an object's size or <see cref="Wish"/> has changed.</summary>
    public void Layout(SceneObject? changed)
    {
        PictureChanged = LayoutChanged = true;
        Reshaped = changed;
    }

    /// <summary>Notes that objects or components were added, removed, enabled or disabled.</summary>
    public void Structure() => PictureChanged = OrderChanged = LayoutChanged = true;
}
