namespace Corvane.Game.Engine;

/// <summary>
/// Plans several moves ahead: a card comes back from a foundation, so that others can go onto it.
/// Plans are written as groups of cards and played from the last group to the first.
/// </summary>
sealed class FoundationToTableauMovesProvider(CorvaneGame game, PositionSet knownPositions) : IMovesProvider
{
    readonly int drawCount = OpenWasteCardMovesProvider.GetDrawCount(game);

    public List<MoveModel> GetMoves(GameFieldModel field)
    {
        var plan = FreeBlockedCard(field.Clone(), out var result);
        if (plan.Count > 0 && !knownPositions.Contains(result.ToBytes())) return plan;
        Func<GameFieldModel, List<MoveModel>>[] others = [UncoverCard, PlayWaste, OpenStock, EmptyColumnForKing];
        return others.Select(find => find(field.Clone())).FirstOrDefault(moves => moves.Count > 0) ?? [];
    }

    /// <summary>Sends a covered card home: its cover goes onto a card from a foundation, or onto a tableau.</summary>
    static List<MoveModel> FreeBlockedCard(GameFieldModel field, out GameFieldModel result)
    {
        result = field;
        foreach (var (blocked, cover) in GetBlockedCards(field))
        {
            if (GetTopFoundationCard(field, cover[0]) is { } host)
            {
                if (FindTableau(field, host) != null) return Play(field, [blocked], cover, [host]);
            }
            else if (field.OpenTableaux.Any(column => column.TopCard is { } top && CanHost(top, cover[0]) && field.CanMove(column, cover[0])))
            {
                return Play(field, [blocked], cover);
            }
        }
        return [];
    }

    /// <summary>Turns up a face-down card: the cards on it go onto one that lies anywhere in a foundation.</summary>
    static List<MoveModel> UncoverCard(GameFieldModel field)
    {
        foreach (var cover in GetCovers(field).Where(cover => !cover.Exists(card => card.IsJoker)))
        {
            if (FindInFoundations(field, cover[0]) is not { } found) continue;
            var (host, above) = found;
            foreach (var tableau in field.OpenTableaux)
            {
                var step = field.CanMove(tableau, host) ? null : GetTopFoundationCard(field, host);
                if (!field.CanMove(tableau, step ?? host) || !FitOnDifferentTableaux(field, above)) continue;
                List<List<CardModel>> groups = [cover, [host]];
                if (step is { } needed) groups.Add([needed]);
                return Play(field, [.. groups, .. above.Select(card => new List<CardModel> { card })]);
            }
        }
        return [];
    }

    /// <summary>Plays a card that lies open in the stock, or will once it was turned over.</summary>
    List<MoveModel> PlayWaste(GameFieldModel field)
    {
        var cards = field.Waste.Cards;
        var lowest = cards.FindIndex(card => card.IsOpened);
        if (lowest < 0) return [];
        if (GetTopFoundationCard(field, cards[lowest]) is { } host)
        {
            if (FindTableau(field, host) == null) return [];
            if (drawCount > 1) return Play(field, [cards[lowest]], [host]);
            return FindGuest(field, cards[lowest]) is { } guest ? Play(field, [guest], [cards[lowest]], [host]) : [];
        }

        var candidates = drawCount > 1 ? OpenWasteCardMovesProvider.GetEveryNth(cards, drawCount) : cards.Skip(lowest);
        foreach (var card in candidates)
        {
            if (GetTopFoundationCard(field, card) is { } above
                && (drawCount > 1 ? FindTableau(field, above) != null : FindGuest(field, card) != null))
            {
                return [new MoveModel(field.Waste.Id, field.Waste.Id, [card], lowest == 0 ? HintType.TurnWaste : HintType.OpenCard)];
            }
        }
        return [];
    }

    /// <summary>Opens the stock for a card that a foundation's top card could take.</summary>
    List<MoveModel> OpenStock(GameFieldModel field)
    {
        foreach (var card in OpenWasteCardMovesProvider.GetClosedCandidates(field.Waste.Cards, drawCount))
        {
            if (GetTopFoundationCard(field, card) is { } host && FindTableau(field, host) != null)
            {
                return drawCount > 1 || FindGuest(field, card) != null
                    ? [new MoveModel(field.Waste.Id, field.Waste.Id, [card], HintType.OpenCard)]
                    : [];
            }
        }
        return [];
    }

    /// <summary>Empties a column so that a king can leave a face-down card for it.</summary>
    static List<MoveModel> EmptyColumnForKing(GameFieldModel field)
    {
        if (GetCovers(field).Find(cover => cover[0].Rank == CardRank.K) is not { } king) return [];
        foreach (var column in GetWholeColumns(field))
        {
            if (GetTopFoundationCard(field, column[0]) is { } host && FindTableau(field, host) != null)
                return Play(field, king, column, [host]);
        }
        return [];
    }

    /// <summary>Plays the groups on the field, the last one first; each goes to the first column that takes it.</summary>
    static List<MoveModel> Play(GameFieldModel field, params List<CardModel>[] groups)
    {
        var moves = new List<MoveModel>();
        foreach (var group in groups.Reverse())
        {
            var targets = group.Count == 1 ? field.Foundations.Concat(field.OpenTableaux) : field.OpenTableaux;
            if (field.Columns.FirstOrDefault(column => column.Cards.Contains(group[0])) is not { } source
                || targets.FirstOrDefault(column => field.CanMove(column, group[0])) is not { } target)
            {
                continue;
            }
            var move = new MoveModel(source.Id, target.Id, group);
            field.ApplyMove(move);
            moves.Add(move);
        }
        return moves;
    }

    /// <summary>The face-up cards that could go home if nothing lay on them, with what does.</summary>
    static List<(CardModel Card, List<CardModel> Cover)> GetBlockedCards(GameFieldModel field)
        => [.. from tableau in field.OpenTableaux
               from place in Enumerable.Range(0, Math.Max(tableau.Cards.Count - 1, 0))
               let card = tableau.Cards[place]
               let cover = tableau.Cards[(place + 1)..]
               where card.IsOpened && !cover.Exists(above => above.IsJoker) && field.Foundations.Any(column => field.CanMove(column, card))
               select (card, cover)];

    /// <summary>What lies on the uppermost face-down card of each tableau.</summary>
    static List<List<CardModel>> GetCovers(GameFieldModel field)
        => [.. from tableau in field.Tableaux
               let closed = tableau.Cards.FindLastIndex(card => !card.IsOpened)
               let cover = tableau.Cards[(closed + 1)..]
               where closed >= 0 && cover.Count > 0 && !cover.SkipLast(1).Any(card => card.IsJoker)
               select cover];

    /// <summary>The cards of tableaux without a face-down card.</summary>
    static IEnumerable<List<CardModel>> GetWholeColumns(GameFieldModel field)
        => from tableau in field.Tableaux
           where tableau.Cards is [{ IsOpened: true }, ..] && !tableau.Cards.Exists(card => card.IsJoker)
           select tableau.Cards.ToList();

    /// <summary>A card that could go onto the given one, and would leave a face-down card or an empty column behind.</summary>
    static CardModel? FindGuest(GameFieldModel field, CardModel host)
        => GetCovers(field).Concat(GetWholeColumns(field)).Where(cards => CanHost(host, cards[0])).Select(cards => (CardModel?)cards[0]).FirstOrDefault();

    static bool CanHost(CardModel host, CardModel card)
        => host.Rank == CorvaneConst.AscendingRank(card.Rank) && (host.Suit & CorvaneConst.OppositeSuit(card.Suit)) != 0;

    /// <summary>The top card of a foundation that could take the card on a tableau. An ace alone stays at home.</summary>
    static CardModel? GetTopFoundationCard(GameFieldModel field, CardModel card)
        => field.Foundations.FirstOrDefault(column => column.Cards.Count > 1 && CanHost(column.Cards[^1], card))?.TopCard;

    /// <summary>A card anywhere in a foundation that could take the given one, with the cards above it.</summary>
    static (CardModel Host, List<CardModel> Above)? FindInFoundations(GameFieldModel field, CardModel card)
    {
        foreach (var foundation in field.Foundations.Reverse())
        {
            var place = foundation.Cards.FindIndex(host => CanHost(host, card));
            if (place >= 0) return (foundation.Cards[place], foundation.Cards[(place + 1)..]);
        }
        return null;
    }

    static ColumnModel? FindTableau(GameFieldModel field, CardModel card) => field.OpenTableaux.FirstOrDefault(column => field.CanMove(column, card));

    static bool FitOnDifferentTableaux(GameFieldModel field, List<CardModel> cards)
    {
        var targets = cards.ConvertAll(card => FindTableau(field, card));
        return !targets.Contains(null) && targets.Distinct().Count() == targets.Count;
    }
}
