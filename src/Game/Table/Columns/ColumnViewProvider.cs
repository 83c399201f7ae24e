using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>The piles of a deal on the table, laid out for the player's hand.</summary>
public sealed class ColumnViewProvider
{
    readonly List<ColumnView> views = [];
    readonly CorvaneGame game;
    readonly CardViewProvider cards;

    public ColumnViewProvider(SceneObject container, CorvaneGame game, GameViewData viewData, CardViewProvider cards)
    {
        (this.game, this.cards) = (game, cards);
        foreach (var column in game.ColumnProvider.GetColumns())
            views.Add(ColumnView.Build(container.AddChild($"{column.ColumnType} {column.Id}")));
        ViewData = viewData;
    }

    /// <summary>Where the piles lie; a new layout moves them at once, without their cards.</summary>
    public GameViewData ViewData
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var column in game.ColumnProvider.GetColumns())
                views[column.Id].Initialize(column, value.GetColumnViewData(column), cards, IsMarked(column));
        }
    }

    /// <summary>Every pile, in the order of the ids.</summary>
    public IReadOnlyList<ColumnView> ColumnViews => views;

    /// <summary>The first stock, where the rules have one.</summary>
    public ColumnView? Stock => views.Find(view => view.Column.ColumnType == ColumnType.Waste);

    public ColumnView this[int id] => views[id];

    /// <summary>An empty place is shown where the player can drop a card or turn the stock over.</summary>
    bool IsMarked(ICardsColumn column) => column is Waste stock
        ? !stock.Data.IsAutoDistribute
        : game.GameRules.SingleCardMatrix[column.ColumnType].HasFlag(column.ColumnType);
}
