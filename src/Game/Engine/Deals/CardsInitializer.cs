namespace Corvane.Game.Engine;

/// <summary>Puts the cards of a deal on its columns.</summary>
public interface ICardsInitializer
{
    void InitCards(CorvaneGame game);
}

/// <summary>Lays out a new deal by the pattern of the rules. What is left becomes the stock, the next card on top.</summary>
public sealed class CardsInitializer(ILevelDataProvider levelDataProvider) : ICardsInitializer
{
    public void InitCards(CorvaneGame game)
    {
        var cards = levelDataProvider.GetCards().ConvertAll(card => new Card(card.CardSuit, card.CardRank));
        game.CardProvider.Clear();
        cards.ForEach(game.CardProvider.AddCard);

        var next = 0;
        foreach (var tableau in game.ColumnProvider.GetColumns(ColumnType.Tableau).Cast<Tableau>())
        {
            var states = tableau.Data.CardStates;
            var dealt = cards[Math.Min(next, cards.Count)..Math.Min(next + states.Length, cards.Count)];
            for (var i = 0; i < dealt.Count; i++)
                dealt[i].IsOpened = states[i] != 0;
            tableau.AddRange(dealt);
            next += dealt.Count;
        }

        var rest = cards[next..];
        rest.Reverse();
        foreach (var stock in game.ColumnProvider.GetColumns(ColumnType.Waste))
            rest.RemoveRange(0, stock.AddRange(rest));
    }
}

/// <summary>Lays out a deal as it was saved.</summary>
public sealed class SaveCardsInitializer : ICardsInitializer
{
    public void InitCards(CorvaneGame game)
    {
        var cards = game.Cards.Select(Card.GetCard).ToList();
        cards.ForEach(game.CardProvider.AddCard);
        foreach (var column in cards.GroupBy(card => card.ParentId))
            game.ColumnProvider.GetColumn(column.Key).AddRange([.. column.OrderBy(card => card.Place)]);
    }
}
