/*
 * Checks which moves the hints offer, on small tables written as text. Fill completes a position
 * to ten tableaux, TestTable lays it, and Write turns the hint into a text that can be compared.
 * Hints depend on the positions already seen, so several tests play moves between two questions.
 */
using Corvane.Game.Engine;

namespace Corvane.Tests;

public class HintTests
{
    /// <summary>Moves are written as number of cards, source, target.</summary>
    [Theory]
    [InlineData("8S 7S", "JS TS 9S", "9H", "2:0>1 2:0>2")]
    [InlineData("-KD 9H", "TS", "KD", "1:0>1")]
    [InlineData("8S 7S 6S", "8S", "KD", "")]
    [InlineData("9S 7S 6S", "8S", "KD", "2:0>1")]
    [InlineData("8D 7S", "8D", "KD", "")]
    [InlineData("-8D 7S", "8D", "KD", "1:0>1")]
    public void Runs_that_join_a_suit_come_first_and_idle_shuffles_not_at_all(string first, string second, string third, string expected)
    {
        // Moving 7S from one open 8D to another gains nothing and gives no hint, but taking it off
        // a hidden 8D does.
        var deal = TestTable.Lay(Fill(first, second, third));
        Assert.Equal(expected, Write(deal.Hints.GetHint()));
    }

    [Theory]
    [InlineData("*S 7S 6S", "8S", "2:0>1")]
    [InlineData("*S 7S 6S", "", "2:0>1")]
    public void Cards_that_lie_on_a_joker_are_hinted_without_it(string first, string second, string expected)
    {
        var hint = TestTable.LayWithStock("-2S", Fill(first, second, "KD")).Hints.GetHint();
        Assert.Equal(expected, Write(hint));
        Assert.All(hint.Hints, item => Assert.True(item.Move.Target!.CanMove(item.Move)));
    }

    [Fact]
    public void No_hint_leads_back_but_an_undone_move_is_offered_again()
    {
        var deal = TestTable.Lay(Fill("KD 7S", "8D", "8C"));
        Assert.Equal("1:0>1 1:0>2", Write(deal.Hints.GetHint()));
        deal.Play(deal.Move(0, 1, 1));
        Assert.Equal("1:1>2", Write(deal.Hints.GetHint()));
        // After the undo 1:0>1 leads to a position seen before, yet it must be offered, so undoing
        // has to forget that position.
        deal.Undo();
        Assert.Equal("1:0>1 1:0>2", Write(deal.Hints.GetHint()));
    }

    [Fact]
    public void A_hint_moves_the_cards_that_lie_there_not_their_twins()
    {
        var deal = TestTable.Lay(Fill("8D 7S", "8C 7S", "8H"));
        deal.Hints.GetHint();
        // These three moves swap the two 7S, and the table looks as it did at the first hint. A
        // hint remembered by faces alone would now name the wrong card object.
        deal.Play(deal.Move(0, 1, 2));
        deal.Play(deal.Move(1, 1, 0));
        deal.Play(deal.Move(2, 1, 1));
        Assert.All(deal.Hints.GetHint().Hints, item => Assert.Same(item.Move.Source.TopCard, item.Move.Cards[^1]));
    }

    [Theory]
    [InlineData("-2S", "KD 7S", "", HintType.EmptyColumn)]
    [InlineData("-2S", "KD", "", HintType.OpenCard)]
    [InlineData("-2S", "KD 7S", "KD", HintType.OpenCard)]
    [InlineData("", "KD", "", HintType.NoMoves)]
    [InlineData("", "KD 7S", "KD", HintType.NoMoves)]
    [InlineData("", "KD 7S", "", HintType.NoMoves)]
    public void Without_a_run_to_move_there_is_the_gap_then_the_stock_then_nothing(string stock, string first, string second, HintType expected)
    {
        var deal = TestTable.LayWithStock(stock, Fill(first, second, "KD"));
        var hint = deal.Hints.GetHint();
        Assert.Equal(expected, hint.HintType);
        Assert.Equal(expected == HintType.EmptyColumn ? "1:0>1" : "", Write(hint));
        // Asking twice without a move between gives the same object.
        Assert.Same(hint, deal.Hints.GetHint());
    }

    /// <summary>The first empty column would take any run, but only one of them leads on.</summary>
    [Theory]
    [InlineData("KC 5S", "-KD 9H 7S", "TC", "", "1:1>3")]
    [InlineData("KC 3C", "KS QS JS TS 9S 8S 7S 6S 5S", "4S 3S 2S AS 6H", "", "1:2>3")]
    [InlineData("KC 5S", "-KD 9H 7S", "9C", "", "")]
    public void Without_a_stock_the_last_hint_is_the_shortest_way_to_turn_a_card_or_complete_a_run(
        string first, string second, string third, string fourth, string expected)
    {
        // In the first case 7S goes to the gap, 9H then goes on TC, and the hidden KD can be
        // turned. With 9C instead of TC, 9H has nowhere to go. In the second case 6H makes way for
        // 4S to AS, which complete the run.
        var hint = TestTable.Lay(Fill(first, second, third, fourth)).Hints.GetHint();
        Assert.Equal((expected == "" ? HintType.NoMoves : HintType.GeneralMoves, expected), (hint.HintType, Write(hint)));
    }

    [Fact]
    public void A_deal_goes_on_while_a_way_leads_through_positions_seen_before()
    {
        var deal = TestTable.Lay(Fill("-KD 8H", "9C 8C 7S", "9D"));
        deal.Hints.GetHint();
        deal.Play(deal.Move(1, 1, 0));
        // 7S must go back to 8C, as at the start, before 8H can go on 9D and free the hidden card.
        Assert.Equal("1:0>1", Write(deal.Hints.GetHint()));
    }

    [Fact]
    public async Task A_deal_that_nobody_can_decide_goes_on()
    {
        string[] crossed = ["QS JH TS 9H 8S 7H 6S 5H 4S 3H", "QH JS TH 9S 8H 7S 6H 5S 4H 3S"];
        var deal = TestTable.Lay(Fill([.. crossed, "2D"]));
        // Takes 2D round over both long columns and back to its own, so its next positions have
        // all been seen.
        foreach (var (from, to) in ((int, int)[])[(2, 0), (0, 1), (1, 2)])
        {
            deal.Hints.GetHint();
            deal.Play(deal.Move(from, 1, to));
        }
        Assert.Equal(HintType.BackMoves, deal.Hints.GetHint().HintType);
        // Until the search has ended the hint is only BackMoves, so it must be awaited before
        // asking again.
        await deal.Hints.Search!;
        Assert.Equal("1:2>0 1:2>1", Write(deal.Hints.GetHint()));
        Assert.False(deal.PlayHint());
    }

    /// <summary>
    /// Kings have the highest rank, so the padding finds no higher card to go on.
    /// </summary>
    static string[] Fill(params string[] first) => [.. first, .. Enumerable.Repeat("KD", 10 - first.Length)];

    /// <summary>
    /// Tableau ids begin at 8: one card from id 8 to id 9 is written 1:0&gt;1.
    /// </summary>
    static string Write(HintModel hint) => string.Join(' ', hint.Hints.Select(
        item => $"{item.Move.Count}:{item.Move.Source.Id - 8}>{item.Move.Target!.Id - 8}"));
}
