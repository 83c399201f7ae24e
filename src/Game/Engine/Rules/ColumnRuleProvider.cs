namespace Corvane.Game.Engine;

/// <summary>Says what may lie on the columns of one type. It judges live cards and the hint search's copies alike.</summary>
public abstract class ColumnRuleProvider(ColumnType type, GameRules rules)
{
    readonly bool takesSingleCards = (rules.SingleCardMatrix[type] & type) != 0;
    readonly bool takesStacks = (rules.StackMatrix[type] & type) != 0;

    /// <summary>Whether a player may drop the move on the column.</summary>
    public bool CanMove(ICardsColumn column, Move move)
        => (move.Count > 1 ? takesStacks : takesSingleCards) && CanMoveInternal(column, move);

    /// <summary>Whether the card fits on the column by the stacking rules alone, also for moves that the game makes.</summary>
    public bool CanMove(ICardsColumn column, Card card) => Fits(column.TopCard?.Model, card.Model);

    /// <inheritdoc cref="CanMove(ICardsColumn, Card)"/>
    public bool CanMove(ColumnModel column, CardModel card) => Fits(column.TopCard, card);

    /// <summary>The card of a column that others would go on, or that would leave it next.</summary>
    public virtual CardModel? GetTopCard(ColumnModel column) => column.TopCard;

    /// <summary>Whether the two may lie in one run, <paramref name="bottomCard"/> directly on <paramref name="topCard"/>.</summary>
    public virtual bool AreCardsStackable(CardModel topCard, CardModel bottomCard) => false;

    /// <summary>The rank and the suits that could go on the column next; false when there are none.</summary>
    public virtual bool IsCardCandidate(ICardsColumn column, out CardRank cardRank, out CardSuit cardSuit)
    {
        (cardRank, cardSuit) = (CardRank.Everything, CardSuit.Spades);
        return false;
    }

    protected virtual bool CanMoveInternal(ICardsColumn column, Move move)
        => move is { Count: 1, FirstCard: { } card } && CanMove(column, card);

    /// <summary>Whether the card fits on a column that ends in <paramref name="top"/>, or on an empty one.</summary>
    protected abstract bool Fits(CardModel? top, CardModel card);

    /// <summary>Whether <paramref name="card"/> is the next rank after <paramref name="top"/>.</summary>
    protected static bool IsNextRank(CardModel top, CardModel card, bool ascending)
        => card.Rank == (ascending ? CorvaneConst.AscendingRank(top.Rank) : CorvaneConst.DescendingRank(top.Rank));
}

/// <summary>Foundations grow card by card, and take no joker.</summary>
public sealed class FoundationRuleProvider(FoundationData data, GameRules rules)
    : ColumnRuleProvider(ColumnType.Foundation, rules)
{
    public override bool AreCardsStackable(CardModel topCard, CardModel bottomCard)
        => IsNextRank(topCard, bottomCard, data.IsAscend) && topCard.Suit == bottomCard.Suit == data.IsSameSuit;

    protected override bool Fits(CardModel? top, CardModel card)
        => !card.IsJoker && (top is { } below ? AreCardsStackable(below, card) : (data.StartRanks & card.Rank) != 0);
}

/// <summary>Tableaux take a card by the rules of formation, and hold runs together by those of movement.</summary>
public sealed class TableauRuleProvider(TableauData data, GameRules rules)
    : ColumnRuleProvider(ColumnType.Tableau, rules)
{
    readonly StackFormation formation = rules.StackFormation;
    readonly StackMovement movement = rules.StackMovement;

    public override bool AreCardsStackable(CardModel topCard, CardModel bottomCard)
        => Follows(topCard, bottomCard, movement.SameColor, movement.SameSuit);

    public override bool IsCardCandidate(ICardsColumn column, out CardRank cardRank, out CardSuit cardSuit)
    {
        (cardRank, cardSuit) = (data.StartRanks, CorvaneConst.CardSuitAll);
        if (column.TopCard is not { } top) return true;
        cardRank = formation.IsAscend ? CorvaneConst.AscendingRank(top.Rank) : CorvaneConst.DescendingRank(top.Rank);
        cardSuit = formation.SameColor switch
        {
            RuleValue.Yes => CorvaneConst.ColorOf(top.Suit),
            RuleValue.No => CorvaneConst.OppositeSuit(top.Suit),
            _ => CorvaneConst.CardSuitAll,
        };
        if (!formation.SameSuit.HasFlag(RuleValue.Yes)) cardSuit &= ~top.Suit;
        return cardRank is > CardRank.None and <= CardRank.K;
    }

    protected override bool CanMoveInternal(ICardsColumn column, Move move)
        => move.FirstCard is { } first
            && column.CardsCount + move.Count <= data.MaxCards
            && move.Cards.TrueForAll(card => card.IsJoker == first.IsJoker)
            && CanMove(column, first);

    protected override bool Fits(CardModel? top, CardModel card) => top switch
    {
        null => card.IsJoker || (data.StartRanks & card.Rank) != 0,
        { IsOpened: false } => false,
        { } below => Follows(below, card, formation.SameColor, formation.SameSuit),
    };

    bool Follows(CardModel top, CardModel card, RuleValue sameColor, RuleValue sameSuit)
        => top.IsJoker || card.IsJoker
            || IsNextRank(top, card, formation.IsAscend)
                && Allows(sameColor, CorvaneConst.ColorOf(top.Suit) == CorvaneConst.ColorOf(card.Suit))
                && Allows(sameSuit, top.Suit == card.Suit);

    static bool Allows(RuleValue rule, bool alike) => (rule & (alike ? RuleValue.Yes : RuleValue.No)) != 0;
}

/// <summary>Nothing is ever put on the stock.</summary>
public sealed class WasteRuleProvider(GameRules rules) : ColumnRuleProvider(ColumnType.Waste, rules)
{
    /// <summary>The card that was opened last: it lies deepest of those face up.</summary>
    public override CardModel? GetTopCard(ColumnModel column)
    {
        var index = column.Cards.FindIndex(card => card.IsOpened);
        return index < 0 ? null : column.Cards[index];
    }

    protected override bool Fits(CardModel? top, CardModel card) => false;
}

/// <summary>A free cell holds one card, and nothing goes on it.</summary>
public sealed class FreeCellRuleProvider(FreeCellData data, GameRules rules)
    : ColumnRuleProvider(ColumnType.FreeCell, rules)
{
    public override CardModel? GetTopCard(ColumnModel column) => null;

    protected override bool Fits(CardModel? top, CardModel card) => top == null && (data.StartRanks & card.Rank) != 0;
}
