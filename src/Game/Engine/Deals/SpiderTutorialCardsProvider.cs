namespace Corvane.Game.Engine;

/// <summary>Lays out the tutorial: all but two runs are on the foundations, and the other cards are arranged for its steps.</summary>
public sealed class SpiderTutorialCardsProvider(ILevelDataProvider levelDataProvider) : ICardsInitializer
{
    const int OpenRuns = 2;

    /// <summary>The tableaux that each round begins at, with the number of those that get their card face up.</summary>
    static readonly (int First, int Opened)[] Rounds = [(0, 7), (7, 1), (8, 1), (9, 1)];

    public void InitCards(CorvaneGame game)
    {
        var cards = new Queue<Card>(levelDataProvider.GetCards().Select(card => new Card(card.CardSuit, card.CardRank)));
        foreach (var card in cards)
            game.CardProvider.AddCard(card);

        foreach (var foundation in game.ColumnProvider.GetColumns(ColumnType.Foundation).SkipLast(OpenRuns))
        {
            foreach (var _ in CorvaneConst.Ranks)
                Deal(foundation, opened: true);
        }
        var tableaux = game.ColumnProvider.GetColumns(ColumnType.Tableau);
        foreach (var (first, opened) in Rounds)
        {
            for (var i = first; i < tableaux.Count; i++)
                Deal(tableaux[i], i < first + opened);
        }
        if (game.ColumnProvider.TryGetColumns(ColumnType.Waste, out var stocks)) stocks[0].AddRange([.. cards]);

        void Deal(ICardsColumn column, bool opened)
        {
            if (!cards.TryDequeue(out var card)) return;
            card.IsOpened = opened;
            column.AddCard(card);
        }
    }
}
