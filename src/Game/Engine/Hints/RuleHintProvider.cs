namespace Corvane.Game.Engine;

/// <summary>
/// Finds hints for games whose cards go to the foundations one by one, such as Klondike and FreeCell. Every move is checked
/// against the rules in play and makes progress, so following the hints always terminates.
/// </summary>
public sealed class RuleHintProvider(CoreGameController controller) : IHintProvider
{
    readonly CorvaneGame game = controller.Game;

    IReadOnlyList<ICardsColumn> Tableaux => game.ColumnProvider.GetColumns(ColumnType.Tableau);

    IReadOnlyList<ICardsColumn> Foundations => game.ColumnProvider.GetColumns(ColumnType.Foundation);

    IReadOnlyList<ICardsColumn> FreeCells => game.ColumnProvider.GetColumns(ColumnType.FreeCell);

    IEnumerable<Waste> Stocks => game.ColumnProvider.GetColumns(ColumnType.Waste).OfType<Waste>();

    IEnumerable<ICardsColumn> TableauxWithoutJoker => Tableaux.Where(column => column.TopCard is not { IsJoker: true });

    /// <summary>Returns the moves on the table, else the stock, else a free cell, else the joker.</summary>
    public HintModel GetHint()
    {
        var spares = GetMoves([.. Stocks, .. FreeCells]).ToList();
        List<HintItem> hints = [];
        Offer(hints, GetMoves(Tableaux).Where(Uncovers), TableauxWithoutJoker);
        Offer(hints, GetMoves(Tableaux).Concat(spares), Foundations);
        Offer(hints, spares, TableauxWithoutJoker);
        if (hints.Count > 0) return new(HintType.GeneralMoves, hints);

        if (Stocks.FirstOrDefault(HasPlayableCard) is { } stock) return new(stock.ClosedCount > 0 ? HintType.OpenCard : HintType.TurnWaste, []);

        Offer(hints, GetMoves(Tableaux).Where(move => move.Count < move.Source.CardsCount && Uncovers(move)), FreeCells);
        if (hints.Count > 0) return new(HintType.GeneralMoves, hints);

        return new(Tableaux.Any(column => column.TopCard is { IsJoker: true }) ? HintType.PutFreeCardOnJoker : HintType.NoMoves, []);
    }

    /// <summary>Does nothing: no position is remembered.</summary>
    public void OnBeforeUndoMove()
    {
    }

    /// <summary>Returns everything that the player may lift from the columns, without jokers.</summary>
    IEnumerable<Move> GetMoves(IEnumerable<ICardsColumn> sources) => sources
        .SelectMany(source => source.Cards.Where(controller.CanTakeCard).Select(source.GetMove))
        .OfType<Move>()
        .Where(move => !move.Cards.Exists(card => card.IsJoker));

    /// <summary>Lists each move with the first of the targets that takes it.</summary>
    void Offer(List<HintItem> hints, IEnumerable<Move> moves, IEnumerable<ICardsColumn> targets)
    {
        foreach (var move in moves)
        {
            if (hints.Exists(listed => listed.Move.Target == move.Source || listed.Move.Cards.Intersect(move.Cards).Any())) continue;
            if (targets.FirstOrDefault(target => IsUnused(target) && Takes(target, move)) is not { } found) continue;
            move.Target = found;
            hints.Add(new(move));
        }

        bool IsUnused(ICardsColumn column) => !hints.Exists(listed => listed.Move.Source == column || listed.Move.Target == column);
    }

    /// <summary>Whether the rules allow the move, and it is more than a whole pile going to another empty tableau.</summary>
    bool Takes(ICardsColumn target, Move move) => target != move.Source
        && controller.CanMove(move, target)
        && !(move.Source is Tableau && move.Count == move.Source.CardsCount && target is Tableau { CardsCount: 0 });

    /// <summary>Whether the move empties its tableau, or frees a joker or a card on which it doesn't fit.</summary>
    bool Uncovers(Move move)
    {
        if (move.Count == move.Source.CardsCount) return true;
        var below = move.Source.Cards[^(move.Count + 1)].Model;
        var rules = game.RulesProvider.GetColumnRules(ColumnType.Tableau)!;
        return below.IsJoker || !rules.CanMove(new ColumnModel(move.Source.Id, ColumnType.Tableau, [below]), move.Cards[0].Model);
    }

    /// <summary>Whether clicks on the stock bring up a card that can be played, in this pass or the next.</summary>
    bool HasPlayableCard(Waste stock)
    {
        if (stock.Data.IsAutoDistribute) return stock.ClosedCount > 0;
        var cards = new ColumnModel(stock).Cards;
        var coming = OpenWasteCardMovesProvider.GetClosedCandidates(cards, Waste.CardsPerClick);
        if (!stock.IsSpent) coming = coming.Concat(OpenWasteCardMovesProvider.GetEveryNth(cards, Waste.CardsPerClick));
        return coming
            .Select(card => new Move(stock, [new Card(card.Suit, card.Rank) { IsOpened = true }], MoveType.Move))
            .Any(move => Foundations.Concat(TableauxWithoutJoker).Any(target => controller.CanMove(move, target)));
    }
}
