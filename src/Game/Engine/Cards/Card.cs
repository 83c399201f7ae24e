namespace Corvane.Game.Engine;

/// <summary>One card of a deal. It stays the same object while the deal lasts.</summary>
public sealed class Card(CardSuit suit, CardRank rank) : IComparable<Card>
{
    const int RankOffset = 4;
    const int ParentIdOffset = 17;
    const int PlaceOffset = 22;
    const int IsOpenedOffset = 31;

    public CardSuit Suit { get; } = suit;

    public CardRank Rank { get; } = rank;

    /// <summary>The wild card. It always lies face up.</summary>
    public bool IsJoker => Rank == CardRank.Joker;

    /// <summary>The card's index in its column, 0 at the bottom.</summary>
    public int Place { get; set; }

    /// <summary>The id of the column that holds the card.</summary>
    public int ParentId { get; set; }

    public bool IsOpened { get => field || IsJoker; set; }

    /// <summary>Whether the card lies in the run on top of its tableau.</summary>
    public bool CanMove { get; set; } = true;

    /// <summary>The card's face as rules and hint searches judge it.</summary>
    public CardModel Model => new(Suit, Rank, IsOpened);

    /// <summary>Suit, rank, column, place and face in one number, as saved games keep it.</summary>
    public int GetSerializedData()
        => GetCardViewHash() | ParentId << ParentIdOffset | Place << PlaceOffset | (IsOpened ? 1 : 0) << IsOpenedOffset;

    /// <summary>Returns a number that is the same for all cards of this suit and rank.</summary>
    public int GetCardViewHash() => GetCardViewHash(Suit, Rank);

    public static int GetCardViewHash(CardSuit suit, CardRank rank) => (int)suit | (int)rank << RankOffset;

    public static Card GetCard(int cardData) => new((CardSuit)(cardData & 15), (CardRank)(cardData >> RankOffset & 0x1FFF))
    {
        ParentId = cardData >> ParentIdOffset & 31,
        Place = cardData >> PlaceOffset & 511,
        IsOpened = cardData < 0,
    };

    /// <summary>Orders by rank alone.</summary>
    public int CompareTo(Card? other) => Rank.CompareTo(other?.Rank ?? CardRank.None);

    public override string ToString()
        => $$"""{suit: "{{Suit}}", value: "{{Rank}}", position: "{{Place}}", parentId: "{{ParentId}}", isOpened: "{{IsOpened}}"}""";
}
