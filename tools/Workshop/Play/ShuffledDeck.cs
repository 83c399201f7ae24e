/*
 * Builds eight full runs of cards in the suits that the mode allows and shuffles them with a
 * generator made anew from the seed at each call.
 */
using Corvane.Game.Engine;

namespace Corvane.Workshop.Play;

/// <summary>The two decks of Spider, shuffled: the same seed gives the same deal.</summary>
public sealed class ShuffledDeck(SuitsMode suitsMode, int seed) : ILevelDataProvider
{
    public int LevelNumber { get; private set; }

    public List<CardDataModel> GetCards()
    {
        // The mode's value is the number of suits: at 2, the runs take suits 0, 1, 0, 1 and so on,
        // four runs each.
        var runs = Enumerable.Range(0, 8).Select(run => CorvaneConst.Suits[run % (int)suitsMode]);
        var cards = runs.SelectMany(suit => CorvaneConst.Ranks.Select(rank => new CardDataModel(suit, rank))).ToArray();
        new Random(seed).Shuffle(cards);
        return [.. cards];
    }

    /// <summary>
    /// The number has no influence on GetCards, which reads only the mode and the seed.
    /// </summary>
    public void SelectRandomLevel() => LevelNumber = suitsMode switch
    {
        SuitsMode.Suits1 => 1,
        SuitsMode.Suits2 => SpiderLevelsConstants.NumOf1SuitsLevels + 1,
        _ => SpiderLevelsConstants.NumOfLevels,
    };

    public void SetLevelNumber(int levelNum) => LevelNumber = levelNum;
}
