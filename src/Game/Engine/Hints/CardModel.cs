namespace Corvane.Game.Engine;

/// <summary>A card as the hint search sees it. Two are equal when rank and suit agree, however they lie.</summary>
public readonly record struct CardModel(CardSuit Suit, CardRank Rank, bool IsOpened)
{
    public bool IsJoker => Rank == CardRank.Joker;

    public bool Equals(CardModel other) => Rank == other.Rank && Suit == other.Suit;

    public override int GetHashCode() => Card.GetCardViewHash(Suit, Rank);

    public override string ToString() => $"Suit = {Suit}, Rank = {Rank}, IsOpened = {IsOpened}";
}
