using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Workshop.Play;

namespace Corvane.Tests;

/// <summary>
/// Spider positions written down: a text for each tableau, its cards from the bottom up.
/// "7H" is the seven of hearts, "-7H" the same face down, "*H" a joker.
/// </summary>
static class TestTable
{
    const int FirstTableau = 8;
    const int Stock = 18;
    const string RankNames = "A23456789TJQK";

    public static HeadlessDeal Lay(params string[] tableaux) => LayWithStock("", tableaux);

    public static HeadlessDeal LayWithStock(string stock, params string[] tableaux)
    {
        var save = new GameSave
        {
            GameMode = GameMode.HighScore,
            ScoreMode = ETypeScore.SpiderHighScore,
            LevelNumber = 1,
            Cards = [.. Pack(stock, Stock), .. tableaux.SelectMany((cards, i) => Pack(cards, FirstTableau + i))],
        };
        return new HeadlessDeal(new GameBuilder().FromSave(save).Create(), new ShuffledDeck(SuitsMode.Suits1, 0));
    }

    public static Tableau Tableau(this HeadlessDeal deal, int index)
        => (Tableau)deal.Game.ColumnProvider.GetColumn(FirstTableau + index);

    /// <summary>The move of so many cards from one tableau to another.</summary>
    public static Move Move(this HeadlessDeal deal, int from, int count, int to)
    {
        var move = deal.Tableau(from).GetTopMove(count);
        move.Target = deal.Tableau(to);
        return move;
    }

    /// <summary>The tableau in the notation that it was laid with.</summary>
    public static string Read(this HeadlessDeal deal, int index) => string.Join(' ', deal.Tableau(index).Cards.Select(Write));

    public static string Write(Card card)
        => (card.IsOpened ? "" : "-") + (card.IsJoker ? '*' : RankNames[CorvaneConst.GetRankIndex(card.Rank)]) + card.Suit.ToString()[0];

    public static Card Card(string text)
    {
        var face = text.TrimStart('-');
        var suit = CorvaneConst.Suits.Single(suit => suit.ToString()[0] == face[1]);
        return new Card(suit, face[0] == '*' ? CardRank.Joker : CorvaneConst.Ranks[RankNames.IndexOf(face[0])]) { IsOpened = text == face };
    }

    /// <summary>The cards as a save holds them when they lie on the column.</summary>
    public static IEnumerable<int> Pack(string cards, int column)
        => cards.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select((text, place) =>
        {
            var card = Card(text);
            (card.ParentId, card.Place) = (column, place);
            return card.GetSerializedData();
        });
}
