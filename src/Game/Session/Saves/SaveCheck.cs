using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>Validates a save: its cards exist and can be reached, its counters are in range, and its moves can be undone.</summary>
sealed class SaveCheck(GameRules rules)
{
    /// <summary>Upper limits: beyond any real game, and far enough from integer overflow.</summary>
    const int MostCounted = 10_000_000, MostPoints = 1_000_000_000;

    readonly ColumnData[] columns = [.. rules.Foundations, .. rules.Tableaux, .. rules.Wastes, .. rules.FreeCells];

    int StockAtStart => rules.GetCardsCount() - rules.Tableaux.Sum(tableau => tableau.CardStates.Length);

    /// <summary>Returns why the save can't be played, or null when it is valid.</summary>
    public string? FindDamage(GameSave save, string saveKey)
    {
        if (save.SaveKey != saveKey) return $"It calls itself \"{save.SaveKey}\".";
        if (save.Cards is not { Length: > 0 }) return null;
        var cards = Array.ConvertAll(save.Cards, Card.GetCard);
        if (!Enum.IsDefined(save.GameMode) || !Enum.IsDefined(save.ScoreMode) || !Enum.IsDefined(save.DrawMode)) return "Its mode is unknown.";
        if (!AreCountersPossible(save.Stats ?? new(), cards)) return "A counter is out of range.";
        if (!IsWholeDeck(cards)) return "Its cards are no whole deck.";
        if (Array.Exists(cards, card => card.ParentId >= columns.Length)) return "A card lies on a column that isn't there.";

        var piles = columns.Select((_, id) => cards.Where(card => card.ParentId == id).OrderBy(card => card.Place).Select(card => card.Model).ToList()).ToArray();
        if (columns.Zip(piles).Any(column => column.Second.Count > column.First.MaxCards)) return "A column holds too many cards.";
        if (piles[rules.Foundations.Length..][..rules.Tableaux.Length].Any(pile => pile is [.., { IsOpened: false }])) return "A pile ends face down.";
        if (cards.Count(card => columns[card.ParentId] is WasteData) > StockAtStart) return "The stock holds cards that were dealt.";
        return save.Moves != null && Enumerable.Reverse(save.Moves).All(move => TakeBack(move, piles)) ? null : "Its moves can't be taken back.";
    }

    bool AreCountersPossible(GameStats stats, Card[] cards)
    {
        int[] counters = [stats.MovesCount, stats.TimeInSeconds, stats.WastePassesCount, stats.UsedHintsCount, stats.UsedUndoCount, stats.NoMoreMovesShowCount];
        // Auto-solve takes jokers off the table, but not in Spider.
        var jokersGone = (long)stats.JokersCount - cards.Count(card => card.IsJoker);
        return counters.All(counter => counter is >= 0 and <= MostCounted)
            && stats.Score is >= -MostPoints and <= MostPoints
            && (rules.SendsRunsHome ? jokersGone == 0 : jokersGone is >= 0 and <= MostCounted);
    }

    /// <summary>Takes cards off the top of a pile, if they are the ones that lie there.</summary>
    static bool Lift(List<CardModel> pile, params CardModel[] cards)
    {
        if (!pile.TakeLast(cards.Length).SequenceEqual(cards)) return false;
        pile.RemoveRange(pile.Count - cards.Length, cards.Length);
        return true;
    }

    /// <summary>Whether these are as many cards as the rules ask for, and of each suit among them every rank equally often.</summary>
    bool IsWholeDeck(Card[] cards)
    {
        if (!cards.All(card => CorvaneConst.Suits.Contains(card.Suit) && (card.IsJoker || CorvaneConst.Ranks.Contains(card.Rank)))) return false;
        var deck = cards.Where(card => !card.IsJoker).ToList();
        var kinds = deck.DistinctBy(card => card.Suit).Count() * CorvaneConst.Ranks.Length;
        return deck.Count == rules.GetCardsCount() && deck.CountBy(card => card.Model).All(kind => kind.Value * kinds == deck.Count);
    }

    /// <summary>Undoes a logged move on the piles; false when it can't have been the last one.</summary>
    bool TakeBack(SerializedMove? move, List<CardModel>[] piles)
    {
        if (move?.Cards is not { Length: > 0 } || !IsColumn(move.SourceId) || !(move.TargetId == -1 || IsColumn(move.TargetId))) return false;
        var cards = Array.ConvertAll(move.Cards, card => Card.GetCard(card).Model);
        var source = piles[move.SourceId];
        switch (move.MoveType, columns[move.SourceId])
        {
            case (MoveType.Open or MoveType.TurnBack, WasteData { IsAutoDistribute: false }):
                return cards.All(source.Contains);
            case (MoveType.Distribute, WasteData):
                var tableaux = piles.Skip(rules.Foundations.Length).Take(rules.Tableaux.Length).ToArray();
                if (!cards.Index().Reverse().All(dealt => Lift(tableaux[dealt.Index % tableaux.Length], dealt.Item))) return false;
                break;
            case (MoveType.Move, not (FoundationData or WasteData { IsAutoDistribute: true })) or (MoveType.AutoMove, TableauData):
                if (!IsColumn(move.TargetId) || move.TargetId == move.SourceId || !Lift(piles[move.TargetId], cards)) return false;
                break;
            default:
                return false;
        }
        // A run goes home ace first, and comes back king first.
        source.AddRange(move.MoveType == MoveType.Move ? cards : Enumerable.Reverse(cards));
        return source.Count <= columns[move.SourceId].MaxCards;
    }

    bool IsColumn(int id) => id >= 0 && id < columns.Length;
}
