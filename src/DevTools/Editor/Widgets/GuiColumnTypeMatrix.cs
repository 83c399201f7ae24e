using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Edits a <see cref="PlaceRuleMatrix"/>: each row holds the set of column types that it allows.</summary>
public sealed class GuiColumnTypeMatrix : GuiEnumMatrix<ColumnType>
{
    public GuiColumnTypeMatrix(SceneObject parent) : base(parent)
    {
        // None has no bit that could be set.
        foreach (var key in Enum.GetValues<ColumnType>()) GetToggle(key, ColumnType.None).Object.Add(new Group { Alpha = 0.3f, Usable = false });
    }

    public void SetMatrix(PlaceRuleMatrix matrix)
    {
        foreach (var key in Enum.GetValues<ColumnType>()) this[key] = matrix[key];
    }

    /// <summary>Returns a new matrix with the rows that are shown.</summary>
    public PlaceRuleMatrix GetMatrix()
    {
        var matrix = new PlaceRuleMatrix();
        foreach (var key in Enum.GetValues<ColumnType>()) matrix[key] = this[key];
        return matrix;
    }

    protected override bool IsOn(ColumnType value, ColumnType item) => (value & item) != 0;

    protected override ColumnType OnGuiItemClick(ColumnType value, ColumnType item, bool isOn) => isOn ? value | item : value & ~item;
}
