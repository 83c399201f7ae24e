namespace Corvane.Game.Engine;

/// <summary>Says which cards a game is played with.</summary>
public sealed class CardDeckConfigProvider(GameRules rules)
{
    public int DecksCount => rules.DecksCount;

    public IEnumerable<CardSuit> GetSuits() => CorvaneConst.Suits.Where(suit => rules.Suits.HasFlag(suit));

    public IEnumerable<CardRank> GetRanks() => CorvaneConst.Ranks;
}
