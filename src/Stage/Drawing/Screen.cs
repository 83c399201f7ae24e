using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>The stage's display: it sorts the graphics, lays them out and draws them.</summary>
public sealed partial class Screen
{
    readonly Stage stage;
    readonly List<Item> items = [];
    readonly List<Camera> cameras = [];
    readonly Painter painter = new();
    Vector2 size;
    float density;
    double? lacksSince;
    bool wasComplete, mayHoldBack;

    // Until it is asked to look, Skia uses only what every processor has, and turns or shades pictures less than half as fast.
    static Screen() => SKGraphics.Init();

    internal Screen(Stage stage)
    {
        this.stage = stage;
        painter.Stage = stage;
        size = stage.Host.PixelSize;
        density = Density;
    }

    /// <summary>The window's size in pixels.</summary>
    public Vector2 Size => size;

    /// <summary>Width divided by height.</summary>
    public float Aspect => size.X / size.Y;

    /// <summary>Whether the window is wider than tall.</summary>
    public bool IsWide => size.X > size.Y;

    /// <summary>Pixels per point: 1, or 2 on a high-density display.</summary>
    public float Density => stage.Host.Density;

    /// <summary>The part of the window, in pixels, that no notch or system bar covers.</summary>
    public Box SafeArea => stage.Host.SafeArea with { Max = stage.Host.SafeArea.Max - new Vector2(0, TopBarHeight * Density) };

    /// <summary>Points at the top that a bar of the program's own takes from the safe area. Set it before the first scene.</summary>
    public float TopBarHeight { get; set; }

    /// <summary>The named layers of the drawing order, the last in front.</summary>
    public List<string> SortingLayers { get; } = ["Default"];

    /// <summary>Raised when the window has another size or density; canvases have followed by then.</summary>
    public event Action? Resized;

    /// <summary>Told of each picture that a worker thread begins to paint for this screen.</summary>
    internal Action<Raster>? OnOrdered { get; set; }

    /// <summary>The real time of the frame that was drawn last.</summary>
    internal double DrawnAt { get; private set; }

    /// <summary>The graphics in view, the last one in front.</summary>
    internal ReadOnlySpan<Item> Items => CollectionsMarshal.AsSpan(items);

    /// <summary>The camera that carries an object's canvas, or the one in front that sees the object.</summary>
    public Camera? CameraOf(SceneObject seen)
    {
        if (seen.GetAbove<Canvas>()?.Camera is { } own) return own;
        if (stage.Changes.OrderChanged) Sort();
        for (var i = cameras.Count - 1; i >= 0; i--)
            if (!cameras[i].IsAside && (cameras[i].Sees & seen.Layer) != 0) return cameras[i];
        return null;
    }

    /// <summary>Reads the window's size, starts new components, and repeats layout until nothing changes.</summary>
    internal void Settle()
    {
        Measure();
        const int mostPasses = 8;
        for (var pass = 0; pass == 0 || stage.Changes.LayoutChanged; pass++)
        {
            if (pass == mostPasses)
            {
                stage.Log.Warning($"The layout changes itself for ever, last {stage.Changes.Reshaped}.");
                break;
            }
            stage.Calls.StartNew();
            Arrange();
            stage.Calls.TellResized();
        }
        if (stage.Changes.OrderChanged) Sort();
    }

    /// <summary>Arranges everything at once, so that sizes read next are right.</summary>
    public void Arrange()
    {
        const int mostRounds = 3;
        for (var round = 0; round < mostRounds && stage.Changes.LayoutChanged; round++)
        {
            stage.Changes.LayoutChanged = false;
            foreach (var scene in stage.Scenes.All()) Arranger.Run(scene.Root);
        }
    }

    /// <summary>Returns what the window would show now; the caller disposes of it.</summary>
    public SKImage Capture()
    {
        Settle();
        using var surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y));
        var isFrameDue = stage.Changes.PictureChanged;
        Draw(surface.Canvas, kept: true);
        stage.Changes.PictureChanged |= isFrameDue;
        return surface.Snapshot();
    }

    internal void Measure()
    {
        if (size == stage.Host.PixelSize && density == Density) return;
        size = stage.Host.PixelSize;
        density = Density;
        foreach (var canvas in stage.Scenes.FindAll<Canvas>(withInactive: true)) canvas.Reshaped();
        stage.Changes.Layout(null);
        Resized.Raise("The screen");
    }

    /// <summary>
    /// Draws what every camera sees. A capture (<paramref name="kept"/>) waits for pictures, and shows everything at rest.
    /// Otherwise returns false while pictures are missing, so that the last frame stays instead of pictures popping in.
    /// </summary>
    internal bool Draw(SKCanvas canvas, bool kept = false)
    {
        const double longestWait = 0.2, longestFirstWait = 1.5;
        stage.Changes.PictureChanged = painter.Lacks = false;
        painter.Waits = kept;
        mayHoldBack = stage.Time.Real - (lacksSince ?? stage.Time.Real) <= (wasComplete ? longestWait : longestFirstWait);
        DrawnAt = stage.Time.Real;
        if (stage.Changes.OrderChanged) Sort();
        if (cameras is not [{ IsAside: false }, ..]) canvas.Clear(SKColors.Black);
        for (var i = 0; i < cameras.Count; i++)
        {
            if (cameras[i].IsAside) continue;
            var ground = Ground(cameras[i]);
            var background = cameras[i].Background ?? (i == 0 ? Color.Black : default(Color?));
            if (ground < 0 && background is { } color) canvas.Clear(color.ToSkia());
            Draw(canvas, cameras[i], cameras[i].ToDevice, ground);
        }
        if (stage.Input.Marked != null) DrawFocus(canvas);
        painter.Waits = false;
        if (!painter.Lacks)
        {
            lacksSince = null;
            wasComplete = true;
            return true;
        }
        lacksSince ??= stage.Time.Real;
        if (!mayHoldBack) return true;
        stage.Changes.Picture();
        return false;
    }

    /// <summary>Draws what one camera sees into a part of the screen, in pixels, and keeps it as an image.</summary>
    internal SKImage Take(Camera camera, Box pixels)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)pixels.Width, (int)pixels.Height));
        Arrange();
        if (stage.Changes.OrderChanged) Sort();
        if (camera.Background is { } background) surface.Canvas.Clear(background.ToSkia());
        painter.Waits = painter.Borrows = true;
        Draw(surface.Canvas, camera, camera.ToDevice * Matrix3x2.CreateTranslation(-pixels.Min.X, pixels.Max.Y - size.Y));
        painter.Waits = painter.Borrows = false;
        return surface.Snapshot();
    }

    /// <summary>Draws what one camera sees, leaving out so many graphics at the back.</summary>
    internal void Draw(SKCanvas canvas, Camera camera, Matrix3x2 view, int first = 0, float visible = 1)
    {
        var mask = (Mask?)null;
        foreach (ref readonly var item in Items[Math.Max(first, 0)..])
        {
            if (!item.IsSeenBy(camera)) continue;
            var alpha = visible * (item.Group?.TotalAlpha ?? 1);
            if (alpha <= 0) continue;
            if (item.Mask != mask)
            {
                Leave(canvas, mask, view);
                mask = item.Mask;
                Enter(canvas, mask, view);
            }
            painter.RestingPixelsPerUnit = item.Canvas?.PixelsPerUnit ?? camera.PixelsPerUnit;
            Draw(canvas, item.Graphic, view, alpha);
        }
        Leave(canvas, mask, view);
    }

    /// <summary>The place of the foremost graphic that fills the view: what is behind it need not be drawn. -1 when there is none.</summary>
    int Ground(Camera camera)
    {
        for (var i = items.Count - 1; i >= 0; i--)
        {
            var (graphic, item) = (items[i].Graphic, items[i]);
            if (!graphic.IsOpaque || graphic.Color.A * graphic.StateColor.A < 1 || item.Mask != null || !item.IsSeenBy(camera) || item.Group is { TotalAlpha: < 1 }) continue;
            if (graphic.Object.World is { M12: 0, M21: 0 } && graphic.Object.BoundsIn().Contains(camera.View)) return i;
        }
        return -1;
    }

    void Draw(SKCanvas canvas, Graphic graphic, Matrix3x2 view, float alpha)
    {
        var depth = canvas.SaveCount;
        // In a frame that won't be shown, the graphics only order their pictures.
        var isUnseen = painter.Lacks && mayHoldBack && !painter.Waits;
        if (isUnseen)
        {
            canvas.Save();
            canvas.ClipRect(SKRect.Empty);
        }
        painter.Begin(canvas, graphic, OwnSpace(graphic.Object) * view, alpha);
        try
        {
            graphic.Draw(painter);
        }
        catch (Exception error)
        {
            stage.Log.Error(error, graphic);
            canvas.RestoreToCount(depth);
        }
        if (isUnseen) canvas.RestoreToCount(depth);
    }

    /// <summary>Cuts what is drawn next to a mask and those above it.</summary>
    static void Enter(SKCanvas canvas, Mask? mask, Matrix3x2 view)
    {
        if (mask == null) return;
        canvas.Save();
        for (var m = mask; m != null; m = m.Parent)
        {
            canvas.SetMatrix(Painter.ToSkia(OwnSpace(m.Object) * view));
            m.Clip(canvas);
        }
        if (mask.HasShapes) canvas.SaveLayer();
    }

    void Leave(SKCanvas canvas, Mask? mask, Matrix3x2 view)
    {
        if (mask == null) return;
        if (mask.HasShapes)
        {
            using var onlyWithin = new SKPaint { BlendMode = SKBlendMode.DstIn };
            for (var m = mask; m != null; m = m.Parent)
            {
                if (m.Shape is not { } shape) continue;
                canvas.SaveLayer(onlyWithin);
                Draw(canvas, shape, view, 1);
                canvas.Restore();
            }
            canvas.Restore();
        }
        canvas.Restore();
    }

    /// <summary>From the object's rectangle, its upper left corner at 0, 0 and down positive, to the world.</summary>
    static Matrix3x2 OwnSpace(SceneObject shown)
    {
        var corner = shown.Size * new Vector2(-shown.Pivot.X, 1 - shown.Pivot.Y);
        return new Matrix3x2(1, 0, 0, -1, corner.X, corner.Y) * shown.World;
    }

    /// <summary>Walks the scenes and puts their graphics in order.</summary>
    void Sort()
    {
        stage.Changes.OrderChanged = false;
        items.Clear();
        cameras.Clear();
        foreach (var scene in stage.Scenes.All()) Collect(scene.Root, new Sorting(SortingLayers[0]), null, null, null);
        items.Sort(static (a, b) =>
            a.Layer != b.Layer ? a.Layer.CompareTo(b.Layer) :
            a.Order != b.Order ? a.Order.CompareTo(b.Order) :
            a.Place.CompareTo(b.Place));
    }

    void Collect(SceneObject at, Sorting sorting, Canvas? sheet, Group? group, Mask? mask)
    {
        if (!at.IsActive) return;
        foreach (var component in at.ComponentList)
        {
            if (!component.Enabled) continue;
            switch (component)
            {
                case Canvas canvas:
                    if (!canvas.Visible) return;
                    sorting = canvas.Sorting;
                    if (canvas.Camera != null) sheet = canvas;
                    break;
                case Camera camera:
                    var behind = cameras.Count;
                    while (behind > 0 && cameras[behind - 1].Depth > camera.Depth) behind--;
                    cameras.Insert(behind, camera);
                    break;
                case Group inner:
                    inner.Parent = group;
                    group = inner;
                    break;
                case Mask inner:
                    inner.Parent = mask;
                    mask = inner;
                    break;
            }
        }
        foreach (var component in at.ComponentList)
        {
            if (component is not Graphic { Enabled: true } graphic || (mask != null && mask.Shape == graphic)) continue;
            var own = graphic.Sorting ?? sorting;
            // A mask's own graphic is its frame or ground, and isn't cut by it.
            items.Add(new(graphic, PlaceOf(own.Layer), own.Order, items.Count, sheet, group, mask?.Object == at ? mask.Parent : mask));
        }
        foreach (var child in at.ChildList) Collect(child, sorting, sheet, group, mask);
    }

    int PlaceOf(string layer)
    {
        var place = SortingLayers.IndexOf(layer);
        if (place >= 0) return place;
        stage.Log.Warning($"The screen has no layer \"{layer}\" yet; it is put in front of the others.");
        SortingLayers.Add(layer);
        return SortingLayers.Count - 1;
    }

    /// <summary>A graphic with its place in the drawing order, and what fades and cuts it.</summary>
    internal readonly record struct Item(Graphic Graphic, int Layer, int Order, int Place, Canvas? Canvas, Group? Group, Mask? Mask)
    {
        /// <summary>What is on a canvas is seen by the camera that carries it, all else by every camera whose layers it is on.</summary>
        public bool IsSeenBy(Camera camera) =>
            (Graphic.Object.Layer & camera.Sees) != 0 && (Canvas?.Camera is not { } own || own == camera);
    }
}
