namespace Corvane.Game.Engine;

/// <summary>The deal of the Klondike tutorial, on which the moves of <see cref="KlondikeTutorial"/> can be made.</summary>
public sealed class TutorialData : ILevelDataProvider
{
    /// <summary>The stock from its bottom up, then the tableaux from the last to the first, each from its top down.</summary>
    const string Level =
        "83,42,62,31,52,93,63,40,80,a1,51,12,43,20,21,53,71,a0,72,30,60,82,10,73,"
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
