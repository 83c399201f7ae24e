using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>The piles of a deal on the table, laid out for the player's hand.</summary>
public sealed class ColumnViewProvider
{
    readonly List<ColumnView> views = [];

    public ColumnViewProvider(SceneObject container, CorvaneGame game, GameViewData viewData, CardViewProvider cards)
    {
        ViewData = viewData;
        foreach (var column in game.ColumnProvider.GetColumns())
        {
            container.AddChild($"{column.ColumnType} {column.Id}", o => views.Add(ColumnView.Build(o)));
            views[^1].Initialize(column, viewData.GetColumnViewData(column), cards);
        }
    }

    public GameViewData ViewData { get; }

    /// <summary>Every pile, in the order of the ids.</summary>
    public IReadOnlyList<ColumnView> ColumnViews => views;

    public ColumnView this[int id] => views[id];
}
