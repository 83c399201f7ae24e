using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>The columns of a layout on the felt, where the pointer selects and drags them.</summary>
public sealed class EditorCanvas(GameplayInput input, EditorCamera camera) : Component
{
    readonly List<GameEditorColumnView> columns = [];

    /// <summary>Where the pressed column stood, and its distance from the pointer; null while none is pressed.</summary>
    (Vector2 Start, Vector2 Offset)? grip;

    /// <summary>Raised with the selected column, or null.</summary>
    public event Action<GameEditorColumnView?>? SelectedChanged;

    /// <summary>Raised when a drag has left a column in another place.</summary>
    public event Action? Dragged;

    public EditorCamera Camera => camera;

    /// <summary>In the order of the columns' ids; a later one lies over an earlier one.</summary>
    public IReadOnlyList<GameEditorColumnView> Columns => columns;

    public GameEditorColumnView? Selected
    {
        get;
        set
        {
            if (field == value) return;
            field?.SetSelected(false);
            field = value;
            value?.SetSelected(true);
            SelectedChanged?.Invoke(value);
        }
    }

    /// <summary>After the camera has moved, and before the pointer is read.</summary>
    protected override int LateOrder => 60;

    /// <summary>Shows these columns in place of the present ones. A column without a position stands at the origin.</summary>
    public void Show(ColumnData[] shown, Vector2[] positions)
    {
        Selected = null;
        columns.ForEach(view => view.Object.Destroy());
        columns.Clear();
        foreach (var column in shown)
        {
            var view = GameEditorColumnView.Build(Object, column, number: columns.Count(other => other.ColumnType == column.ColumnType) + 1);
            view.Place = positions.ElementAtOrDefault(columns.Count);
            columns.Add(view);
        }
    }

    protected override void OnCreated()
    {
        input.PointerDown += Press;
        input.PointerMoved += Drag;
        input.PointerUp += Drop;
        input.PointerClick += _ => PutBack();
    }

    /// <summary>A column outside the view waits at its edge, where it can be selected and dragged back.</summary>
    protected override void OnLateUpdate()
    {
        foreach (var view in columns) view.Object.Position = KeepInView(view.Place);
    }

    void Press(Vector2 pointer)
    {
        Selected = columns.FindLast(view => view.Box.Contains(pointer));
        grip = Selected is { } view ? (view.Place, view.Object.Position - pointer) : null;
    }

    void Drag(Vector2 pointer)
    {
        if (grip is not { } held || Selected is not { } view) return;

        // To the hundredths that the position fields show.
        view.Place = KeepInView(Vector2.Round((pointer + held.Offset) * 100) / 100);
    }

    void Drop(Vector2 pointer)
    {
        Drag(pointer);
        if (grip is { } held && Selected?.Place != held.Start) Dragged?.Invoke();
        grip = null;
    }

    /// <summary>A click only selects, even when the hand trembled.</summary>
    void PutBack()
    {
        if (grip is { } held) Selected?.Place = held.Start;
        grip = null;
    }

    Vector2 KeepInView(Vector2 place)
    {
        var half = CardView.Size / 2;
        return Vector2.Max(camera.View.Min + half, Vector2.Min(place, camera.View.Max - half));
    }
}
