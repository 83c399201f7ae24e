/*
 * Lays small tables from card codes and checks which hint key is found for a refused move, or null
 * where there is nothing to explain.
 */
using Corvane.Game.Engine;
using Corvane.Game.Screen;

namespace Corvane.Tests;

public class BrokenRuleTests
{
    /// <summary>The cards of the first pile are refused by a column: 8 is the first tableau, 0 a foundation, 18 the stock.</summary>
    [Theory]
    [InlineData("5S", "KS", 9, "hint_tableau_order")]
    [InlineData("5S", "6H", 9, "hint_red_and_black_suits")]
    [InlineData("5S", "", 9, "hint_empty_columns")]
    [InlineData("*S 5S", "6S", 9, "hint_joker_not_movable_by_stack")]
    [InlineData("5S", "KS", 8, null)]
    [InlineData("5S", "KS", 0, "hint_foundation_error")]
    [InlineData("AS", "KS", 0, "hint_foundation_piles_order")]
    [InlineData("*S", "KS", 0, "hint_joker_not_movable_to_foundations")]
    [InlineData("5S", "KS", 18, null)]
    public void Each_refusal_names_its_rule(string moved, string lying, int target, string? key)
    {
        var deal = TestTable.Lay(moved, lying);
        var pile = deal.Tableau(0);
        // The whole pile moves, so "*S 5S" is judged as a stack with a joker. Target 8 is the
        // pile's own column, which gives no hint.
        Assert.Equal(key, BrokenRule.Find(new Move(pile, [.. pile.Cards], MoveType.Move), deal.Game.ColumnProvider.GetColumn(target)));
    }

    [Fact]
    public void A_stock_that_gives_nothing_says_why()
    {
        var stock = TestTable.Lay("5S").Game.ColumnProvider.GetColumns(ColumnType.Waste)[0];
        // There is no move to judge, so null is passed and the column, here the waste, decides
        // alone.
        Assert.Equal("hint_only_one_pass_waste_pile", BrokenRule.Find(null, stock));
    }
}
