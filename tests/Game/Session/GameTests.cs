/*
 * Covers how deals are read and laid out, how a game changes state, and how it is built and saved.
 * Layout tests compare the columns with the list of cards that went in, using TestTable's short
 * text in which a leading minus marks a face-down card. Save tests convert an older save and pin
 * the stored JSON text. FixedDeal lets a test lay out a list of its own choosing.
 */
using System.Text.RegularExpressions;
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Workshop.Play;

namespace Corvane.Tests;

public class GameTests
{
    /// <summary>
    /// An entry is one character of rank and one of suit, so 12 is the ten of hearts. The empty
    /// entry and 100 give no card. An unknown rank such as x or capital J becomes an ace, and the
    /// unknown suit 9 becomes spades.
    /// </summary>
    [Theory]
    [InlineData("k0,d1,,100,12", "KS QD TH")]
    [InlineData("a0,x0,J0,93,j9", "AS AS AS 9C JS")]
    [InlineData("", "")]
    public void Deals_are_read_from_text(string text, string expected)
        => Assert.Equal(expected, string.Join(' ', DealText.ParseCards(text).Select(
            card => TestTable.Write(new Card(card.CardSuit, card.CardRank) { IsOpened = true }))));

    /// <summary>
    /// The limits are inclusive: 6000 is the last level with one suit and 7822 the last with two.
    /// </summary>
    [Theory]
    [InlineData(0, SuitsMode.Suits1)]
    [InlineData(6000, SuitsMode.Suits1)]
    [InlineData(6001, SuitsMode.Suits2)]
    [InlineData(7822, SuitsMode.Suits2)]
    [InlineData(7823, SuitsMode.Suits4)]
    public void A_level_tells_its_suits_by_its_number(int level, SuitsMode expected)
        => Assert.Equal(expected, SpiderLevelsConstants.GetSuits(level));

    [Fact]
    public void The_first_cards_go_to_the_tableaux_and_the_next_one_tops_the_stock()
    {
        var deal = HeadlessDeal.Shuffled(SuitsMode.Suits4, 1);
        // The same suits and seed give the same order as in the deal above, so the two can be
        // compared card by card.
        var cards = new ShuffledDeck(SuitsMode.Suits4, 1).GetCards().ConvertAll(card => new CardModel(card.CardSuit, card.CardRank, false));
        var tableaux = deal.Game.ColumnProvider.GetColumns(ColumnType.Tableau);

        // 54 is 4 columns of 6 plus 6 of 5. Flattening column by column shows that the shuffled
        // deck fills one column before the next.
        Assert.Equal(cards[..54], tableaux.SelectMany(column => column.Cards).Select(card => card.Model));
        Assert.Equal([6, 6, 6, 6, 5, 5, 5, 5, 5, 5], tableaux.Select(column => column.CardsCount));
        // Single throws if a column has more than one open card, so this also proves that the rest
        // are face down.
        Assert.All(tableaux, column => Assert.Equal(column.TopCard, column.Cards.Single(card => card.IsOpened)));
        // The stock's top is the end of its list, hence the reversal to meet the deck's order.
        Assert.Equal(cards[54..], deal.Game.ColumnProvider.GetColumn(18).Cards.Reverse().Select(card => card.Model));
        Assert.Equal((SuitsMode.Suits4, 0f), (deal.Game.SuitsMode, deal.Game.Progress));
    }

    [Fact]
    public void The_tutorial_begins_with_all_but_two_runs_at_home()
    {
        // These 26 cards are the two runs still to be played; six full runs of 13 are appended to
        // make 104.
        const string text = "a0,20,d0,30,40,50,70,80,10,j0,30,k0,40,60,20,50,90,80,a0,60,70,90,10,j0,k0,d0";
        var runs = string.Concat(Enumerable.Repeat(",k0,d0,j0,10,90,80,70,60,50,40,30,20,a0", 6));
        var cards = DealText.ParseCards(text + runs);
        // Reversed, the six runs come first and go to the foundations. The tableaux then start
        // with the end of the text: d0, k0, j0 become QS, KS, JS in the first three columns.
        cards.Reverse();
        var game = new GameBuilder().For(GameMode.Tutorial).WithGameStartPlacement("test").WithSaveKey("tutorial").Create();
        var deal = new HeadlessDeal(game, new FixedDeal(cards));

        Assert.Equal(6, game.ColumnProvider.GetColumns(ColumnType.Foundation).Count(column => column.CardsCount == 13));
        Assert.Equal(["QS", "KS", "JS", "TS", "9S", "7S", "6S", "-AS 5S", "-8S -2S 4S", "-9S -6S -KS 3S"], Enumerable.Range(0, 10).Select(deal.Read));
        // 26 cards less the 16 in the tableaux leave ten. The slice cuts off the minus of a
        // face-down card.
        Assert.Equal("JS TS 8S 7S 5S 4S 3S QS 2S AS", string.Join(' ', game.ColumnProvider.GetColumn(18).Cards.Select(card => TestTable.Write(card)[1..])));
    }

    [Fact]
    public void Listeners_hear_each_state_once_and_can_tell_a_start_from_a_return()
    {
        var game = ScoreWorld.NewGame();
        var heard = new List<(GameState, bool)>();
        game.OnGameStateChanged += state => heard.Add((state, game.GameWasStarted));
        game.ChangeState(GameState.Start);
        game.ChangeState(GameState.Start);
        game.ChangeState(GameState.InProgress);
        // Start is requested twice but heard once. GameWasStarted is still false at Start and true
        // by the time InProgress is heard, which is what listeners can go by.
        Assert.Equal([(GameState.Prepare, false), (GameState.Start, false), (GameState.InProgress, true)], heard);
    }

    [Fact]
    public void A_builder_starts_afresh_after_each_game()
    {
        var builder = new GameBuilder().With(7).WithGameStartPlacement("menu").WithSaveKey("Random");
        Assert.Equal(7, builder.Create().LevelNumber);
        // Create has cleared the placement, so a second call without setting it again must throw.
        Assert.Contains("GameStartPlacement", Assert.Throws<ArgumentException>(builder.Create).Message);
    }

    [Fact]
    public void A_save_of_version_2_10_becomes_one_of_today()
    {
        // The old save holds no number of suits; a spade and a heart among its cards give Suits2.
        var old = new GameSave_v2_10
        {
            GameType = GameType.Random,
            Cards = [TestTable.Card("AS").GetSerializedData(), TestTable.Card("AH").GetSerializedData()],
            Stats = new GameStats { MovesCount = 3, Score = 12 },
        };
        var save = GameSave.CreateFrom(old, DrawMode.Draw3, newLoop: true);
        Assert.Equal((GameMode.HighScore, SuitsMode.Suits2, true), (save.GameMode, save.SuitsMode, save.GameWasStarted));
        Assert.Equal(old.Stats, save.Stats);
        // The statistics are copied, so playing on can't change the old save.
        Assert.NotSame(old.Stats, save.Stats);
    }

    [Fact]
    public void The_stored_form_of_a_save_stays_as_it_is()
    {
        var deal = TestTable.Lay("-KD 7S", "8S");
        deal.Play(deal.Move(0, 1, 1));
        // Property names, their order and the numbers of the enums are all part of the stored
        // form, so renaming or reordering shows up here.
        const string stored = """
            {"GameType":0,"SaveKey":null,"Result":0,"LevelNumber":1,"DrawMode":0,"SuitsMode":1,"ScoreMode":5,"GameMode":2,"Progress":0,
            "Stats":{"MovesCount":1,"TimeInSeconds":0,"WastePassesCount":0,"UsedHintsCount":0,"UsedUndoCount":0,"AutoSolveShowed":true,
            "NoMoreMovesShowCount":0,"JokersCount":0,"Score":7,"SizeInBytes":16},"Cards":[],
            "Moves":[{"SourceId":8,"TargetId":9,"MoveAction":2,"MoveType":0,"Cards":[],"Score":true,"SizeInBytes":20}],
            "CardsIndexesWithScore":[1],"AppliedScores":[5],"GameStartPlacement":null,"GameWasStarted":false,"StartEventSent":false}
            """;
        var text = new LibraryJsonProvider().ToJson(GameSave.CreateFrom(deal.Game));
        // Removes the numbers inside the Cards arrays, so the comparison doesn't depend on how a
        // card is encoded.
        Assert.Equal(stored.ReplaceLineEndings(""), Regex.Replace(text, "(?<=\"Cards\":\\[)[-,0-9]+", ""));
    }

    sealed class FixedDeal(List<CardDataModel> cards) : ILevelDataProvider
    {
        public int LevelNumber { get; private set; }

        /// <summary>
        /// Hands out the list it was given, not a copy.
        /// </summary>
        public List<CardDataModel> GetCards() => cards;

        /// <summary>
        /// Does nothing, so asking for a random level can't replace the fixed cards.
        /// </summary>
        public void SelectRandomLevel()
        {
        }

        public void SetLevelNumber(int levelNum) => LevelNumber = levelNum;
    }
}
