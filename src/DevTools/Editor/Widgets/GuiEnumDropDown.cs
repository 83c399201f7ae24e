using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Chooses a value of an enum from a drop-down list of check boxes.</summary>
public class GuiEnumDropDown<T> where T : struct, Enum
{
    readonly List<(T Value, Toggle Toggle)> items = [];
    readonly Caption valueText;

    public GuiEnumDropDown(SceneObject row, T value)
    {
        Value = value;
        valueText = row.AddDropDown(CreateItems).Value;
        valueText.Text = ValueToString(value);
    }

    public event Action<T>? ValueChanged;

    public T Value { get; private set; }

    protected virtual IEnumerable<T> Items => Enum.GetValues<T>();

    protected virtual string ValueToString(T value) => value.ToString();

    protected virtual bool IsOn(T item) => item.Equals(Value);

    /// <summary>Returns the value that a click on an item leads to.</summary>
    protected virtual T OnItemClick(T item, bool isOn) => item;

    void CreateItems(SceneObject list)
    {
        items.Clear();
        var grid = list.AddChild("Items");
        grid.Add(new Grid { Columns = 2, CellSize = new(88, ToolLayout.ControlHeight) });
        foreach (var item in Items)
            items.Add((item, grid.AddCheck(ValueToString(item), IsOn(item), isOn => OnToggled(item, isOn))));
    }

    void OnToggled(T item, bool isOn)
    {
        // The toggles also report what is set below.
        if (isOn == IsOn(item)) return;

        var previous = Value;
        Value = OnItemClick(item, isOn);
        valueText.Text = ValueToString(Value);
        foreach (var (value, toggle) in items) toggle.IsOn = IsOn(value);
        if (!Value.Equals(previous)) ValueChanged?.Invoke(Value);
    }
}
