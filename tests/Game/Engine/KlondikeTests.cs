/*
 * Checks Klondike hints and tutorial steps against positions written as short strings. Deal turns
 * the strings for foundations, stock and tableaux into a saved game and wraps it in a HeadlessDeal
 * under the shared Rules; Lay passes on just its game. A hint provider then answers for that
 * position, and Write turns the answer into one line to compare. KlondikeHintProvider works from
 * the game, RuleHintProvider from the controller. The scripted tutorial plays on a single deal, so
 * its steps depend on their order.
 */
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Workshop.Play;

namespace Corvane.Tests;

public class KlondikeTests
{
    /// <summary>
    /// Read once for the class from the copy beside the test binaries. If the file is missing or
    /// unreadable, the static initializer throws and no test here can run.
    /// </summary>
    static readonly GameRules Rules = CorvaneGameSetupData.Read(
        File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "assets", "Configs", "GameSettingsKlondike.json")), new EngineJsonProvider()).GameRules;

    /// <summary>
    /// Foundations are written by their top cards, 0 to 3; the tableaux are 4 to 10, and the stock is 11.
    /// Hints are written as number of cards, source, target, in the order of the list.
    /// </summary>
    [Theory]
    [InlineData("direct moves of all kinds", "AS", "", "2S|7H|8C", "GeneralMoves 1:4>0 1:5>6")]
    [InlineData("two aces part", "", "", "AS|AH", "GeneralMoves 1:4>0 1:5>1")]
    [InlineData("aces part beside a suit that has begun", "2C", "", "AS|AH|AD", "GeneralMoves 1:4>1 1:5>2 1:6>3")]
    [InlineData("a king at the bottom stays", "", "", "KS|", "NoMoves")]
    [InlineData("a covered king takes the gap", "", "", "-2S KS|", "GeneralMoves 1:4>5 1:4>6 1:4>7 1:4>8 1:4>9 1:4>10")]
    [InlineData("a like host is no progress", "", "", "8S 7H|8C", "NoMoves")]
    [InlineData("the opened stock card", "AS", "-9C 2S KH", "9C", "GeneralMoves 1:11>0")]
    [InlineData("a card in the closed stock", "AS", "-9C -2S -9D", "5C|5C|5C|5C|5C|5C|5C", "OpenCard 1:11>11")]
    [InlineData("a card passed in the stock", "AS", "9C 2S 9D", "5C|5C|5C|5C|5C|5C|5C", "TurnWaste 1:11>11")]
    [InlineData("a red card comes back for a black one", "4H 5D", "", "6S 5H 4S|6C", "GeneralMoves+ 1:1>5 1:4>5 1:4>0")]
    [InlineData("a card from deep in a foundation", "7H", "", "-2C 4S|8S|7C|6S", "GeneralMoves+ 1:0>5 1:0>6 1:0>7 1:4>7")]
    [InlineData("a column empties for a king", "5D", "", "-2C KH|4S|6C|9C|9C|9C|9C", "GeneralMoves+ 1:0>6 1:5>6 1:4>5")]
    [InlineData("a card for the joker", "", "", "*H|-2C 9D", "PutFreeCardOnJoker")]
    [InlineData("the joker steps aside", "AS", "", "2S *H|KD|KD|KD|KD|KD|KD", "GeneralMoves+ 1:4>5 1:4>0")]
    public void Hints_are_direct_moves_then_the_stock_then_a_plan(string what, string foundations, string stock, string tableaux, string expected)
    {
        // In a stock string the playable card is the first open one. With "-9C 2S KH" that is the
        // 2S, which goes onto the AS as 11>0; with "9C 2S 9D" it is the 9C, so the 2S has been
        // passed and only turning the waste brings it back.
        var hint = new KlondikeHintProvider(Lay(foundations, stock, tableaux)).GetHint();
        // The case name sits in both tuples so that a failure shows which row broke.
        Assert.Equal((what, expected), (what, Write(hint)));
    }

    [Fact]
    public void The_tutorial_hints_only_at_the_moves_of_its_step()
    {
        // Both 7S fit the 8H, so step 12 lists two sources for one target. The 8H in column 5
        // would also fit the 9C in column 4, but neither step names that pair.
        var game = Lay("", "", "AH 9C|8H|7S|7S|");
        Assert.Equal([(4, 0)], Hints(step: 1));
        Assert.Equal([(6, 5), (7, 5)], Hints(step: 12));

        IEnumerable<(int, int)> Hints(int step)
            => new KlondikeHintProvider(game, new KlondikeTutorial(new Step(step))).GetHint().Hints.Select(item => (item.Move.Source.Id, item.Move.Target!.Id));
    }

    /// <summary>
    /// The same position without a tutorial gives a plan that starts by taking the 5D off
    /// foundation 1, so NoMoves here is due to the tutorial alone.
    /// </summary>
    [Fact]
    public void The_tutorial_never_fetches_a_card_back_from_a_foundation() =>
        Assert.Equal(HintType.NoMoves, new KlondikeHintProvider(Lay("4H 5D", "", "6S 5H 4S|6C"), new KlondikeTutorial(new Step(22))).GetHint().HintType);

    [Fact]
    public void The_tutorial_deal_offers_the_move_of_each_scripted_step()
    {
        var deal = new HeadlessDeal(new GameBuilder().With(1).WithGameStartPlacement("test").WithSaveKey("test").Create(), new TutorialData(), Rules);
        string[] script = ["5>0", "7>0", "9>0", "10>1", "8>1", "6>1", "7>6", "8>6", "9>6", "10>6", "10>4", "9>4", "8>4", "7>4", "6>4"];
        // Steps are numbered from 1 and the script from 0, hence index + 1. A fresh provider is
        // built per step, because the deal has changed since the last one.
        foreach (var (index, expected) in script.Index())
        {
            var hints = new KlondikeHintProvider(deal.Game, new KlondikeTutorial(new Step(index + 1))).GetHint().Hints;
            // Other hints may be present; the scripted pair must occur exactly once.
            var hinted = Assert.Single(hints, item => $"{item.Move.Source.Id}>{item.Move.Target!.Id}" == expected).Move;
            // The move to play is asked of the source column, starting at the hinted card, and
            // comes without the hinted target, which is set before Play. Playing it sets up the
            // position that the next step is checked against.
            var move = hinted.Source.GetMove(hinted.FirstCard)!;
            move.Target = hinted.Target;
            deal.Play(move);
        }
        // OfType drops entries that are not cards, and Distinct makes a doubled card show up as a
        // count below 52.
        Assert.Equal(52, TutorialData.GetLevel([.. deal.Game.ColumnProvider.GetColumns().SelectMany(column => column.Cards)]).OfType<Card>().Distinct().Count());
    }

    [Theory]
    [InlineData("what uncovers a card comes first", "AS", "", "2S|-KD 7H|8C", "GeneralMoves 1:5>6 1:4>0")]
    [InlineData("a card that lies well stays", "", "", "-2C 8S 7H|8C|KD|KD|KD|KD|KD", "NoMoves")]
    [InlineData("only a king goes to an empty column", "", "", "-2C 9S|KD", "NoMoves")]
    [InlineData("no card comes back from a foundation", "5D", "", "-2C 4S|6C", "NoMoves")]
    [InlineData("the opened card", "", "7H 3C", "8S|KD", "GeneralMoves 1:11>4")]
    [InlineData("the card that a click brings up", "", "-7H -3C", "8S|KD", "OpenCard")]
    [InlineData("a card that never comes up", "", "-3C -7H", "8S|KD", "NoMoves")]
    [InlineData("the next pass", "", "3C 3C 3C 3C 3C 7H 3C 3C 3C 3C 3C 3C 3C 3C 3C", "8S|KD", "TurnWaste")]
    [InlineData("the joker", "", "", "9S *H|KD", "PutFreeCardOnJoker")]
    public void The_hint_button_follows_the_rules(string what, string foundations, string stock, string tableaux, string expected)
    {
        // The closed stocks "-7H -3C" and "-3C -7H" differ only in order. The first gives OpenCard
        // because one click ends with the 7H on show, which fits the 8S; in the second the 3C ends
        // up there and fits nothing.
        var hint = new RuleHintProvider(Deal(foundations, stock, tableaux).Controller).GetHint();
        Assert.Equal((what, expected), (what, Write(hint)));
    }

    /// <summary>
    /// A plan of several stages gets a "+" after its type. A hint without moves is written as the
    /// bare type, such as "OpenCard", and a listed move must have a target.
    /// </summary>
    static string Write(HintModel hint) => $"{hint.HintType}{(hint.IsMultiStageHint ? "+" : "")}"
        + string.Concat(hint.Hints.Select(item => $" {item.Move.Count}:{item.Move.Source.Id}>{item.Move.Target!.Id}"));

    static CorvaneGame Lay(string foundations, string stock, string tableaux) => Deal(foundations, stock, tableaux).Game;

    static HeadlessDeal Deal(string foundations, string stock, string tableaux)
    {
        // The position in the string picks the foundation: "4H 5D" fills column 0 with hearts and
        // column 1 with diamonds. An empty string leaves the foundations empty.
        var home = foundations.Split(' ', StringSplitOptions.RemoveEmptyEntries).SelectMany((top, i) =>
        {
            var card = TestTable.Card(top);
            // A top card stands for the whole run beneath it, so "4H" becomes the hearts up to and
            // including the four, open and in the order of CorvaneConst.Ranks.
            var run = CorvaneConst.Ranks.Where(rank => rank <= card.Rank).Select(rank => TestTable.Write(new Card(card.Suit, rank) { IsOpened = true }));
            return TestTable.Pack(string.Join(' ', run), i);
        });
        // Empty parts between bars are kept, since they hold a column's place: "KS|" is a king in
        // column 4 and an empty column 5.
        var save = new GameSave
        {
            Cards = [.. home, .. tableaux.Split('|').SelectMany((cards, i) => TestTable.Pack(cards, 4 + i)), .. TestTable.Pack(stock, 11)],
        };
        return new(new GameBuilder().FromSave(save).Create(), new ShuffledDeck(SuitsMode.Suits4, 0), Rules);
    }

    /// <summary>
    /// Holds the tutorial at one step; nothing advances it, so a test builds a new one for another
    /// step.
    /// </summary>
    sealed record Step(int StepNumber) : ITutorialStepNumberProvider;
}
