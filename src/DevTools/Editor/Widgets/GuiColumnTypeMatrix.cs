using Corvane.Game.Engine;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>A <see cref="PlaceRuleMatrix"/> as a grid of check boxes: a row for each type of column, and in it the types that the row allows.</summary>
public sealed class GuiColumnTypeMatrix
{
    const float LabelWidth = 72;

    public GuiColumnTypeMatrix(SceneObject parent, PlaceRuleMatrix matrix)
    {
        var types = Enum.GetValues<ColumnType>();
        var grid = parent.AddToolColumn("Matrix", spacing: 2);
        var head = AddRow(grid, "");
        foreach (var type in types) AddCell(head).AddLabel(type.ToString(), ToolColors.Muted, size: 10).Centred().Wraps = false;
        foreach (var key in types)
        {
            grid.AddDivider();
            AddChecks(AddRow(grid, key.ToString()), key, matrix[key]);
        }
    }

    /// <summary>Raised with a row's type and its new mask.</summary>
    public event Action<ColumnType, ColumnType>? MatrixChanged;

    static SceneObject AddRow(SceneObject grid, string label)
    {
        var row = grid.AddToolRow(label, spacing: 0);
        row.AddLabel(label).Object.Sized(LabelWidth);
        return row;
    }

    static SceneObject AddCell(SceneObject row, string name = "Head")
    {
        var cell = row.AddChild(name).Stretched();
        cell.Add(new Row { Align = new(0.5f) });
        return cell;
    }

    void AddChecks(SceneObject row, ColumnType key, ColumnType mask)
    {
        foreach (var type in Enum.GetValues<ColumnType>())
        {
            var check = AddCell(row, type.ToString()).AddCheck("", (mask & type) != 0, isOn =>
            {
                mask = isOn ? mask | type : mask & ~type;
                MatrixChanged?.Invoke(key, mask);
            });

            // None has no bit that could be set.
            if (type == ColumnType.None) check.Object.Add(new Group { Alpha = 0.3f, Usable = false });
        }
    }
}
