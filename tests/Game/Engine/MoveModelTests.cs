/*
 * Checks how moves are compared, chained and written to the log. Plain models come from the Move
 * helper, which parses a card string, while the test of meeting columns takes live moves from a
 * laid table. Comparison goes by column ids and by the suit, rank and openness of the cards.
 */
using Corvane.Game.Engine;

namespace Corvane.Tests;

public class MoveModelTests
{
    [Theory]
    [InlineData(1, 2, "7H 6H", true, false)]
    [InlineData(2, 1, "7H 6H", false, true)]
    [InlineData(2, 3, "7H 6H", false, false)]
    [InlineData(2, 1, "7H", false, false)]
    [InlineData(2, 1, "7H 6S", false, false)]
    [InlineData(2, 1, "7H -6H", false, false)]
    public void A_move_is_repeated_or_reversed_only_by_the_very_same_cards(int source, int target, string cards, bool isEqual, bool isReverse)
    {
        // The fixed move goes from 1 to 2. A repeat needs the same ends and a reversal needs them
        // swapped, and in both the cards must match: a missing 6H, a 6S or a closed 6H breaks it.
        var (move, other) = (Move(1, 2, "7H 6H"), Move(source, target, cards));
        Assert.Equal((isEqual, isReverse), (move.IsEqual(other), move.IsReverse(other)));
    }

    [Fact]
    public void Moves_meet_at_a_column_but_not_at_a_target_that_is_still_open()
    {
        var deal = TestTable.Lay("7H", "8H", "8S");
        var (first, second, open) = (deal.Move(0, 1, 1), deal.Move(1, 1, 2), deal.Tableau(0).GetTopMove(1));
        Assert.Equal((true, false), (second.IsSourceTargetForOtherMove(first), first.IsSourceTargetForOtherMove(second)));
        Assert.Equal((true, false), (first.IsTargetTargetForOtherMove(deal.Move(2, 1, 1)), first.IsTargetTargetForOtherMove(second)));
        // Two moves without a target both print -1, yet that must not count as a shared column.
        Assert.False(open.IsTargetTargetForOtherMove(open));
        Assert.Equal("cards count = 1, source id = 8, target id = -1", $"{open}");
    }

    [Fact]
    public void The_copy_of_a_chain_keeps_its_moves_and_lists_them_for_the_log()
    {
        var chain = new HintMovesChain { Moves = [Move(1, 2, "7H -6H")] };
        var copy = HintMovesChain.Clone(chain);
        // The cards are emptied before the list of moves, while Moves[0] can still be reached. The
        // copy passes only if it owns both its moves and their card lists.
        chain.Moves[0].Cards.Clear();
        chain.Moves.Clear();

        // The text is split at a bare line feed, so a carriage return in the log would fail the
        // comparison.
        Assert.Equal(
            [
                "HasMoves = True, Length = 1, LastMoveIndex = 0", "Moves:", "index = 0, HintType = GeneralMoves",
                "<color=yellow>Source = 1</color>", "<color=green>Target = 2</color>", "CardModels: ",
                "index = 0, Suit = Hearts, Rank = R7, IsOpened = True", "index = 1, Suit = Hearts, Rank = R6, IsOpened = False",
            ],
            $"{copy}".Split('\n'));
    }

    static MoveModel Move(int source, int target, string cards) => new(source, target, [.. cards.Split(' ').Select(card => TestTable.Card(card).Model)]);
}
