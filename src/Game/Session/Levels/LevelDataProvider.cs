using Corvane.Game.Engine;
using Corvane.Game.Shell;

namespace Corvane.Game.Session;

/// <summary>Takes deals from the shipped levels. Unless a level number is given, the game mode chooses one.</summary>
public sealed class LevelDataProvider(
    DBSpiderRandomLevels levels, Func<int> chooseLevel, Random random, EventManagerCorvane events) : ILevelDataProvider
{
    const int MostTries = 20;

    public int LevelNumber { get; private set; }

    public void SelectRandomLevel() => LevelNumber = chooseLevel();

    public void SetLevelNumber(int levelNum) => LevelNumber = levelNum;

    /// <summary>The cards of the level. When it is damaged, another one with as many suits takes its place.</summary>
    /// <exception cref="InvalidDataException">No level can be read.</exception>
    public List<CardDataModel> GetCards()
    {
        for (var tries = 0; tries < MostTries; tries++)
        {
            var cards = DealText.ParseCards(levels.GetLevel(LevelNumber));
            if (DealText.IsWholeDeck(cards))
            {
                cards.Reverse();
                return cards;
            }
            events.SendGameDataError(ErrorSource.ContentFile, ErrorType.InvalidValue, "level_id", $"level not found id = {LevelNumber}");
            LevelNumber = SpiderLevelsConstants.GetRandomLevel(SpiderLevelsConstants.GetSuits(LevelNumber), random);
        }
        throw new InvalidDataException("The levels of the game can't be read.");
    }
}

/// <summary>The one deal of the tutorial, all spades.</summary>
public sealed class SpiderTutorialLevelDataProvider : ILevelDataProvider
{
    const string Lesson = "a0,20,d0,30,40,50,70,80,10,j0,30,k0,40,60,20,50,90,80,a0,60,70,90,10,j0,k0,d0";
    const string Run = ",k0,d0,j0,10,90,80,70,60,50,40,30,20,a0";
    const int RunsAtHome = 6;

    public int LevelNumber { get; private set; }

    public List<CardDataModel> GetCards()
    {
        var cards = DealText.ParseCards(Lesson + string.Concat(Enumerable.Repeat(Run, RunsAtHome)));
        cards.Reverse();
        return cards;
    }

    public void SelectRandomLevel()
    {
    }

    public void SetLevelNumber(int levelNum) => LevelNumber = levelNum;
}
