namespace Corvane.Game.Engine;

/// <summary>The deal of the Klondike tutorial, on which the moves of <see cref="KlondikeTutorial"/> can be made.</summary>
public sealed class TutorialData : ILevelDataProvider
{
    /// <summary>The stock from its bottom up, then the tableaux from the last to the first, each from its top down.</summary>
    const string Level =
        "93,82,10,12,40,51,60,71,80,43,53,63,73,83,30,a0,20,a1,21,31,42,52,62,72,"
        + "a3,41,d1,92,j1,j2,91,32,50,j0,13,j3,d3,23,61,11,d0,d2,22,70,90,k3,33,81,k1,a2,k2,k0";

    public int LevelNumber => 0;

    /// <summary>Returns the given deck in the order of the deal's text; null stands for a card that it lacks.</summary>
    public static List<Card?> GetLevel(List<Card> cards) => DealText.ParseCards(cards, Level);

    public List<CardDataModel> GetCards() => [.. Enumerable.Reverse(DealText.ParseCards(Level))];

    public void SelectRandomLevel()
    {
    }

    public void SetLevelNumber(int levelNum)
    {
    }
}
