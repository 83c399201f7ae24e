namespace Corvane.Game.Engine;

/// <summary>Every card of a deal in the order in which it was dealt. A card's index here is what saves and scores know it by.</summary>
public sealed class CardProvider
{
    readonly List<Card> cards = [];

    public int CardsCount => cards.Count;

    /// <summary>The number of cards that are not jokers.</summary>
    public int RegularCardsCount => cards.Count(card => !card.IsJoker);

    public void AddCard(Card card) => cards.Add(card);

    /// <summary>Removes a joker. Jokers come last, so the other cards keep their indices.</summary>
    public void RemoveJoker(Card joker) => cards.Remove(joker);

    public void Clear() => cards.Clear();

    public Card? GetCardAt(int index) => index < cards.Count ? cards[index] : null;

    /// <summary>The card's index, or -1 for a card of another deal.</summary>
    public int GetCardIndex(Card card) => cards.IndexOf(card);

    public int[] Serialize()
    {
        var packed = new int[cards.Count];
        for (var i = 0; i < packed.Length; i++)
            packed[i] = cards[i].GetSerializedData();
        return packed;
    }
}
