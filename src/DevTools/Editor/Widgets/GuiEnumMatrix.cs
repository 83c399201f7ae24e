using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>A grid of check boxes with a row and a column for each value of an enum. Each row holds one value, at first the default.</summary>
public class GuiEnumMatrix<T> where T : struct, Enum
{
    const float LabelWidth = 72;

    readonly Dictionary<T, T> rows = [];
    readonly Dictionary<(T Key, T Item), Toggle> toggles = [];

    public GuiEnumMatrix(SceneObject parent)
    {
        var values = Enum.GetValues<T>();
        var grid = parent.AddToolColumn("Matrix", spacing: 2);
        var head = AddRow(grid, "");
        foreach (var item in values) AddCell(head, "Head").AddLabel(item.ToString(), ToolColors.Muted, size: 10).Centred().Wraps = false;
        foreach (var key in values)
        {
            grid.AddDivider();
            var row = AddRow(grid, key.ToString());
            foreach (var item in values) toggles[(key, item)] = AddCell(row, item.ToString()).AddCheck("", changed: isOn => OnToggled(key, item, isOn));
        }
    }

    /// <summary>Raised with a row's key and its new value, when the developer has changed it.</summary>
    public event Action<T, T>? MatrixChanged;

    /// <summary>The value of a row. Setting it raises nothing.</summary>
    public T this[T key]
    {
        get => rows.GetValueOrDefault(key);
        set
        {
            rows[key] = value;
            foreach (var item in Enum.GetValues<T>()) GetToggle(key, item).IsOn = IsOn(value, item);
        }
    }

    protected Toggle GetToggle(T key, T item) => toggles[(key, item)];

    /// <summary>Whether a row with this value has the item ticked.</summary>
    protected virtual bool IsOn(T value, T item) => value.Equals(item);

    /// <summary>Returns the value that a click on an item gives its row.</summary>
    protected virtual T OnGuiItemClick(T value, T item, bool isOn) => item;

    static SceneObject AddRow(SceneObject grid, string label)
    {
        var row = grid.AddToolRow(label, spacing: 0);
        row.AddLabel(label).Object.Sized(LabelWidth);
        return row;
    }

    static SceneObject AddCell(SceneObject row, string name)
    {
        var cell = row.AddChild(name).Stretched();
        cell.Add(new Row { Align = new(0.5f) });
        return cell;
    }

    void OnToggled(T key, T item, bool isOn)
    {
        // The toggles also report what the indexer sets.
        var previous = this[key];
        if (isOn == IsOn(previous, item)) return;

        this[key] = OnGuiItemClick(previous, item, isOn);
        if (!this[key].Equals(previous)) MatrixChanged?.Invoke(key, this[key]);
    }
}
