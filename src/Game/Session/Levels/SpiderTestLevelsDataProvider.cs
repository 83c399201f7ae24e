using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>A fixed deal for each number of suits, for developers: eight unshuffled runs, the suits in turn.</summary>
public sealed class SpiderTestLevelsDataProvider(ISuitsModeProvider modeProvider) : ILevelDataProvider
{
    const string Run = "a234567891jdk";

    /// <summary>The first level with as many suits, since a deal takes its suits from its level number.</summary>
    public int LevelNumber => SpiderLevelsConstants.GetLevels(modeProvider.SuitsMode).First;

    public List<CardDataModel> GetCards()
    {
        var suits = modeProvider.SuitsMode switch
        {
            SuitsMode.Suits2 => "01010101",
            SuitsMode.Suits4 => "02130213",
            _ => "00000000",
        };
        var cards = DealText.ParseCards(string.Join(',', suits.SelectMany(suit => Run.Select(rank => $"{rank}{suit}"))));
        cards.Reverse();
        return cards;
    }

    public void SelectRandomLevel()
    {
    }

    public void SetLevelNumber(int levelNum)
    {
    }
}
