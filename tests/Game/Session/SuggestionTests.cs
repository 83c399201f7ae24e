/*
 * Tests how hints are found, lit up and animated. The test class itself plays the highlights and
 * the hint cards: the controllers call back into it, and it records lit columns, calls and copies
 * in lists that the tests compare. Lay builds a deal from card texts and joins a HintController to
 * it, and the timed tests then move the host's clock forward. The test framework makes a new
 * instance for each case, so the lists start empty.
 */
using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Workshop.Play;

namespace Corvane.Tests;

public sealed class SuggestionTests : IColumnHighlights, IHintCards, IDisposable
{
    readonly WholeGame game = new();
    readonly List<int> lit = [];
    readonly List<string> calls = [];
    readonly List<SceneObject> copies = [];

    public void Dispose() => game.Dispose();

    /// <summary>
    /// With 8S and 6S nothing fits, so the end is told. A card in the stock, a 7S that fits on 8S,
    /// or a whole run from king to ace each count as something left.
    /// </summary>
    [Theory]
    [InlineData("", 1, "8S", "6S")]
    [InlineData("KS", 0, "8S", "6S")]
    [InlineData("", 0, "8S", "7S")]
    [InlineData("", 0, "KS QS JS TS 9S 8S 7S 6S 5S 4S 3S 2S AS", "6S")]
    public void The_end_of_a_deal_is_told_once_and_only_when_nothing_is_left(string stock, int expected, params string[] tops)
    {
        // Five columns of each kind fill all ten, as an empty column would offer a move of its
        // own. UpdateHints then runs twice to show that the event isn't repeated.
        var (_, hints) = Lay(stock, [.. Enumerable.Repeat(tops[0], 5), .. Enumerable.Repeat(tops[1], 5)]);
        var told = 0;
        hints.NoMoreMovesStage += () => told++;
        hints.UpdateHints();
        hints.UpdateHints();
        Assert.Equal(expected, told);
    }

    /// <summary>
    /// The first two cases have the same cards in the stock and differ only in the minus before 2S,
    /// which is enough to change both key and type.
    /// </summary>
    [Theory]
    [InlineData("-2S 3S", "hint_open_new_card", HintType.OpenCard)]
    [InlineData("2S 3S", "hint_flip_stock", HintType.TurnWaste)]
    [InlineData("", "hint_no_moves", HintType.NoMoves)]
    public void At_a_dead_end_the_stock_decides_what_is_said(string stock, string key, HintType type) =>
        Assert.Equal((key, type), NoMoreMovesProvider.GetHintKeyAndHintType(Lay(stock, "KS").Deal.Game));

    [Fact]
    public void A_deal_that_finishes_itself_takes_the_lowest_card_first()
    {
        var (deal, hints) = Lay("", "5S -AS", "2S", "3H");
        hints.UpdateHintsForceAutosolve();
        var move = Assert.Single(hints.Hints).Move;
        Assert.Equal(("AS", ColumnType.Foundation), (TestTable.Write(move.FirstCard!), move.Target!.ColumnType));

        (deal, hints) = Lay("", "5S", "7H");
        hints.UpdateHintsForceAutosolve();
        Assert.Empty(hints.Hints);
    }

    [Fact]
    public void A_lesson_lights_up_where_its_card_may_go()
    {
        // Tableau ids start at 8, so 5S lies in 8, 6S in 9, 6H in 10 and 3S in 11. The kings fill
        // the other six columns so that none is empty.
        var (deal, hints) = Lay("2S", "5S", "6S", "6H", "3S", "KH", "KH", "KH", "KH", "KH", "KH");
        hints.UpdateHints();
        // With -1 as the last argument both sixes light up, though the deal's hint names just the
        // first. With 0 only column 9 is lit, and the earlier lights are gone because each call
        // clears them.
        hints.AddSpecialHint(ColumnType.Tableau, 0, ColumnType.Tableau, -1);
        Assert.Equal([9, 10], lit);
        Assert.Equal(9, Assert.Single(deal.Hints.GetHint().Hints).Move.Target!.Id);

        hints.AddSpecialHint(ColumnType.Tableau, 0, ColumnType.Tableau, 0);
        Assert.Equal([9], lit);
        hints.AddSpecialHint(ColumnType.Waste, 0, ColumnType.Tableau, 0);
        Assert.Equal([11], lit);

        // Six filled columns take ids 8 to 13, which leaves 14 to 17 empty. The 11 is still there
        // from the lesson before, since both controllers light the same list and this call only
        // adds to it.
        Lay("", "5S", "6S", "KH", "KH", "KH", "KH").Hints.AddEffectEmptyTableaux();
        Assert.Equal([11, 14, 15, 16, 17], lit);
    }

    [Fact]
    public void Hints_are_shown_one_after_another_and_can_be_broken_off()
    {
        var (deal, hints) = Lay("", "5S", "6S", "9H", "TH");
        var shown = game.Host.Do(() => new SceneObject("Hints").Add(new VisualHintController(hints, deal.Hints, deal.Game, this, new())));
        shown.HintChanged += (index, count) => calls.Add($"{index + 1} of {count}");
        shown.HintAnimationsFinished += () => calls.Add("end");

        game.Host.Do(() => shown.ShowOrStopHint(deal.Hints.GetHint(), showSpecialHint: false));
        game.Host.Advance(3.1);
        // For each hint, room is made at the target, a copy flies there and the room is closed
        // again. Here 5S goes to column 9 and then 9H to column 11, and the end is told after the
        // clearing.
        Assert.Equal(["room 1 at 9", "fly", "1 of 2", "room 0 at 9", "room 1 at 11", "fly", "2 of 2", "room 0 at 11", "clear", "end"], calls);
        Assert.False(shown.IsAnimating);

        calls.Clear();
        // The arguments are source column 9, target column 8 and one card. Stopping in mid-flight
        // must still close the room, and a second stop must not clear or tell the end again.
        game.Host.Do(() => shown.ShowHint(9, 8, 1, showSpecialHint: true));
        game.Host.Advance(0.5);
        game.Host.Do(shown.Stop);
        game.Host.Do(shown.Stop);
        game.Host.Advance(3);
        Assert.Equal(["room 1 at 8", "fly", "1 of 1", "room 0 at 8", "clear", "end"], calls);
        Assert.Equal([8], lit);
    }

    /// <summary>
    /// Both moves go to the column of 6S, which is place 0. In a plan 5S stays at place 1 and 4S
    /// lands on it at place 2; as separate hints, each is shown at place 1.
    /// </summary>
    [Theory]
    [InlineData(true, "1 of 2,hide 5S,2 of 2,hide 4S,clear,end", 2)]
    [InlineData(false, "1 of 2,2 of 2,clear,end", 1)]
    public void In_one_chain_the_steps_of_a_plan_build_on_one_another(bool isPlan, string expected, int lastPlace)
    {
        var (deal, hints) = Lay("", "5S", "4S", "6S");
        var shown = game.Host.Do(() => new SceneObject("Hints").Add(new VisualHintController(hints, deal.Hints, deal.Game, this, new())));
        shown.HintChanged += (index, count) => calls.Add($"{index + 1} of {count}");
        shown.HintAnimationsFinished += () => calls.Add("end");
        List<HintItem> moves = [new(deal.Move(0, 1, 2)), new(deal.Move(1, 1, 2))];

        game.Host.Do(() => shown.ShowChained(new(HintType.GeneralMoves, moves) { IsMultiStageHint = isPlan }));
        // Drops what was recorded while the chain was starting, so that only the progress, hiding
        // and ending are compared.
        calls.Clear();
        game.Host.Advance(2);
        // In a plan the first copy must stay visible after its flight, because the second card is
        // laid upon it.
        Assert.Equal([isPlan, true], copies.Select(copy => copy.Active));
        game.Host.Advance(0.6);
        Assert.Equal((expected, new Vector2(10, lastPlace)), (string.Join(',', calls), copies[1].Position));
    }

    (HeadlessDeal Deal, HintController Hints) Lay(string stock, params string[] tableaux)
    {
        var deal = TestTable.LayWithStock(stock, tableaux);
        return (deal, new HintController(deal.Game, deal.Hints, game.Get<CorvaneAbTestsController>(), game.Get<HighscoreSecondChanceProvider>(), this));
    }

    void IColumnHighlights.Add(ICardsColumn column) => lit.Add(column.Id);

    void IColumnHighlights.Clear() => lit.Clear();

    void IHintCards.ReserveRoom(ICardsColumn column, int count) => calls.Add($"room {count} at {column.Id}");

    SceneObject? IHintCards.Copy(Card card, int order)
    {
        calls.Add("fly");
        copies.Add(new SceneObject("Copy"));
        return copies[^1];
    }

    /// <summary>
    /// Puts the column id in X and the place in Y, so that a test can read from a copy's position
    /// where it landed, such as (10, 2).
    /// </summary>
    Vector2 IHintCards.GetCardPosition(ICardsColumn column, int place) => new(column.Id, place);

    void IHintCards.SetShown(Card card, bool isShown) => calls.Add($"{(isShown ? "show" : "hide")} {TestTable.Write(card)}");

    void IHintCards.Clear() => calls.Add("clear");
}
