/*
 * Plays moves on small laid tables and checks what they do to cards, score, undo history, timer
 * and tutorial. TestTable.Lay builds the deal from one string per tableau; Move picks source, card
 * count and target by tableau index, Play carries it out and Undo takes back the latest step. Game
 * columns have their own ids, with foundations from 0, tableaux from 8 and the stock at 18. The
 * tutorial tests build their own controllers over the same deal, with the Tutorial record deciding
 * which columns are open.
 */
using Corvane.Game.Engine;

namespace Corvane.Tests;

public class MoveTests
{
    [Fact]
    public void A_card_earns_once_by_joining_its_suit_and_again_after_an_undo()
    {
        // Both targets are an 8H, so the second move joins the suit again but earns nothing: the
        // total stays at the 2 points of the first.
        var deal = TestTable.Lay("9C 7H", "8H", "8H");
        Assert.True(Played(0, 1).ScoreApplied);
        Assert.False(Played(1, 2).ScoreApplied);
        Assert.Equal(2, deal.Score.TotalScore);

        deal.Undo();
        deal.Undo();
        Assert.Equal(0, deal.Score.TotalScore);
        // Undo must also clear the mark that the 7H has earned, or this move would score nothing.
        Assert.True(Played(0, 2).ScoreApplied);

        Move Played(int from, int to)
        {
            var move = deal.Move(from, 1, to);
            deal.Play(move);
            return move;
        }
    }

    [Fact]
    public void A_move_that_is_made_again_earns_nothing_and_its_undo_takes_nothing()
    {
        var deal = TestTable.Lay("9C 7H", "8H");
        var move = deal.Move(0, 1, 1);
        deal.Play(move);
        deal.Play(deal.Move(1, 1, 0));
        // This is the same move object as the first, played again after the card went back. Its
        // undo must leave the 2 points and the scored card's index, because both belong to the
        // first playing, which still stands.
        deal.Play(move);
        deal.Undo();
        Assert.Equal(2, deal.Score.TotalScore);
        Assert.Single(deal.Game.CardsIndexesWithScore);
    }

    [Fact]
    public void A_move_turns_up_the_card_that_it_uncovers_and_its_undo_turns_it_down()
    {
        var deal = TestTable.Lay("-KD 9S 8S", "TH");
        var move = deal.Move(0, 2, 1);
        deal.Play(move);
        Assert.Equal(("KD", "TH 9S 8S"), (deal.Read(0), deal.Read(1)));
        // The 9S on the TH joins no suit and scores 0; the 5 points come from turning up the KD.
        Assert.Equal((0, 5, 5), (move.Score, move.AdditionalScore, deal.Score.TotalScore));

        deal.Undo();
        Assert.Equal(("-KD 9S 8S", "TH"), (deal.Read(0), deal.Read(1)));
        // The undo takes the points back but counts as a move itself, which makes 2.
        Assert.Equal((0, 2), (deal.Score.TotalScore, deal.Game.Stats.MovesCount));
    }

    [Fact]
    public void The_stock_deals_a_card_to_each_tableau_from_its_top_and_takes_them_back()
    {
        var deal = TestTable.LayWithStock("-2C -3C -4C -5S", "6S", "6S", "KH", "KH", "KH", "KH", "KH", "KH", "KH", "KH");
        var stock = deal.Game.ColumnProvider.GetColumn(18);
        deal.Play(stock.GetMove(null)!);

        // Dealing starts with the last card written: 5S, 4C, 3C, 2C go to tableaux 0 to 3 and
        // tableau 4 gets none. Only the 5S meets its own suit, which explains the 2 points.
        Assert.Equal(["6S 5S", "6S 4C", "KH 3C", "KH 2C", "KH"], Enumerable.Range(0, 5).Select(deal.Read));
        Assert.Equal((0, 2), (stock.CardsCount, deal.Score.TotalScore));
        // An empty stock still returns a move, but one without cards.
        Assert.Empty(stock.GetMove(null)!.Cards);

        deal.Undo();
        Assert.Equal("-2C -3C -4C -5S", string.Join(' ', stock.Cards.Select(TestTable.Write)));
        Assert.Equal(0, deal.Score.TotalScore);
        Assert.Empty(deal.Game.CardsIndexesWithScore);
    }

    [Fact]
    public void A_completed_run_goes_home_by_itself_without_counting_as_a_move()
    {
        const string almost = "-5H KS QS JS TS 9S 8S 7S 6S 5S 4S 3S 2S";
        // Twelve spades lie on a closed 5H, so the dealt AS completes a run of 13 and sets off the
        // automatic move to foundation 0.
        var deal = TestTable.LayWithStock("-AS", almost);
        deal.Play(deal.Game.ColumnProvider.GetColumn(18).GetMove(null)!);

        Assert.Equal("5H", deal.Read(0));
        Assert.Equal("AS", TestTable.Write(deal.Game.ColumnProvider.GetColumn(0).Cards[0]));
        // The 107 points are 2 for the ace joining its suit and 105 for the automatic move, of
        // which 5 are for turning up the 5H.
        Assert.Equal((1, 107), (deal.Game.Stats.MovesCount, deal.Score.TotalScore));

        // The automatic move is an undo step of its own. The first undo brings back the run with
        // its ace and leaves the move count at 1; the second returns the ace to the stock.
        deal.Undo();
        Assert.Equal(almost + " AS", deal.Read(0));
        Assert.Equal((1, 2), (deal.Game.Stats.MovesCount, deal.Score.TotalScore));
        deal.Undo();
        Assert.Equal(almost, deal.Read(0));
        Assert.Equal(0, deal.Score.TotalScore);
    }

    [Theory]
    [InlineData("7S", "9H 8S", "8D", 1)]
    [InlineData("7S", "8D", "TS 9S 8S", 2)]
    [InlineData("7S", "KD", "8D", 2)]
    [InlineData("7S", "", "", 1)]
    [InlineData("7S", "KD", "KD", -1)]
    public void A_tapped_card_goes_where_its_suit_grows_longest_or_to_the_nearest_gap(string from, string first, string second, int target)
    {
        // Seven kings fill the remaining tableaux. A 7S fits none of them, so only the first two
        // columns can be chosen.
        string[] rest = ["KD", "KD", "KD", "KD", "KD", "KD", "KD"];
        var deal = TestTable.Lay([from, first, second, .. rest]);
        // A target of -1 stands for no place to go, where FindTarget must return null.
        var expected = target < 0 ? null : deal.Tableau(target);
        Assert.Same(expected, deal.Controller.FindTarget(deal.Move(0, 1, 0)));
    }

    [Fact]
    public void A_joker_lands_on_the_shortest_tableau_and_forgets_what_was_played()
    {
        var deal = TestTable.Lay("KD QD 5S", "KH", "KC", "6S QD", "KD QD", "KD QD", "KD QD", "KD QD", "KD QD", "KD QD");
        // Gives the history a move to lose; without it, the failing Undo at the end would prove
        // nothing.
        deal.Play(deal.Move(0, 1, 3));
        var joker = deal.Controller.CreateJoker()!;

        // Tableaux 1 and 2 both hold a single card, and the tie goes to the first.
        Assert.Same(joker, deal.Tableau(1).TopCard);
        Assert.True(joker.IsOpened);
        Assert.False(deal.Undo());
    }

    [Fact]
    public void The_offer_to_finish_alone_comes_once_when_every_tableau_is_one_run()
    {
        var deal = TestTable.Lay("9D 5S", "6S", "KC QC");
        var offers = new List<bool>();
        deal.Controller.OnAutoSolveStateChanged += offers.Add;
        // Moving the 5S leaves 9D, 6S 5S and KC QC, each a single run, so the offer comes now. The
        // next move keeps it that way and raises no second event.
        deal.Play(deal.Move(0, 1, 1));
        deal.Play(deal.Move(0, 1, 3));
        Assert.Equal([true], offers);
        // The first undo still leaves single runs. Only the second puts the 5S back on the 9D and
        // withdraws the offer, so the event marks changes, not moves.
        deal.Undo();
        deal.Undo();
        Assert.Equal([true, false], offers);
    }

    [Fact]
    public void A_tutorial_opens_only_the_columns_of_its_step()
    {
        // The 7S fits the 8S as well as the 8D, so a refusal can only come from the lock on the
        // column.
        var deal = TestTable.Lay("KD 7S", "8S", "8D");
        var tutorial = new Tutorial(Source: deal.Tableau(0), Target: deal.Tableau(2));
        var controller = new SpiderTutorialCoreGameController(deal.Game, new NoScore(), new ScoringConfigs(), deal, deal, tutorial);
        Assert.Equal([true, false], new[] { 0, 1 }.Select(i => controller.CanTakeCard(deal.Tableau(i).TopCard!)));
        Assert.Equal([false, true], new[] { 1, 2 }.Select(i => controller.CanMove(deal.Move(0, 1, i), deal.Tableau(i))));

        // A move to a locked column must change neither the cards nor the step count.
        controller.ApplyMove(deal.Move(0, 1, 1));
        Assert.Equal(("8S", 0), (deal.Read(1), tutorial.Steps));
        controller.ApplyMove(deal.Move(0, 1, 2));
        Assert.Equal(("8D 7S", 1), (deal.Read(2), tutorial.Steps));
    }

    [Theory]
    [InlineData(0, false, true)]
    [InlineData(1, true, false)]
    public void In_a_tutorial_a_run_goes_home_only_while_the_column_of_the_last_move_is_open(int open, bool byTarget, bool bySource)
    {
        var deal = TestTable.Lay("KD", "KS QS JS TS 9S 8S 7S 6S 5S 4S 3S 2S AS");
        // The last move is only handed to GetAutoMove, not played. The Spider controller asks
        // whether its target, tableau 1, is open as a source; the Klondike one asks about its
        // source, tableau 0. Opening one of the two therefore lets just one controller send the
        // run home.
        var (last, tutorial) = (deal.Move(0, 1, 1), new Tutorial(Source: deal.Tableau(open), Target: deal.Tableau(1)));
        var spider = new SpiderTutorialCoreGameController(deal.Game, new NoScore(), new ScoringConfigs(), deal, deal, tutorial);
        var klondike = new TutorialCoreGameController(deal.Game, new NoScore(), new ScoringConfigs(), deal, deal, tutorial);
        Assert.Equal((byTarget, bySource), (spider.GetAutoMove(last) != null, klondike.GetAutoMove(last) != null));
    }

    [Fact]
    public void The_clock_counts_whole_seconds_and_stands_still_when_paused_or_finished()
    {
        var deal = TestTable.Lay("KS");
        var heard = new List<int>();
        deal.Controller.OnSecondsChanged += heard.Add;
        // Each tick passes one more whole second, at 1.02 and then 2.04.
        deal.Controller.Tick(1.02f);
        deal.Controller.Tick(1.02f);
        deal.Controller.PauseTimer();
        deal.Controller.Tick(1.02f);
        // The pause is lifted first, so that the finished state alone has to stop the last tick.
        deal.Controller.UnPauseTimer();
        deal.Game.ChangeState(GameState.Finished);
        deal.Controller.Tick(1.02f);
        Assert.Equal([1, 2], heard);
    }

    /// <summary>
    /// Opens one source and one target. Columns are compared by reference, so they must come from
    /// the same deal as the moves.
    /// </summary>
    sealed record Tutorial(ICardsColumn Source, ICardsColumn Target) : ITutorialGuide
    {
        public int Steps { get; private set; }

        public bool SourceColumnLocked(ICardsColumn column) => column != Source;

        public bool TargetColumnLocked(ICardsColumn column) => column != Target;

        public void StepTutorial() => Steps++;
    }
}
