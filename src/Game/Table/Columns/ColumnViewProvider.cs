using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>The piles of a deal on the table, laid out for the player's hand.</summary>
public sealed class ColumnViewProvider(SceneObject container, CorvaneGame game, GameViewData viewData, CardViewProvider cards)
{
    readonly List<ColumnView> views =
    [
        .. game.ColumnProvider.GetColumns().Select(column => ColumnView.Build(
            container.AddChild($"{column.ColumnType} {column.Id}"), column, viewData.GetColumnViewData(column), cards, IsMarked(column, game.GameRules))),
    ];

    /// <summary>Where the piles lie; a new layout moves them at once, without their cards.</summary>
    public GameViewData ViewData
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var view in views)
                view.SetLayout(value.GetColumnViewData(view.Column));
        }
    } = viewData;

    /// <summary>Every pile, in the order of the ids.</summary>
    public IReadOnlyList<ColumnView> ColumnViews => views;

    /// <summary>The first stock, where the rules have one.</summary>
    public ColumnView? Stock => views.Find(view => view.Column.ColumnType == ColumnType.Waste);

    public ColumnView this[int id] => views[id];

    /// <summary>An empty place is shown where the player can drop a card or turn the stock over.</summary>
    static bool IsMarked(ICardsColumn column, GameRules rules) => column is Waste stock
        ? !stock.Data.IsAutoDistribute
        : rules.SingleCardMatrix[column.ColumnType].HasFlag(column.ColumnType);
}
