namespace Corvane.Game.Engine;

/// <summary>Names the scoring event of a move by the columns that it joins.</summary>
static class EventTypeProvider
{
    /// <summary>The card index that stands for a card missing from the deal's list.</summary>
    const byte UnknownCard = 255;

    public static GameEventType GetEventType(CorvaneGame game, Move move) => (move.Source.ColumnType, move.Target?.ColumnType) switch
    {
        (ColumnType.Waste, ColumnType.Foundation) => GameEventType.MoveFromWasteToFoundation,
        (ColumnType.Waste, ColumnType.Tableau) => GameEventType.MoveFromWasteToTableau,
        (ColumnType.Foundation, ColumnType.Tableau) => GameEventType.MoveFromFoundationToTableau,
        (ColumnType.Tableau, ColumnType.Foundation) => GameEventType.MoveFromTableauToFoundation,
        (ColumnType.Tableau, ColumnType.Tableau) => JoinsSuit(game, move)
            ? GameEventType.MoveFromTableauToTableauStack
            : GameEventType.MoveFromTableauToTableau,
        _ => GameEventType.None,
    };

    public static GameEventType GetUndoEventType(Move move) => (move.Source.ColumnType, move.Target?.ColumnType) switch
    {
        (ColumnType.Waste, ColumnType.Foundation) => GameEventType.UndoMoveFromWasteToFoundation,
        (ColumnType.Waste, ColumnType.Tableau) => GameEventType.UndoMoveFromWasteToTableau,
        (ColumnType.Foundation, ColumnType.Tableau) => GameEventType.UndoMoveFromFoundationToTableau,
        (ColumnType.Tableau, ColumnType.Foundation) => GameEventType.UndoMoveFromTableauToFoundation,
        (ColumnType.Tableau, ColumnType.Tableau) => move.ScoreApplied
            ? GameEventType.UndoMoveFromTableauToTableauStack
            : GameEventType.UndoMoveFromTableauToTableau,
        _ => GameEventType.None,
    };

    /// <summary>A card earns this once in a deal, so that moving it to and fro earns nothing.</summary>
    static bool JoinsSuit(CorvaneGame game, Move move)
    {
        if (move.FirstCard is not { } card || card.Suit != move.Target?.TopCard?.Suit) return false;
        var index = (byte)game.CardProvider.GetCardIndex(card);
        return index != UnknownCard && !game.CardsIndexesWithScore.Contains(index);
    }
}
