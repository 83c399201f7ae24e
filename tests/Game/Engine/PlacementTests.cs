/*
 * Checks which cards may be taken and where they may be put, by asking the controller and the
 * columns of a laid table. Placing goes by rank and ignores suit, while a run that can be lifted
 * needs one suit; a joker fits in both. Foundations are filled only by the automatic move that
 * follows a played move.
 */
namespace Corvane.Tests;

public class PlacementTests
{
    [Theory]
    [InlineData("7H", 1, "8S", true)]
    [InlineData("7H", 1, "9H", false)]
    [InlineData("7H", 1, "", true)]
    [InlineData("8S 7S", 2, "9D", true)]
    [InlineData("*H", 1, "2C", true)]
    [InlineData("2C", 1, "*H", true)]
    [InlineData("9S *H", 2, "TS", false)]
    public void A_move_goes_onto_a_card_one_higher_or_an_empty_tableau(string from, int count, string to, bool expected)
    {
        var deal = TestTable.Lay(from, to);
        Assert.Equal(expected, deal.Controller.CanMove(deal.Move(0, count, 1), deal.Tableau(1)));
    }

    [Fact]
    public void Players_move_nothing_to_or_from_a_foundation()
    {
        var deal = TestTable.Lay("AS", "KS QS JS TS 9S 8S 7S 6S 5S 4S 3S 2S");
        var foundation = deal.Game.ColumnProvider.GetColumn(0);
        Assert.False(deal.Controller.CanMove(deal.Move(0, 1, 1), foundation));

        // Completes the run, which then goes home by itself; the foundation now has a top card to
        // try to take.
        deal.Play(deal.Move(0, 1, 1));

        Assert.Equal(13, foundation.CardsCount);
        Assert.False(deal.Controller.CanTakeCard(foundation.TopCard!));
    }

    [Theory]
    [InlineData("-KH 9S 8S", 2)]
    [InlineData("9S 8H", 1)]
    [InlineData("-9S 8S", 1)]
    [InlineData("9S *H 3C", 3)]
    [InlineData("", 0)]
    public void Only_the_run_on_top_can_be_taken(string cards, int length)
    {
        var tableau = TestTable.Lay(cards).Tableau(0);
        // Three answers must agree: the column's run length, the cards' own CanMove and the
        // column's CanTake. A closed card or a change of suit ends the run, while a joker links
        // its neighbours, so "9S *H 3C" counts 3.
        Assert.Equal(length, tableau.GetStackLength());
        Assert.Equal(length, tableau.Cards.Count(card => card.CanMove));
        Assert.Equal(length, tableau.Cards.Count(tableau.CanTake));
    }

    [Fact]
    public void A_run_longer_than_a_foundation_leaves_the_rest_behind()
    {
        var deal = TestTable.Lay("*H KS QS JS TS 9S 8S 7S 6S 5S 4S 3S 2S", "AS");
        deal.Play(deal.Move(1, 1, 0));

        Assert.Equal("*H", deal.Read(0));
        Assert.Equal(13, deal.Game.ColumnProvider.GetColumn(0).CardsCount);
        // One undo brings back the 13 cards only. The AS stays on the run, as its own move is a
        // separate step.
        Assert.True(deal.Undo());
        Assert.Equal("*H KS QS JS TS 9S 8S 7S 6S 5S 4S 3S 2S AS", deal.Read(0));
    }
}
