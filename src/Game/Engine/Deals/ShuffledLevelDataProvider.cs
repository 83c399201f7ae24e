namespace Corvane.Game.Engine;

/// <summary>Deals for rules that have no shipped levels: the number of a level decides how the deck is shuffled.</summary>
public sealed class ShuffledLevelDataProvider(CardDeckConfigProvider deck, Random random) : ILevelDataProvider
{
    const int LastLevel = 9999;

    public int LevelNumber { get; private set; }

    public List<CardDataModel> GetCards()
    {
        CardDataModel[] cards =
        [
            .. from _ in Enumerable.Range(0, deck.DecksCount)
               from suit in deck.GetSuits()
               from rank in deck.GetRanks()
               select new CardDataModel(suit, rank),
        ];
        new Random(LevelNumber).Shuffle(cards);
        return [.. cards];
    }

    public void SelectRandomLevel() => LevelNumber = random.Next(1, LastLevel + 1);

    public void SetLevelNumber(int levelNum) => LevelNumber = levelNum;
}
