namespace Corvane.Game.Engine;

/// <summary>The stock. Cards that were opened in place lie face up on top of those still face down.</summary>
public sealed class Waste(int id, WasteData data, ColumnRuleProvider rules, CorvaneGame game)
    : CardsColumn(id, data, rules, game)
{
    /// <summary>How many cards a click deals or opens.</summary>
    public const int CardsPerClick = 10;

    readonly List<Card> openedCards = [];

    public WasteData Data => data;

    /// <summary>The face-up cards, the top card first.</summary>
    public IReadOnlyList<Card> OpenedCards => openedCards;

    public int OpenedCount => openedCards.Count;

    public int ClosedCount => CardsCount - OpenedCount;

    /// <summary>Whether no click will bring another card: the stock is empty, or may not be turned over again.</summary>
    public bool IsSpent => CardsCount == 0 || Game.PassesLimitProvider.IsPassesLimitReached;

    /// <summary>Only the card that was opened last can be taken. It has the lowest place of those face up.</summary>
    public override bool CanTake(Card card) => card.IsOpened && card.Place == ClosedCount;

    /// <summary>Lifts the card, or for no card says what a click on the stock does; none when it may not be turned again, or a tableau is too full for its cards.</summary>
    public override Move? GetMove(Card? card)
    {
        if (card != null) return new Move(this, [card], MoveType.Move);
        if (ClosedCount == 0)
            return Game.PassesLimitProvider.IsPassesLimitReached ? null : new Move(this, [.. PiledCards], MoveType.TurnBack) { Target = this };
        var cards = GetCardsToOpen();
        if (data.IsAutoDistribute && !TableauxHaveRoomFor(cards.Count)) return null;
        return new Move(this, cards, data.IsAutoDistribute ? MoveType.Distribute : MoveType.Open)
        {
            Target = this,
            MoveAction = AdditionalMoveAction.OpenMovedCards,
        };
    }

    public void TurnBack()
    {
        Game.Stats.WastePassesCount++;
        foreach (var card in PiledCards)
            card.IsOpened = false;
        openedCards.Clear();
    }

    public void UndoTurnBack()
    {
        Game.Stats.WastePassesCount--;
        for (var i = CardsCount - 1; i >= 0; i--)
            Open(PiledCards[i]);
    }

    public void OpenCards(Move move) => move.Cards.ForEach(Open);

    public void CloseCards(Move move)
    {
        foreach (var card in move.Cards)
        {
            card.IsOpened = false;
            openedCards.Remove(card);
        }
    }

    /// <summary>Cards come in just below those that are face up.</summary>
    protected override void Insert(ReadOnlySpan<Card> cards)
    {
        var first = ClosedCount;
        var firstOpened = OpenedCount;
        PiledCards.InsertRange(first, cards);
        Renumber(first);
        foreach (var card in cards)
        {
            if (card.IsOpened)
                openedCards.Insert(firstOpened, card);
        }
    }

    protected override bool Take(Card card)
    {
        openedCards.Remove(card);
        return base.Take(card);
    }

    void Open(Card card)
    {
        card.IsOpened = true;
        openedCards.Add(card);
    }

    /// <summary>Dealt cards go to the tableaux in turn, and a full one would drop its card.</summary>
    bool TableauxHaveRoomFor(int count)
    {
        var tableaux = Game.ColumnProvider.GetColumns(ColumnType.Tableau);
        for (var i = 0; i < count; i++)
        {
            var tableau = (Tableau)tableaux[i % tableaux.Count];
            if (tableau.CardsCount + i / tableaux.Count >= tableau.Data.MaxCards) return false;
        }
        return true;
    }

    List<Card> GetCardsToOpen()
    {
        var closed = ClosedCount;
        var cards = PiledCards.GetRange(0, closed)[^Math.Min(closed, CardsPerClick)..];
        cards.Reverse();
        return cards;
    }
}
