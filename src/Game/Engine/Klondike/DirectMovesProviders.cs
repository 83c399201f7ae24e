namespace Corvane.Game.Engine;

/// <summary>Sends the top cards of the tableaux home.</summary>
public sealed class TableauToFoundationMovesProvider(KlondikeTutorial? tutorial = null) : IMovesProvider
{
    public List<MoveModel> GetMoves(GameFieldModel field)
    {
        var moves = new List<MoveModel>();
        foreach (var tableau in field.Tableaux)
        {
            if ((tutorial == null ? tableau.TopCard : tutorial.GetTopCard(tableau)) is not { IsOpened: true } card) continue;
            // Each ace needs an empty foundation of its own.
            if (field.Foundations.Where(column => field.CanMove(column, card)).MinBy(column => moves.Exists(move => move.TargetId == column.Id)) is { } home)
                moves.Add(new MoveModel(tableau, home, card));
        }
        return moves;
    }
}

/// <summary>Moves face-up cards from one tableau to another, all of them at once.</summary>
public sealed class TableauToTableauMovesProvider(KlondikeTutorial? tutorial = null) : IMovesProvider
{
    public List<MoveModel> GetMoves(GameFieldModel field)
        => [.. from source in field.Tableaux
               from target in field.OpenTableaux
               where source != target && tutorial?.Allows(source.Id, target.Id) != false && IsUseful(field, source, target)
               select new MoveModel(source, target, source.Cards[source.StretchStart..])];

    static bool IsUseful(GameFieldModel field, ColumnModel source, ColumnModel target)
    {
        var start = source.StretchStart;
        if (start < 0 || !field.CanMove(target, source.Cards[start])) return false;
        // It is no progress to move a king from the bottom of a pile, or a card from one card to an equivalent one.
        return start == 0
            ? source.Cards[0].Rank != CardRank.K
            : source.Cards[start - 1] is { IsOpened: false } || source.Cards[start - 1].Rank != target.TopCard?.Rank;
    }
}

/// <summary>Sends the opened stock card home.</summary>
public sealed class WasteToFoundationMovesProvider : IMovesProvider
{
    public List<MoveModel> GetMoves(GameFieldModel field)
        => field.GetTopCard(field.Waste) is { } card && field.Foundations.FirstOrDefault(column => field.CanMove(column, card)) is { } foundation
            ? [new MoveModel(field.Waste, foundation, card)]
            : [];
}

/// <summary>Plays the opened stock card onto the tableaux.</summary>
public sealed class WasteToTableauMovesProvider(KlondikeTutorial? tutorial = null) : IMovesProvider
{
    public List<MoveModel> GetMoves(GameFieldModel field)
        => field.GetTopCard(field.Waste) is not { } card ? [] :
            [.. field.OpenTableaux
                .Where(tableau => tutorial?.AllowsFromWaste(tableau.Id) != false && field.CanMove(tableau, card))
                .Select(tableau => new MoveModel(field.Waste, tableau, card))];
}
