using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Workshop.Play;

namespace Corvane.Tests;

public class WholeDealTests
{
    static readonly LibraryJsonProvider Json = new();

    [Theory]
    [InlineData(SuitsMode.Suits1)]
    [InlineData(SuitsMode.Suits2)]
    [InlineData(SuitsMode.Suits4)]
    public void Deals_keep_their_cards_saves_and_undo_to_the_last_move(SuitsMode suitsMode)
    {
        for (var seed = 0; seed < 30; seed++)
        {
            var deal = HeadlessDeal.Shuffled(suitsMode, seed);
            var opening = (int[])deal.Game.Cards.Clone();
            var moves = 0;
            while (deal.PlayHint())
            {
                Assert.Equal(104, deal.Game.ColumnProvider.GetColumns().Sum(column => column.CardsCount));
                if (moves++ % 20 == 0)
                    deal = Reload(deal);
            }
            Assert.Equal(deal.IsWon, deal.Game.ColumnProvider.GetColumns(ColumnType.Tableau).All(column => column.CardsCount == 0));

            while (deal.Undo())
                Assert.True(deal.Score.TotalScore >= 0);
            Assert.Equal(opening, deal.Game.Cards);
            Assert.Equal(0, deal.Score.TotalScore);
            Assert.Empty(deal.Game.AppliedScores);
            Assert.Empty(deal.Game.CardsIndexesWithScore);
        }
    }

    /// <summary>Goes on from the saved text, which must save as the same text again.</summary>
    static HeadlessDeal Reload(HeadlessDeal deal)
    {
        var text = Json.ToJson(GameSave.CreateFrom(deal.Game));
        var game = new GameBuilder().FromSave(Json.FromJson<GameSave>(text)).Create();
        var reloaded = new HeadlessDeal(game, new ShuffledDeck(deal.Game.SuitsMode, 0));
        Assert.Equal(text, Json.ToJson(GameSave.CreateFrom(game)));
        return reloaded;
    }
}
