using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Adds columns to a document and takes them out, so that the other columns keep their places in every layout.</summary>
public static class ColumnEditing
{
    /// <summary>All columns, in the order in which a deal and a layout number them.</summary>
    public static ColumnData[] GetColumns(this GameRules rules) => [.. rules.Foundations, .. rules.Tableaux, .. rules.Wastes, .. rules.FreeCells];

    /// <summary>Adds a column after the others of its type, at the first free place from the middle of the table on.</summary>
    /// <exception cref="ArgumentOutOfRangeException">No column has this type.</exception>
    public static ColumnData AddColumn(this CorvaneGameSetupData document, ColumnType columnType)
    {
        var rules = document.GameRules;
        ColumnData column = columnType switch
        {
            ColumnType.Foundation => Append(ref rules.Foundations),
            ColumnType.Tableau => Append(ref rules.Tableaux),
            ColumnType.Waste => Append(ref rules.Wastes),
            ColumnType.FreeCell => Append(ref rules.FreeCells),
            _ => throw new ArgumentOutOfRangeException(nameof(columnType), columnType, null),
        };
        column.ColumnType = columnType;

        var id = Array.IndexOf(rules.GetColumns(), column);
        foreach (var layout in document.Variants)
        {
            layout.ColumnPositions = Insert(layout.ColumnPositions, id, FindFreePlace(layout.ColumnPositions));
            layout.SortingOrders = Insert(layout.SortingOrders, id, 0);
        }
        return column;
    }

    public static void RemoveColumn(this CorvaneGameSetupData document, ColumnData column)
    {
        var rules = document.GameRules;
        var id = Array.IndexOf(rules.GetColumns(), column);
        foreach (var layout in document.Variants)
        {
            layout.ColumnPositions = [.. layout.ColumnPositions.Where((_, i) => i != id)];
            layout.SortingOrders = [.. layout.SortingOrders.Where((_, i) => i != id)];
        }

        rules.Foundations = Array.FindAll(rules.Foundations, other => other != column);
        rules.Tableaux = Array.FindAll(rules.Tableaux, other => other != column);
        rules.Wastes = Array.FindAll(rules.Wastes, other => other != column);
        rules.FreeCells = Array.FindAll(rules.FreeCells, other => other != column);
    }

    /// <summary>Looks to the right and then below. A column can cover up to four of these places.</summary>
    static Vector2 FindFreePlace(Vector2[] taken)
    {
        const int placesInRow = 5;
        const float gap = 0.2f;
        return Enumerable.Range(0, 4 * taken.Length + 1)
            .Select(i => new Vector2(i % placesInRow, -i / placesInRow) * (CardView.Size + new Vector2(gap)))
            .First(place => !Array.Exists(taken, other => Box.At(other, CardView.Size).Overlaps(Box.At(place, CardView.Size))));
    }

    static T Append<T>(ref T[] columns) where T : new()
    {
        columns = [.. columns, new T()];
        return columns[^1];
    }

    /// <summary>An array that ends before the index says nothing about that column, and stays as it is.</summary>
    static T[] Insert<T>(T[] values, int index, T value) => index > values.Length ? values : [.. values[..index], value, .. values[index..]];
}
