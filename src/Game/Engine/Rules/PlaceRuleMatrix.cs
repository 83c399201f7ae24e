using System.Text.Json.Serialization;

namespace Corvane.Game.Engine;

/// <summary>For each type of column the types that are open to a move. A column takes one only when its own type is among them.</summary>
public sealed class PlaceRuleMatrix
{
    [JsonInclude, JsonPropertyName("_rows")]
    ColumnRule[] rows = [.. Enum.GetValues<ColumnType>().Select(type => new ColumnRule { Column = type })];

    public ColumnType this[ColumnType column]
    {
        get => Row(column).PossibleColumns;
        set => Row(column).PossibleColumns = value;
    }

    public bool HasRow(ColumnType column) => rows.Any(row => row.Column == column);

    ColumnRule Row(ColumnType column) => rows.First(row => row.Column == column);

    sealed class ColumnRule
    {
        public ColumnType Column;
        public ColumnType PossibleColumns;
    }
}
