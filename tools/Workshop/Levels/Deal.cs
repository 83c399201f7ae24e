using System.Text;

namespace Corvane.Workshop.Levels;

/// <summary>One shuffled pack of 104 cards, in the order in which they are dealt.</summary>
/// <param name="Suits">How many suits the pack has: 1, 2 or 4.</param>
/// <param name="Cards">A card is its rank, 1 to 13, plus 16 times its suit.</param>
sealed record Deal(int Suits, byte[] Cards)
{
    const string Ranks = "?a234567891jdk";

    /// <summary>Shuffles a pack; the same seed gives the same cards on every machine.</summary>
    public static Deal Shuffle(int suits, ulong seed)
    {
        var random = new Dice(seed);
        var cards = new byte[104];
        for (var i = 0; i < cards.Length; i++)
            cards[i] = (byte)(i % 13 + 1 + 16 * (i / 13 % suits));
        for (var i = cards.Length - 1; i > 0; i--)
        {
            var j = random.Next(i + 1);
            (cards[i], cards[j]) = (cards[j], cards[i]);
        }
        return new Deal(suits, cards);
    }

    /// <summary>The text that the level database keeps: two characters a card, the last card dealt first.</summary>
    public override string ToString()
    {
        var text = new StringBuilder(Cards.Length * 3);
        for (var i = Cards.Length - 1; i >= 0; i--)
            text.Append(Ranks[Cards[i] & 15]).Append(Cards[i] >> 4).Append(i > 0 ? "," : "");
        return text.ToString();
    }
}
