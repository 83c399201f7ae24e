using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>The place of a pile on the table: it knows where each of its cards lies and which of them are covered.</summary>
public sealed class ColumnView : Component
{
    CardsPositionCalculator calculator = null!;
    CardViewProvider cards = null!;
    float maxLength = float.MaxValue;
    int hintCards;

    public required HitBox Box { get; init; }
    public required Image Ground { get; init; }

    /// <summary>The shadow of the whole pile: one for each card would add up.</summary>
    public required Panel Shadow { get; init; }

    public ICardsColumn Column { get; private set; } = null!;
    public ColumnViewData Layout { get; private set; } = null!;

    /// <summary>Builds an empty place.</summary>
    public static ColumnView Build(SceneObject o)
    {
        o.Size = CardView.Size;
        o.Layer = TableLayers.ColumnHits;
        return o.Add(new ColumnView
        {
            Ground = o.Add(new Image("pictures/table/column") { TakesClicks = false, Sorting = new(TableLayers.Cards, -1000) }),
            Shadow = o.AddChild("Shadow").Add(new Panel(Color.White, CardView.Corner)
            {
                TakesClicks = false,
                Sorting = new(TableLayers.Cards, -500),
                Shadow = new(0.12f, 0.05f, Color.Black.Alpha(0.3f)),
            }),
            Box = o.Add(new HitBox { Size = CardView.Size }),
        });
    }

    public void Initialize(ICardsColumn column, ColumnViewData layout, CardViewProvider cardViews)
    {
        (Column, Layout, cards) = (column, layout, cardViews);
        calculator = new(column, layout);
        Object.Position = layout.Position;
        Ground.Enabled = column.ColumnType == ColumnType.Tableau;
    }

    /// <summary>Keeps the pile above the lowest point that cards may reach.</summary>
    public void SetBottom(float bottom)
    {
        if (Column.ColumnType != ColumnType.Tableau) return;
        maxLength = Layout.Position.Y - CardView.Size.Y / 2 - bottom;
        // A card may be dropped anywhere below the pile's place.
        var height = maxLength + CardView.Size.Y;
        (Box.Size, Box.Offset) = (new(CardView.Size.X, height), new(0, (CardView.Size.Y - height) / 2));
    }

    /// <summary>Keeps room for so many copies of cards on top of the pile.</summary>
    public void SetHintCards(int count) => hintCards = count;

    /// <summary>Finds the places of all cards anew, with their order.</summary>
    public void Arrange()
    {
        calculator.CalculateCardsPositions(maxLength, hintCards);
        for (var i = 0; i < Column.CardsCount; i++)
        {
            var view = cards[Column.Cards[i]];
            view.SetOrder(Layout.SortingOrder + i);
            view.SetStuck(Column is Tableau && !Column.Cards[i].CanMove);
        }
        if (Column.ColumnType != ColumnType.Waste || Column.CardsCount == 0) return;
        var (first, last) = (calculator.CardsPositions[0], calculator.CardsPositions[^1]);
        (Box.Size, Box.Offset) = (CardView.Size + Vector2.Abs(last - first), (first + last) / 2 - Layout.Position);
    }

    /// <summary>Where a card lies, or would lie on top of the pile.</summary>
    public Vector2 GetCardPosition(int place)
    {
        var known = calculator.CardsPositions;
        return place < known.Count ? known[place]
            : known.Count == 0 ? Layout.Position
            : known[^1] + (Layout.OpenedStep ?? Vector2.Zero) * (place - known.Count + 1);
    }

    /// <summary>Switches off the cards that lie exactly under another one, and fits the pile's shadow to what lies.</summary>
    public void HideInvisibleCards()
    {
        var count = 0;
        while (count < Column.CardsCount && cards[Column.Cards[count]].IsInPile)
            count++;
        Shadow.Enabled = count > 0;
        if (count > 0)
        {
            var (first, last, now) = (GetCardPosition(0), GetCardPosition(count - 1), cards[Column.Cards[count - 1]].Object.Position);
            // It must not come out from under a pile that is still opening.
            if (Vector2.Distance(first, now) < Vector2.Distance(first, last))
                last = now;
            // A little smaller than the cards, so that it never shows at their edges.
            Shadow.Object.Size = CardView.Size + Vector2.Abs(last - first) - new Vector2(0.04f);
            Shadow.Object.Position = (first + last) / 2 - Layout.Position;
        }
        for (var i = 0; i < Column.CardsCount; i++)
        {
            var view = cards[Column.Cards[i]];
            var covered = view.IsLying && i + 1 < Column.CardsCount && cards[Column.Cards[i + 1]].IsLying &&
                GetCardPosition(i) == GetCardPosition(i + 1);
            view.Object.Active = !covered;
        }
    }
}
