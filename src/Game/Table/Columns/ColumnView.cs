using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>The view of a pile: it knows the position of each card and which cards are covered.</summary>
public sealed class ColumnView(ICardsColumn column, ColumnViewData layout, CardViewProvider cards) : Component
{
    const float RippleScale = 1.3f, RippleSeconds = 0.3f;

    CardsPositionCalculator calculator = new(column, layout);
    float maxLength = float.MaxValue;
    int hintCards;
    Motion? ripple;

    public required HitBox Box { get; init; }
    public required Image Ground { get; init; }

    /// <summary>The shadow of the whole pile: one for each card would add up.</summary>
    public required Panel Shadow { get; init; }

    public ICardsColumn Column { get; } = column;
    public ColumnViewData Layout { get; private set; } = layout;

    /// <summary>The place of the last card, or of the pile while it is empty.</summary>
    public Vector2 TopPosition => GetCardPosition(Math.Max(0, Column.CardsCount - 1));

    /// <summary>How many cards lie in the order of their places: all but the opened ones of a stock.</summary>
    int StackedCount => Column is Waste stock ? stock.ClosedCount : Column.CardsCount;

    /// <summary>Builds an empty place.</summary>
    public static ColumnView Build(SceneObject o, ICardsColumn column, ColumnViewData layout, CardViewProvider cards, bool isMarked)
    {
        o.Position = layout.Position;
        o.Size = CardView.Size;
        o.Layer = TableLayers.ColumnHits;
        return o.Add(new ColumnView(column, layout, cards)
        {
            Ground = o.AddChild("Ground").Fill().Add(new Image(PileSkin.GetColumnSprite(column.ColumnType))
            {
                Enabled = isMarked,
                TakesClicks = false,
                Sorting = new(TableLayers.Cards, -1000),
            }),
            Shadow = o.AddChild("Shadow").Add(new Panel(Color.White, CardView.Corner)
            {
                TakesClicks = false,
                Sorting = new(TableLayers.Cards, -500),
                Shadow = new(0.12f, 0.05f, Color.Black.Alpha(0.3f)),
            }),
            Box = o.Add(new HitBox { Size = CardView.Size }),
        });
    }

    /// <summary>Moves the place at once, without its cards.</summary>
    public void SetLayout(ColumnViewData newLayout)
    {
        Layout = newLayout;
        calculator = new(Column, newLayout);
        Object.Position = newLayout.Position;
    }

    /// <summary>Keeps the pile above the lowest point that cards may reach.</summary>
    public void SetBottom(float bottom)
    {
        if (Column.ColumnType != ColumnType.Tableau) return;
        maxLength = Layout.Position.Y - CardView.Size.Y / 2 - bottom;
        // A card may be dropped anywhere below the pile's place.
        var height = maxLength + CardView.Size.Y;
        Box.Size = new(CardView.Size.X, height);
        Box.Offset = new(0, (CardView.Size.Y - height) / 2);
    }

    /// <summary>Keeps room for so many copies of cards on top of the pile.</summary>
    public void SetHintCards(int count) => hintCards = count;

    /// <summary>Finds the places of all cards again, with their order.</summary>
    public void Arrange()
    {
        calculator.CalculateCardsPositions(maxLength, hintCards);
        for (var i = 0; i < Column.CardsCount; i++)
        {
            var view = GetLayer(i);
            view.SetOrder(Layout.SortingOrder + i);
            view.SetStuck(Column is Tableau && !view.Card.CanMove);
        }
        if (Column is Waste stock) ArrangeStock(stock);
    }

    /// <summary>Pulses the stock's icon three times, to show that it can be turned over.</summary>
    public void SignRipple()
    {
        ripple?.Complete();
        ripple = Ground.Object.ScaleTo(RippleScale, RippleSeconds).Repeat(6, Repeat.ThereAndBack);
    }

    /// <summary>Where a card lies, or would lie on top of the pile.</summary>
    public Vector2 GetCardPosition(int place)
    {
        var known = calculator.CardsPositions;
        return place < known.Count ? known[place]
            : known.Count == 0 ? Layout.Position
            : known[^1] + (Layout.OpenedStep ?? Vector2.Zero) * (place - known.Count + 1);
    }

    /// <summary>Deactivates the cards that are completely covered, and fits the pile's shadow to the resting cards.</summary>
    public void HideInvisibleCards()
    {
        var count = 0;
        while (count < StackedCount && cards[Column.Cards[count]].IsInPile)
            count++;
        Shadow.Enabled = count > 0;
        if (count > 0)
        {
            var (first, last, now) = (GetCardPosition(0), GetCardPosition(count - 1), cards[Column.Cards[count - 1]].Object.Position);
            // It must not come out from under a pile that is still opening.
            if (Vector2.Distance(first, now) < Vector2.Distance(first, last)) last = now;
            // A little smaller than the cards, so that it never shows at their edges.
            Shadow.Object.Size = CardView.Size + Vector2.Abs(last - first) - new Vector2(0.04f);
            Shadow.Object.Position = (first + last) / 2 - Layout.Position;
        }
        for (var i = 0; i < Column.CardsCount; i++)
        {
            var view = GetLayer(i);
            var covered = view.IsLying && i + 1 < Column.CardsCount && GetLayer(i + 1) is { IsLying: true } above &&
                GetCardPosition(view.Card.Place) == GetCardPosition(above.Card.Place);
            view.Object.Active = !covered;
        }
    }

    /// <summary>The cards as they lie on one another, from the bottom up. Of the opened ones the last has the lowest place, and lies on top.</summary>
    CardView GetLayer(int layer) => cards[Column.Cards[layer < StackedCount ? layer : Column.CardsCount - 1 - (layer - StackedCount)]];

    /// <summary>The stock is clicked on its face-down cards, or on its sign when there are none.</summary>
    void ArrangeStock(Waste stock)
    {
        Ground.Picture = stock.IsSpent ? PileSkin.WasteEmptySign : PileSkin.WasteRecycleSign;
        var first = stock.ClosedCount > 0 ? GetCardPosition(0) : Layout.Position;
        var last = stock.ClosedCount > 0 ? GetCardPosition(stock.ClosedCount - 1) : Layout.Position;
        Box.Size = CardView.Size + Vector2.Abs(last - first);
        Box.Offset = (first + last) / 2 - Layout.Position;
    }
}
