using System.Numerics;

namespace Corvane.Stages;

/// <summary>What a <see cref="CellList"/> shows.</summary>
public interface ICellSource
{
    int CellCount { get; }

    /// <summary>The length of a cell in the direction that the list scrolls.</summary>
    float GetCellSize(int index);

    /// <summary>A cell that shows this index: taken with <see cref="CellList.Take"/>, and filled.</summary>
    SceneObject GetCell(CellList list, int index);
}

/// <summary>A virtualised list on a <see cref="ScrollView"/>: only the visible cells exist, and those that scroll out are recycled.</summary>
public sealed class CellList : Component
{
    readonly Dictionary<int, Stack<SceneObject>> spare = [];
    readonly List<Cell> shown = [];
    float[] starts = [0];
    int taken;
    bool showing;

    /// <summary>Where the cells come from; <see cref="Reload"/> then shows them.</summary>
    public ICellSource? Source { get; set; }

    /// <summary>The room between one cell and the next.</summary>
    public float Spacing { get; set; }

    /// <summary>How far beyond both ends of the view cells exist.</summary>
    public float Margin { get; set; }

    /// <summary>Raised with a cell before it is recycled.</summary>
    public event Action<SceneObject>? Recycling;

    public ScrollView View => Get<ScrollView>() ?? throw new InvalidOperationException($"{this} needs a scroll view beside it.");

    /// <summary>Units between the start of the list and that of the view.</summary>
    public float ScrollPosition
    {
        get
        {
            var (view, content) = (View.View.Bounds, View.Content.BoundsIn(View.View));
            return Axis == Axis.Horizontal ? view.Min.X - content.Min.X : content.Max.Y - view.Max.Y;
        }
        set
        {
            View.Stop();
            View.MoveContent(PlaceAt(value));
        }
    }

    /// <summary>How far the list can scroll.</summary>
    public float ScrollLength => Math.Max(0, starts[^1] - Spacing - View.ViewSize[(int)Axis]);

    Axis Axis => View.Horizontal ? Axis.Horizontal : Axis.Vertical;

    /// <summary>Reads the source again and shows the list at a place from 0, its start, to 1.</summary>
    public void Reload(float position = 0)
    {
        var count = Source?.CellCount ?? 0;
        starts = new float[count + 1];
        for (var i = 0; i < count; i++) starts[i + 1] = starts[i] + Source!.GetCellSize(i) + Spacing;
        for (var i = shown.Count - 1; i >= 0; i--) Recycle(i);
        if (View.Content.Get<Fit>() is { } fit) fit.Enabled = false;
        View.Content.SetLength(Axis, Math.Max(0, starts[^1] - Spacing));
        Stage.Changes.Layout(View.Content);
        ScrollPosition = position * ScrollLength;
        ShowCells();
    }

    /// <summary>The cell that shows an index now, or null.</summary>
    public SceneObject? CellAt(int index) => shown.Find(c => c.Index == index).Object;

    /// <summary>Scrolls to the cell of an index, or as near as the end allows.</summary>
    public Motion JumpTo(int index, double seconds) =>
        View.Move(PlaceAt(Math.Min(starts[Math.Clamp(index, 0, starts.Length - 1)], ScrollLength)), seconds);

    /// <summary>Returns a recycled or new cell of a template.</summary>
    public SceneObject Take(int template, Func<SceneObject, SceneObject> make)
    {
        var cell = SpareOf(template).TryPop(out var used) ? used : make(View.Content);
        cell.Active = true;
        taken = template;
        return cell;
    }

    /// <summary>Creates spare cells up to a total count, so that none is created while scrolling.</summary>
    public void Reserve(int template, int count, Func<SceneObject, SceneObject> make)
    {
        var aside = SpareOf(template);
        while (aside.Count + shown.Count(cell => cell.Template == template) < count)
        {
            var cell = make(View.Content);
            cell.Active = false;
            aside.Push(cell);
        }
    }

    /// <summary>Destroys all cells, shown or put aside; the list is empty until it is loaded again.</summary>
    public void Clear()
    {
        foreach (var cell in shown) cell.Object.Destroy();
        foreach (var cell in spare.Values.SelectMany(s => s)) cell.Destroy();
        shown.Clear();
        spare.Clear();
        starts = [0];
    }

    protected override void OnCreated() => View.Scrolled += ShowCells;

    protected override void OnDestroyed()
    {
        if (Get<ScrollView>() is { } view) view.Scrolled -= ShowCells;
    }

    /// <summary>Where the content is when the list is scrolled by so many units.</summary>
    Vector2 PlaceAt(float units)
    {
        var way = units - ScrollPosition;
        return View.Content.Position + (Axis == Axis.Horizontal ? new(-way, 0) : new(0, way));
    }

    /// <summary>Recycles the cells that have left the view, and fills the gaps.</summary>
    void ShowCells()
    {
        // Filling a cell may itself scroll the list.
        if (showing || Source == null) return;
        showing = true;
        try
        {
            var from = ScrollPosition - Margin;
            var to = from + View.ViewSize[(int)Axis] + 2 * Margin;
            for (var i = shown.Count - 1; i >= 0; i--)
                if (starts[shown[i].Index + 1] - Spacing <= from || starts[shown[i].Index] >= to)
                    Recycle(i);
            var first = Array.BinarySearch(starts, from);
            for (var index = Math.Max(0, first < 0 ? ~first - 1 : first); index < starts.Length - 1 && starts[index] < to; index++)
                if (!shown.Exists(c => c.Index == index) && starts[index + 1] - Spacing > from)
                    Show(index);
        }
        finally
        {
            showing = false;
        }
    }

    void Show(int index)
    {
        var cell = Source!.GetCell(this, index);
        shown.Add(new(index, taken, cell));
        cell.Fill();
        cell.PlaceAlong(Axis, starts[index], starts[index + 1] - starts[index] - Spacing);
    }

    void Recycle(int at)
    {
        var (_, template, cell) = shown[at];
        shown.RemoveAt(at);
        if (cell.Alive() == null) return;
        Stage.Guard(() => Recycling?.Invoke(cell), this);
        cell.Active = false;
        SpareOf(template).Push(cell);
    }

    Stack<SceneObject> SpareOf(int template) => spare.TryGetValue(template, out var aside) ? aside : spare[template] = [];

    readonly record struct Cell(int Index, int Template, SceneObject Object);
}
