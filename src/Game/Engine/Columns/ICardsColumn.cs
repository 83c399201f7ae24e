namespace Corvane.Game.Engine;

/// <summary>A pile of cards on the table.</summary>
public interface ICardsColumn
{
    /// <summary>Raised with the number of cards added (positive) or removed (negative).</summary>
    event Action<int>? OnCardsCountChanged;

    /// <summary>The column's number in its deal, from 0. Saved cards and moves know it by this.</summary>
    int Id { get; }

    ColumnType ColumnType { get; }

    /// <summary>The cards from the bottom up.</summary>
    IReadOnlyList<Card> Cards { get; }

    int CardsCount { get; }

    Card? TopCard { get; }

    /// <summary>Puts the card on top, unless the column is full.</summary>
    bool AddCard(Card card);

    /// <summary>Puts on as many of the cards as there is room for, and returns how many.</summary>
    int AddRange(List<Card> cards);

    bool Remove(Card card);

    void RemoveRange(Move move);

    /// <summary>Whether a player may lift the card, with those above it.</summary>
    bool CanTake(Card card);

    /// <summary>The move that lifting the card begins, still without a target.</summary>
    Move? GetMove(Card? card);

    /// <summary>Whether a player may drop the move here.</summary>
    bool CanMove(Move move);

    /// <summary>Whether the card fits here by the stacking rules alone, also for moves that the game makes.</summary>
    bool CanMove(Card card);

    /// <inheritdoc cref="ColumnRuleProvider.IsCardCandidate"/>
    bool IsCardCandidate(out CardRank cardRank, out CardSuit cardSuit);

    /// <summary>The run on top, listed from the top card down.</summary>
    List<Card> GetStack();

    int GetStackLength();
}
