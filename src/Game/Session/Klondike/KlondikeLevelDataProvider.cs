using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>Takes Klondike deals from a database.</summary>
/// <param name="levels">The database.</param>
/// <param name="chooseLevel">The game mode's choice of a level.</param>
/// <param name="day">The day whose deal is played, in a daily challenge.</param>
public sealed class KlondikeLevelDataProvider(KlondikeLevels levels, Func<int> chooseLevel, DateTime? day = null) : ILevelDataProvider
{
    public int LevelNumber { get; private set; }

    public void SelectRandomLevel() => LevelNumber = chooseLevel();

    public void SetLevelNumber(int levelNum) => LevelNumber = levelNum;

    public List<CardDataModel> GetCards()
    {
        (var text, LevelNumber) = day is { } date ? levels.GetDailyChallenge(date) : (levels.GetRandomLevel(LevelNumber), LevelNumber);
        var cards = DealText.ParseCards(text);
        cards.Reverse();
        return cards;
    }
}
