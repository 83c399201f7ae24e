namespace Corvane.Game.Engine;

/// <summary>Looks ahead in the stock: is there a card worth opening, or turning the stock over for?</summary>
public sealed class OpenWasteCardMovesProvider(CorvaneGame game) : IMovesProvider
{
    readonly int drawCount = GetDrawCount(game);

    public List<MoveModel> GetMoves(GameFieldModel field)
    {
        var cards = field.Waste.Cards;
        if (GetClosedCandidates(cards, drawCount).Any(Fits)) return Hint(HintType.OpenCard, cards.FindLast(card => !card.IsOpened));
        if (game.PassesLimitProvider.IsPassesLimitReached) return [];

        var afterTurning = cards.Exists(card => !card.IsOpened) ? HintType.OpenCard : HintType.TurnWaste;
        if (GetEveryNth(cards.FindAll(card => card.IsOpened), drawCount).Any(Fits) || drawCount > 1 && GetEveryNth(cards, drawCount).Any(Fits))
            return Hint(afterTurning, cards[^1]);
        return [];

        bool Fits(CardModel card) => field.OpenTableaux.Concat(field.Foundations).Any(column => field.CanMove(column, card));

        List<MoveModel> Hint(HintType type, CardModel card) => [new MoveModel(field.Waste.Id, field.Waste.Id, [card], type)];
    }

    internal static int GetDrawCount(CorvaneGame game) => game.DrawMode == DrawMode.Draw3 ? 3 : 1;

    /// <summary>The face-down cards that will come to lie open, one for each click.</summary>
    internal static IEnumerable<CardModel> GetClosedCandidates(List<CardModel> cards, int drawCount)
    {
        var closed = cards.FindLastIndex(card => !card.IsOpened) + 1;
        return GetEveryNth(cards[..closed], drawCount);
    }

    /// <summary>Every nth card from the top down, and the bottom card in any case.</summary>
    internal static IEnumerable<CardModel> GetEveryNth(List<CardModel> cards, int n)
    {
        for (var i = cards.Count - n; i > -n; i -= n)
            yield return cards[Math.Max(i, 0)];
    }
}
