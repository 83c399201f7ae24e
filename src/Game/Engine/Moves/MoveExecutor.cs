/*
 * Plays moves on the live columns and reverses them, keeping the score events, the move count and
 * the log in game.Moves in step. ApplyMove changes the cards first and logs the move afterwards;
 * undoing takes two calls, GetUndoMove to pop and rebuild the last entry and then ApplyUndo to
 * reverse it. Rebuilding finds the cards by where they lie now, so undos must run strictly from
 * the newest move back. Both directions share game.CardsIndexesWithScore as a stack: each card
 * pushed for joining a run or suit is popped when that join is undone.
 */
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Game.Engine;

/// <summary>Applies moves to a deal's columns and takes them back: cards, points, move count and move log together.</summary>
public sealed class MoveExecutor
{
    readonly CoreGameController controller;
    readonly CorvaneGame game;
    readonly IGameSurroundings surroundings;
    /// <summary>
    /// The order matters: Distribute deals by index into this list, and GetMoveCards finds the
    /// dealt cards again by the same index.
    /// </summary>
    readonly IReadOnlyList<ICardsColumn> tableaux;

    internal MoveExecutor(CoreGameController controller, IGameSurroundings surroundings)
    {
        this.controller = controller;
        game = controller.Game;
        this.surroundings = surroundings;
        tableaux = game.ColumnProvider.GetColumns(ColumnType.Tableau);
        OnMovesChanged += game.OnMovesChanged;
    }

    /// <summary>Raised after every move, every undo, and when the log is emptied.</summary>
    public event Action? OnMovesChanged;

    /// <summary>Raised with the deal's new number of moves.</summary>
    public event Action<int>? OnMovesCountChanged;

    public void ApplyMove(Move move)
    {
        switch (move.MoveType)
        {
            case MoveType.Move:
                MoveCards(move);
                break;
            case MoveType.Open:
                ((Waste)move.Source).OpenCards(move);
                break;
            case MoveType.TurnBack:
                ((Waste)move.Source).TurnBack();
                SendWasteAction();
                move.Score = Send(GameEventType.RecycleWaste);
                break;
            case MoveType.Distribute:
                Distribute(move);
                surroundings.OnDistributeFromWaste();
                SendWasteAction();
                break;
            case MoveType.AutoMove:
                Transfer(move);
                Send(GameEventType.MoveFromTableauToFoundation);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(move), move.MoveType, null);
        }

        // By now the moved cards are gone, so the top card is the uncovered one. Its side is not
        // checked here: the flag must be set only if that card lies face down, since undoing turns
        // it down again.
        if (move.MoveAction.HasFlag(AdditionalMoveAction.OpenCardInSource) && move.Source.TopCard is { } uncovered)
        {
            uncovered.IsOpened = true;
            if (move.Source.ColumnType == ColumnType.Tableau) move.AdditionalScore = Send(GameEventType.FlipTableauCard);
        }
        if (move.MoveType != MoveType.AutoMove) CountMove();
        // Logged after the switch, because MoveCards decides ScoreApplied there and the entry must
        // carry it.
        game.Moves.Add(Serialize(move));
        OnMovesChanged.Raise();
        controller.CheckAutoSolve();
    }

    /// <summary>Takes the last entry off the log and rebuilds its move; none when the log is empty.</summary>
    public Move? GetUndoMove()
    {
        if (game.Moves is not [.., var last]) return null;
        var move = GetMoveFromSerialized(last);
        // Removed only after the rebuild, so an exception leaves the entry in place. The caller
        // must then pass the move to ApplyUndo, or the next entry would be matched with the wrong
        // cards.
        game.Moves.RemoveAt(game.Moves.Count - 1);
        return move;
    }

    /// <summary>Takes back a move that <see cref="GetUndoMove"/> rebuilt.</summary>
    public void ApplyUndo(Move move)
    {
        switch (move.MoveType)
        {
            case MoveType.Move:
                TakeBack(move);
                // The choice rests on the logged ScoreApplied, not on the table, so the pop below
                // matches the push made in MoveCards.
                var code = EventTypeProvider.GetUndoEventType(move);
                if (code == GameEventType.UndoMoveFromTableauToTableauStack) game.CardsIndexesWithScore.GetLastAndRemove();
                Send(code);
                break;
            case MoveType.Open:
                ((Waste)move.Source).CloseCards(move);
                break;
            case MoveType.TurnBack:
                ((Waste)move.Source).UndoTurnBack();
                Send(GameEventType.UndoRecycleWaste);
                break;
            case MoveType.Distribute:
                UndoDistribute(move);
                break;
            case MoveType.AutoMove:
                // Cards that arrived as A, 2, 3 go back as 3, 2, A, which restores their order in
                // the source.
                move.Cards.Reverse();
                TakeBack(move);
                Send(GameEventType.UndoMoveFromTableauToFoundation);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(move), move.MoveType, null);
        }

        OnMovesChanged.Raise();
        Send(GameEventType.Undo);
        // An undo adds to the count rather than lowering it: from 10, a move and its undo give 12.
        // Automatic moves count in neither direction.
        if (move.MoveType != MoveType.AutoMove) CountMove();
        controller.CheckAutoSolve();
    }

    /// <summary>Empties the log: nothing before this can be undone.</summary>
    public void ClearMoves()
    {
        game.Moves.Clear();
        OnMovesChanged.Raise();
    }

    int Send(GameEventType code) => controller.InvokeGameEvent(code);

    void SendWasteAction()
    {
        if (game.GameMode != GameMode.Tutorial) surroundings.SendScreenActionWasteTrigger(game);
    }

    void CountMove()
    {
        game.Stats.MovesCount++;
        OnMovesCountChanged.Raise(game.Stats.MovesCount);
    }

    void MoveCards(Move move)
    {
        // Must be asked before Transfer, as it compares the first card's suit with the target's
        // top card, which would afterwards be a moved card. It must also precede
        // RememberScoredCard, since a card already in the list earns nothing.
        var code = EventTypeProvider.GetEventType(game, move);
        move.ScoreApplied = code == GameEventType.MoveFromTableauToTableauStack;
        if (move.ScoreApplied) RememberScoredCard(move.Cards[0]);
        Transfer(move);
        move.Score = Send(code);
    }

    static void Transfer(Move move)
    {
        // Checked before any card is removed, so that none is lost.
        var target = move.Target ?? throw new ArgumentException("The move has no target.", nameof(move));
        move.Source.RemoveRange(move);
        target.AddRange(move.Cards);
    }

    void TakeBack(Move move)
    {
        // The uncovered card is turned down before the others return, while it is still the
        // source's top card.
        if (move.MoveAction.HasFlag(AdditionalMoveAction.OpenCardInSource) && move.Source.TopCard is { } uncovered)
        {
            uncovered.IsOpened = false;
            Send(GameEventType.UndoFlipTableauCard);
        }
        move.Target!.RemoveRange(move);
        move.Source.AddRange(move.Cards);
    }

    void Distribute(Move move)
    {
        move.Source.RemoveRange(move);
        for (var i = 0; i < move.Count; i++)
        {
            var card = move.Cards[i];
            var tableau = (Tableau)tableaux[i % tableaux.Count];
            card.IsOpened |= move.MoveAction.HasFlag(AdditionalMoveAction.OpenMovedCards);
            // Tested before AddCard, while the top card is still the one being dealt onto.
            if (ContinuesRun(tableau, card))
            {
                RememberScoredCard(card);
                move.Score = Send(GameEventType.MoveFromTableauToTableauStack);
            }
            tableau.AddCard(card);
            if (tableau.GetAutoMove() is { } autoMove) surroundings.ApplyAutoMoveWithMaxMoveDelay(autoMove);
        }
    }

    void UndoDistribute(Move move)
    {
        var cards = new List<Card>(move.Count);
        // Runs backwards so that scored cards are popped in the reverse order of their pushes.
        // Cards dealt as a, b, c are collected as c, b, a, leaving a last, to be taken first
        // again.
        for (var i = move.Count - 1; i >= 0; i--)
        {
            var card = move.Cards[i];
            var tableau = game.ColumnProvider.GetColumn(card.ParentId);
            // Taken off before ContinuesRun, so the test sees the same top card as when dealing.
            // The card is turned down only after that test, for the same reason.
            tableau.Remove(card);
            if (ContinuesRun(tableau, card))
            {
                game.CardsIndexesWithScore.GetLastAndRemove();
                Send(GameEventType.UndoMoveFromTableauToTableauStack);
            }
            card.IsOpened = false;
            cards.Add(card);
        }
        move.Source.AddRange(cards);
    }

    bool ContinuesRun(ICardsColumn tableau, Card card)
        => tableau.TopCard is { } top && game.RulesProvider.GetColumnRules(ColumnType.Tableau)!.AreCardsStackable(top.Model, card.Model);

    /// <summary>
    /// The index is narrowed to a byte just as in EventTypeProvider, which searches this list; both
    /// must keep the same form.
    /// </summary>
    void RememberScoredCard(Card card) => game.CardsIndexesWithScore.Add((byte)game.CardProvider.GetCardIndex(card));

    static SerializedMove Serialize(Move move)
    {
        var cards = new int[move.Count];
        for (var i = 0; i < cards.Length; i++)
            cards[i] = move.Cards[i].GetSerializedData();
        // Score here holds the ScoreApplied flag, not points, so a rebuilt move starts with zero
        // points. A target of -1 means none and is read back as null.
        return new SerializedMove
        {
            SourceId = move.Source.Id,
            TargetId = move.Target?.Id ?? -1,
            MoveAction = move.MoveAction,
            MoveType = move.MoveType,
            Cards = cards,
            Score = move.ScoreApplied,
        };
    }

    /// <summary>Rebuilds the last logged move from the cards as they lie now.</summary>
    public Move GetMoveFromSerialized(SerializedMove entry)
    {
        var source = game.ColumnProvider.GetColumn(entry.SourceId);
        var target = entry.TargetId < 0 ? null : game.ColumnProvider.GetColumn(entry.TargetId);
        return new Move(source, GetMoveCards(entry, source, target), entry.MoveType)
        {
            Target = target,
            MoveAction = entry.MoveAction,
            ScoreApplied = entry.Score,
        };
    }

    /// <summary>The live cards of a logged move. The log tells only how many they were: they lie where the move left them.</summary>
    List<Card> GetMoveCards(SerializedMove entry, ICardsColumn source, ICardsColumn? target) => entry.MoveType switch
    {
        MoveType.Move or MoveType.AutoMove => LastOf(target?.Cards ?? [], entry.Cards.Length),
        MoveType.Open => LastOf(((Waste)source).OpenedCards, entry.Cards.Length),
        MoveType.TurnBack => [.. source.Cards],
        MoveType.Distribute => [.. Enumerable.Range(0, entry.Cards.Length).Select(i => tableaux[i % tableaux.Count].TopCard).OfType<Card>()],
        _ => throw new ArgumentOutOfRangeException(nameof(entry), entry.MoveType, null),
    };

    static List<Card> LastOf(IReadOnlyList<Card> cards, int count)
    {
        var last = new List<Card>(count);
        // Keeps the cards in column order: 3 of 10 gives indexes 7, 8, 9. If fewer cards lie there
        // than asked for, the start is negative and the result is empty, not partial.
        for (var i = cards.Count - count; i >= 0 && i < cards.Count; i++)
            last.Add(cards[i]);
        return last;
    }
}
