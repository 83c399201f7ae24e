namespace Corvane.Game.Engine;

/// <summary>
/// Finds hints for Spider: runs that fit on another column, those that join a suit first.
/// None of these leads back to a position in which a hint was asked before. When they are used up and the stock is empty,
/// the hint is the shortest way to progress, and there are no more moves only if there is none.
/// </summary>
public sealed class SpiderHintProvider : IHintProvider
{
    /// <summary>Ranks every move that lengthens a run above all moves that don't.</summary>
    const int LongerRunBonus = 13;

    readonly CorvaneGame game;
    readonly IReadOnlyList<ICardsColumn> tableaux;
    readonly IReadOnlyList<ICardsColumn> stocks;
    readonly PositionSet positions = new();
    HintModel? bestHint;
    ProgressSearch? search;

    public SpiderHintProvider(CoreGameController controller)
    {
        game = controller.Game;
        controller.MoveExecutor.OnMovesChanged += () =>
        {
            bestHint = null;
            search?.Stop();
            search = null;
            Search = null;
        };
        tableaux = game.ColumnProvider.GetColumns(ColumnType.Tableau);
        stocks = game.ColumnProvider.GetColumns(ColumnType.Waste);
    }

    public Task? Search { get; private set; }

    int MaxKeyLength => game.CardProvider.CardsCount + tableaux.Count + 1;

    public HintModel GetHint()
    {
        if (bestHint != null && Search is not { IsCompleted: true }) return bestHint;
        positions.Add(WriteKey(stackalloc byte[MaxKeyLength], default).ToArray());
        return bestHint = GetBestHint();
    }

    public void OnBeforeUndoMove() => positions.Remove(WriteKey(stackalloc byte[MaxKeyLength], default));

    HintModel GetBestHint()
    {
        Span<int> runs = stackalloc int[tableaux.Count];
        for (var i = 0; i < runs.Length; i++)
            runs[i] = GetMovableLength(tableaux[i]);

        var candidates = new List<Candidate>();
        for (var source = 0; source < runs.Length; source++)
        {
            for (var target = 0; target < runs.Length; target++)
            {
                if (source != target && GetRunMove(source, target, runs) is { } move && IsNew(move))
                    candidates.Add(move);
            }
        }
        if (candidates.Count > 0)
            return new HintModel(HintType.GeneralMoves, [.. candidates.OrderByDescending(move => move.Priority).Select(CreateItem)]);
        if (stocks.All(stock => stock.CardsCount == 0))
            return GetWay() ?? new HintModel(HintType.BackMoves, [.. GetAllMoves().OrderByDescending(IsNew).Select(CreateItem)]);
        return GetEmptyColumnMove(runs) is { } rescue ? new HintModel(HintType.EmptyColumn, [CreateItem(rescue)]) : new HintModel(HintType.OpenCard, []);
    }

    /// <summary>Returns the first move of the shortest way to progress, or that there are no more moves; null while neither is certain.</summary>
    HintModel? GetWay()
    {
        search ??= new(tableaux, game.RulesProvider.GetColumnRules(ColumnType.Tableau)!);
        Search = search.Completion.IsCompleted ? null : search.Completion;
        if (Search != null) return null;
        if (search.IsDeadEnd) return new HintModel(HintType.NoMoves, []);
        return search.Way is { } way ? new HintModel(HintType.GeneralMoves, [CreateItem(new(way.Source, way.Target, way.Count, 0))]) : null;
    }

    /// <summary>Moves the longest part of a run that fits on the target, if that changes anything for the better.</summary>
    Candidate? GetRunMove(int source, int target, ReadOnlySpan<int> runs)
    {
        var cards = tableaux[source].Cards;
        if (tableaux[target].TopCard is not { } targetCard) return null;
        var count = runs[source];
        while (count > 0 && !IsAllowed(source, target, count))
            count--;
        if (count == 0) return null;

        var length = cards[^count].Suit == targetCard.Suit ? count + runs[target] : count;
        if (length > runs[source]) return new Candidate(source, target, count, length + LongerRunBonus);
        // Moving from one card to an equal one is no progress.
        var leavesTwin = count < cards.Count && cards[^(count + 1)] is { IsOpened: true } beneath && beneath.Model == targetCard.Model;
        return length < runs[source] || leavesTwin ? null : new Candidate(source, target, count, length);
    }

    /// <summary>Clears the first run that covers another card out of the way.</summary>
    Candidate? GetEmptyColumnMove(ReadOnlySpan<int> runs)
    {
        var target = runs.IndexOf(0);
        for (var source = 0; target >= 0 && source < runs.Length; source++)
        {
            if (runs[source] < tableaux[source].CardsCount && IsAllowed(source, target, runs[source]))
                return new Candidate(source, target, runs[source], 0);
        }
        return null;
    }

    /// <summary>Returns all moves but those that only put a whole column elsewhere. One empty column is as good as another.</summary>
    IEnumerable<Candidate> GetAllMoves() =>
        from source in Enumerable.Range(0, tableaux.Count)
        from target in Enumerable.Range(0, tableaux.Count).DistinctBy(index => tableaux[index].CardsCount > 0 ? index : -1)
        from count in Enumerable.Range(1, GetMovableLength(tableaux[source]))
        where source != target && (tableaux[target].CardsCount > 0 || count < tableaux[source].CardsCount) && IsAllowed(source, target, count)
        select new Candidate(source, target, count, 0);

    /// <summary>Whether the move leads to a position in which no hint was asked for.</summary>
    bool IsNew(Candidate move) => !positions.Contains(WriteKey(stackalloc byte[MaxKeyLength], move));

    /// <summary>Returns the length of the run on top, as far as it can be dropped as one: jokers never move with other cards.</summary>
    static int GetMovableLength(ICardsColumn tableau)
    {
        var cards = tableau.Cards;
        var run = tableau.GetStackLength();
        var length = 0;
        while (length < run && cards[^(length + 1)].IsJoker == cards[^1].IsJoker)
            length++;
        return length;
    }

    /// <summary>Whether the player may make the move. The card is tried first, which costs no allocation.</summary>
    bool IsAllowed(int source, int target, int count) =>
        tableaux[target].CanMove(tableaux[source].Cards[^count]) && tableaux[target].CanMove(((Tableau)tableaux[source]).GetTopMove(count));

    HintItem CreateItem(Candidate candidate)
    {
        var move = ((Tableau)tableaux[candidate.Source]).GetTopMove(candidate.Count);
        move.Target = tableaux[candidate.Target];
        return new HintItem(move);
    }

    /// <summary>Writes the position as it would be after the move, or as it is for a move of no cards.</summary>
    ReadOnlySpan<byte> WriteKey(Span<byte> key, Candidate move)
    {
        var length = 0;
        for (var i = 0; i < tableaux.Count; i++)
        {
            var cards = tableaux[i].Cards;
            var staying = i == move.Source ? cards.Count - move.Count : cards.Count;
            for (var place = 0; place < staying; place++)
                key[length++] = PositionKey.GetCode(cards[place].Model);
            if (i == move.Target)
            {
                var moved = tableaux[move.Source].Cards;
                for (var place = moved.Count - move.Count; place < moved.Count; place++)
                    key[length++] = PositionKey.GetCode(moved[place].Model);
            }
            key[length++] = 0;
        }
        key[length++] = (byte)stocks.Sum(stock => stock.CardsCount);
        return key[..length];
    }

    /// <summary>So many cards from the top of one tableau to another, both by their index.</summary>
    readonly record struct Candidate(int Source, int Target, int Count, int Priority);
}
