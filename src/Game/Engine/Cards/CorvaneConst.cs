using System.Collections.Immutable;
using System.Numerics;

namespace Corvane.Game.Engine;

/// <summary>The ranks and suits of a deck.</summary>
public static class CorvaneConst
{
    public const CardSuit CardSuitAll = BlackCards | RedCards;
    public const CardSuit BlackCards = CardSuit.Spades | CardSuit.Clubs;
    public const CardSuit RedCards = CardSuit.Hearts | CardSuit.Diamonds;

    /// <summary>The thirteen ranks from the ace up; a complete run has as many cards.</summary>
    public static readonly ImmutableArray<CardRank> Ranks = [.. Enumerable.Range(0, 13).Select(i => (CardRank)(1 << i))];

    public static readonly ImmutableArray<CardSuit> Suits = [CardSuit.Spades, CardSuit.Clubs, CardSuit.Hearts, CardSuit.Diamonds];

    public static CardRank AscendingRank(CardRank rank) => (CardRank)((int)rank << 1);

    public static CardRank DescendingRank(CardRank rank) => (CardRank)((int)rank >> 1);

    /// <summary>The place of a single rank in <see cref="Ranks"/>, or -1.</summary>
    public static int GetRankIndex(CardRank rank)
        => BitOperations.IsPow2((int)rank) && rank <= CardRank.K ? BitOperations.Log2((uint)rank) : -1;

    /// <summary>Both suits of the suit's own colour.</summary>
    public static CardSuit ColorOf(CardSuit suit) => (suit & RedCards) != 0 ? RedCards : BlackCards;

    /// <summary>Both suits of the other colour.</summary>
    public static CardSuit OppositeSuit(CardSuit suit) => CardSuitAll ^ ColorOf(suit);
}
