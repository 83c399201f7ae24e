namespace Corvane.Game.Engine;

/// <summary>The shipped levels: a block of ids for each number of suits.</summary>
public static class SpiderLevelsConstants
{
    public const int NumOf1SuitsLevels = 6000;
    public const int NumOf2SuitsLevels = 1822;
    public const int NumOf4SuitsLevels = 781;
    public const int NumOfLevels = NumOf1SuitsLevels + NumOf2SuitsLevels + NumOf4SuitsLevels;

    public static SuitsMode GetSuits(int levelNumber) => levelNumber switch
    {
        <= NumOf1SuitsLevels => SuitsMode.Suits1,
        <= NumOf1SuitsLevels + NumOf2SuitsLevels => SuitsMode.Suits2,
        _ => SuitsMode.Suits4,
    };

    /// <summary>The ids of the block, from the first to the last.</summary>
    public static (int First, int Last) GetLevels(SuitsMode suitsMode) => suitsMode switch
    {
        SuitsMode.Suits1 => (1, NumOf1SuitsLevels),
        SuitsMode.Suits2 => (NumOf1SuitsLevels + 1, NumOf1SuitsLevels + NumOf2SuitsLevels),
        _ => (NumOf1SuitsLevels + NumOf2SuitsLevels + 1, NumOfLevels),
    };

    public static int GetRandomLevel(SuitsMode suitsMode, Random random)
    {
        var (first, last) = GetLevels(suitsMode);
        return random.Next(first, last + 1);
    }

    /// <summary>The block's name in analytics.</summary>
    public static string GetSuitsString(int levelNumber) => $"{(int)GetSuits(levelNumber)}_suits";

    /// <summary>The number of suits in a saved deal.</summary>
    public static SuitsMode GetSuitsModeFromSerializedCards(int[] serializedCards)
        => serializedCards.Select(card => Card.GetCard(card).Suit).Distinct().Count() switch
        {
            2 => SuitsMode.Suits2,
            4 => SuitsMode.Suits4,
            _ => SuitsMode.Suits1,
        };
}
