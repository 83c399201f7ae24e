namespace Corvane.Game.Engine;

/// <summary>Deals as text: two characters for each card, its rank and its suit, with commas between them.</summary>
public static class DealText
{
    /// <summary>Reads the cards in the text's order. A token that isn't two characters long is no card.</summary>
    public static List<CardDataModel> ParseCards(string text)
    {
        var cards = new List<CardDataModel>();
        foreach (var range in text.AsSpan().Split(','))
        {
            if (text.AsSpan(range) is [var rank, var suit])
                cards.Add(new CardDataModel(GetSuit(suit), GetRank(rank)));
        }
        return cards;
    }

    /// <summary>Orders a deck by the text: entry i is its card with the face of token i, or null when it has none.</summary>
    public static List<Card?> ParseCards(List<Card> cards, string text) =>
        ParseCards(text).ConvertAll(face => cards.Find(card => card.Suit == face.CardSuit && card.Rank == face.CardRank));

    /// <summary>Whether these are the two decks of Spider: 104 cards, eight of each rank, all suits alike.</summary>
    public static bool IsWholeDeck(IReadOnlyCollection<CardDataModel> cards)
    {
        var suits = cards.Select(card => card.CardSuit).Distinct().Count();
        return cards.Count == 104 && suits is 1 or 2 or 4 && cards.CountBy(card => card).All(kind => kind.Value == 8 / suits);
    }

    static CardSuit GetSuit(char suit) => suit switch
    {
        '1' => CardSuit.Diamonds,
        '2' => CardSuit.Hearts,
        '3' => CardSuit.Clubs,
        _ => CardSuit.Spades,
    };

    static CardRank GetRank(char rank) => rank switch
    {
        >= '2' and <= '9' => CorvaneConst.Ranks[rank - '1'],
        '1' => CardRank.R10,
        'j' => CardRank.J,
        'd' => CardRank.Q,
        'k' => CardRank.K,
        _ => CardRank.A,
    };
}
