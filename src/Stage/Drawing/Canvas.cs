using System.Numerics;

namespace Corvane.Stages;

/// <summary>The root of a user interface: makes its object fill a camera's view, in units of its own.</summary>
public sealed class Canvas : Component
{
    Vector2 referenceSize = new(768, 1024);
    Camera? camera;
    Sorting sorting = new("Default");
    bool visible = true;

    /// <summary>The minimum size in units; the canvas grows beyond it in one direction to fill the window.</summary>
    public Vector2 ReferenceSize
    {
        get => referenceSize;
        set
        {
            if (referenceSize == value) return;
            referenceSize = value;
            Reshaped();
        }
    }

    /// <summary>The camera that the canvas is attached to.</summary>
    public Camera? Camera
    {
        get => camera.Alive();
        set
        {
            Leave();
            camera = value;
            Follow();
        }
    }

    /// <summary>The place of its graphics in the drawing order.</summary>
    public Sorting Sorting
    {
        get => sorting;
        set
        {
            if (sorting == value) return;
            sorting = value;
            if (Object != null) Stage.Changes.Order();
        }
    }

    /// <summary>Whether its content is drawn and takes clicks. Updates and routines run either way.</summary>
    public bool Visible
    {
        get => visible;
        set
        {
            if (visible == value) return;
            visible = value;
            if (Object != null) Stage.Changes.Order();
        }
    }

    /// <summary>Screen pixels for one unit.</summary>
    public float PixelsPerUnit
    {
        get
        {
            var screen = Stage.Screen.Size / referenceSize;
            return Math.Min(screen.X, screen.Y);
        }
    }

    internal Vector2 UnitSize => Stage.Screen.Size / PixelsPerUnit;

    internal Matrix3x2 Place
    {
        get
        {
            var scale = camera!.Height / UnitSize.Y;
            var pivot = (Object.Pivot - new Vector2(0.5f)) * UnitSize * scale;
            return Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(camera.Object.WorldPosition + pivot);
        }
    }

    protected override void OnCreated() => Follow();

    protected override void OnDestroyed() => Leave();

    internal void Reshaped()
    {
        if (Object == null) return;
        Object.Moved();
        Stage.Changes.Layout(Object);
    }

    void Follow()
    {
        if (Object == null || camera?.Object == null) return;
        Object.Canvas = this;
        (camera.Object.Carried ??= []).Add(Object);
        // The drawing order records which canvas each graphic is on, and only a canvas with a camera counts.
        Stage.Changes.Order();
        Reshaped();
    }

    void Leave()
    {
        if (Object == null) return;
        camera?.Object?.Carried?.Remove(Object);
        Object.Canvas = null;
    }
}
