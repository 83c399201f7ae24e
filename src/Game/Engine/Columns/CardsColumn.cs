/*
 * Keeps an ordered pile of cards and their positions in step. Cards enter through Insert and leave
 * through Take, which renumber the pile, and Changed then calls Refresh and raises the count
 * event. Whether a move is allowed is left to the rules; adding checks only for room. Tableau and
 * Waste override the steps in which they differ.
 */
using System.Runtime.InteropServices;

namespace Corvane.Game.Engine;

/// <summary>A column whose top card alone can be taken: a foundation or a free cell.</summary>
public class CardsColumn(int id, ColumnData data, ColumnRuleProvider rules, CorvaneGame game) : ICardsColumn
{
    protected readonly List<Card> PiledCards = [];

    public event Action<int>? OnCardsCountChanged;

    public int Id => id;

    public ColumnType ColumnType => data.ColumnType;

    public IReadOnlyList<Card> Cards => PiledCards;

    public int CardsCount => PiledCards.Count;

    public Card? TopCard => PiledCards.Count > 0 ? PiledCards[^1] : null;

    protected CorvaneGame Game => game;

    protected ColumnRuleProvider Rules => rules;

    public bool AddCard(Card card) => Add(new ReadOnlySpan<Card>(in card)) == 1;

    /// <summary>
    /// The span looks straight into the list, so the list must not change size until the call
    /// returns.
    /// </summary>
    public int AddRange(List<Card> cards) => Add(CollectionsMarshal.AsSpan(cards));

    public bool Remove(Card card)
    {
        if (!Take(card)) return false;
        Changed(-1);
        return true;
    }

    /// <summary>
    /// Cards not found here are skipped, and one event covers the whole move: if two of three are
    /// found, it reports -2.
    /// </summary>
    public void RemoveRange(Move move)
    {
        var taken = 0;
        foreach (var card in move.Cards)
            taken += Take(card) ? 1 : 0;
        Changed(-taken);
    }

    public virtual bool CanTake(Card card) => card == TopCard;

    public virtual Move? GetMove(Card? card)
    {
        // The card is found by its Place alone, so it must lie in this column. In a pile of five,
        // place 3 lifts cards 3 and 4, or just card 3 under ForceAutoSolve.
        if (card == null || card.Place >= PiledCards.Count) return null;
        return new Move(this, game.ForceAutoSolve ? [card] : PiledCards[card.Place..], MoveType.Move);
    }

    public bool CanMove(Move move) => CardsCount + move.Count <= data.MaxCards && rules.CanMove(this, move);

    public bool CanMove(Card card) => rules.CanMove(this, card);

    public bool IsCardCandidate(out CardRank cardRank, out CardSuit cardSuit)
        => rules.IsCardCandidate(this, out cardRank, out cardSuit);

    public virtual List<Card> GetStack()
    {
        // The range is a copy, so reversing it leaves the pile as it was.
        var stack = PiledCards[^GetStackLength()..];
        stack.Reverse();
        return stack;
    }

    public virtual int GetStackLength() => Math.Min(PiledCards.Count, 1);

    protected virtual void Insert(ReadOnlySpan<Card> cards)
    {
        var first = PiledCards.Count;
        PiledCards.AddRange(cards);
        Renumber(first);
    }

    protected virtual bool Take(Card card)
    {
        // Card defines no equality of its own, so this finds the very object, not a twin from
        // another deck.
        var index = PiledCards.LastIndexOf(card);
        if (index < 0) return false;
        PiledCards.RemoveAt(index);
        Renumber(index);
        return true;
    }

    /// <summary>Runs after every change, before the event is raised.</summary>
    protected virtual void Refresh()
    {
    }

    /// <summary>Updates place and column id of the cards from the index up.</summary>
    protected void Renumber(int first)
    {
        for (var i = first; i < PiledCards.Count; i++)
        {
            PiledCards[i].Place = i;
            PiledCards[i].ParentId = id;
        }
    }

    int Add(ReadOnlySpan<Card> cards)
    {
        // Cards beyond the limit are dropped from the end: with 12 of 13 places taken, only the
        // first of three goes in.
        var fitting = cards[..Math.Min(cards.Length, data.MaxCards - PiledCards.Count)];
        Insert(fitting);
        Changed(fitting.Length);
        return fitting.Length;
    }

    void Changed(int difference)
    {
        // Refresh goes first so that listeners see finished state, such as the CanMove flags that
        // Tableau sets there.
        Refresh();
        if (difference != 0) OnCardsCountChanged?.Invoke(difference);
    }
}
