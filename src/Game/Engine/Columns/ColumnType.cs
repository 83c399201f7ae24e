namespace Corvane.Game.Engine;

/// <summary>What a column is for, or in rules a set of such kinds.</summary>
[Flags]
public enum ColumnType : byte
{
    None = 0,
    Foundation = 1,
    Tableau = 2,

    /// <summary>The stock, with the cards that were opened from it.</summary>
    Waste = 4,
    FreeCell = 8,
}
