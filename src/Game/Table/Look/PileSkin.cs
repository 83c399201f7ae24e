/*
 * Maps a column's type to the path of a picture, without loading it.
 */
using Corvane.Game.Engine;

namespace Corvane.Game.Table;

/// <summary>The pictures that mark the places of piles.</summary>
public static class PileSkin
{
    public const string WasteEmptySign = "pictures/table/stock-empty", WasteRecycleSign = "pictures/table/stock-again";

    /// <summary>
    /// Waste gets the recycle sign; types not listed, such as Tableau, share the column picture.
    /// </summary>
    public static string GetColumnSprite(ColumnType type) => type switch
    {
        ColumnType.Foundation => "pictures/table/foundation",
        ColumnType.Waste => WasteRecycleSign,
        _ => "pictures/table/column",
    };
}
