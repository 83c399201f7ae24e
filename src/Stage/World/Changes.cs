namespace Corvane.Stages;

/// <summary>What has changed since the last frame, so that a stage at rest draws and lays out nothing.</summary>
sealed class Changes
{
    internal bool PictureChanged { get; set; } = true;
    internal bool OrderChanged { get; set; } = true;
    internal bool LayoutChanged { get; set; } = true;

    /// <summary>The last object that has asked for a new layout.</summary>
    internal SceneObject? Reshaped { get; private set; }

    /// <summary>Something looks different: the frame must be drawn.</summary>
    public void Picture() => PictureChanged = true;

    /// <summary>What stands in front of what has changed.</summary>
    public void Order() => PictureChanged = OrderChanged = true;

    /// <summary>The size or the wishes of an object have changed: rows, grids and fitted objects are arranged anew.</summary>
    public void Layout(SceneObject? changed)
    {
        PictureChanged = LayoutChanged = true;
        Reshaped = changed;
    }

    /// <summary>Objects or components have come, gone, or been switched.</summary>
    public void Structure() => PictureChanged = OrderChanged = LayoutChanged = true;
}
