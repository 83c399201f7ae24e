using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Table;

/// <summary>
/// Turns every change of the deal into the motion of its cards. The deal changes first and the cards follow, so the player can go on while they fly;
/// only the opening deal and a complete run that waits to go home hold the input.
/// </summary>
public sealed class CardsMover(
    GameController table,
    CoreGameController controller,
    HintController hints,
    IHintProvider hintProvider,
    ColumnViewProvider columns,
    CardViewProvider cards,
    CardAnimationSettings settings,
    InputLocker inputLocker,
    ITableFeedback feedback,
    MovePlacements? placements)
{
    Routine? deal;
    Task? search;
    int flights, waitingRuns;
    bool isInterrupted;

    /// <summary>Raised when a move was made or taken back and its cards take off.</summary>
    public event Action? MoveFinished;

    /// <summary>Raised with each move that was made, as its cards take off.</summary>
    public event Action<Move>? MoveApplied;

    /// <summary>Raised with a move that was refused, and the column that refused it.</summary>
    public event Action<Move?, ColumnView?>? MoveFailed;

    /// <summary>Raised before <see cref="MoveFinished"/> when an interstitial may follow the move, with whether it locks the input.</summary>
    public event Action<InterstitialPlacementBase, bool>? GsInter;

    /// <summary>True while cards fly, or a complete run waits to go home.</summary>
    public bool IsMoving => flights > 0 || IsBusy;

    /// <summary>True while a complete run waits to go home.</summary>
    public bool IsRunWaiting => waitingRuns > 0;

    /// <summary>True while the deal must not be changed by the player.</summary>
    bool IsBusy => waitingRuns > 0 || isInterrupted || deal is { IsDone: false };

    /// <summary>Makes a move that has a target, and whatever follows from it.</summary>
    public void ApplyMove(Move move)
    {
        if (placements?.OnBeforeMove(move) is not { } placement || table.Screens?.CurrentGameScreen is not { } screen)
        {
            Apply(move);
            return;
        }
        isInterrupted = true;
        placements.Show(placement, hidden => screen.HideUI(instant: false, hidden), shown => screen.ShowUI(instant: false, shown), () =>
        {
            isInterrupted = false;
            Apply(move);
        });
    }

    /// <summary>Plays the cards of a tap where they fit best, or shakes them.</summary>
    public void TryAutoMove(GameMove gameMove)
    {
        var move = gameMove.Move;
        move.Target ??= controller.FindTarget(move);
        if (move.Target == null)
            Refuse(gameMove, null);
        else
            ApplyMove(move);
    }

    /// <summary>Lets the cards fly back to where they came from.</summary>
    public void Refuse(GameMove gameMove, ColumnView? column)
    {
        MoveFailed?.Invoke(gameMove.Move, column);
        foreach (var view in gameMove.CardViews)
            Fly(view, MoveType.TurnBack, shakes: view == gameMove.CardViews[0]);
    }

    /// <summary>Reports a tap on the stock that deals nothing.</summary>
    public void InvokeMoveFailed(Move? move, ColumnView? column) => MoveFailed?.Invoke(move, column);

    /// <summary>Sends a complete run to a foundation once the cards that complete it have landed.</summary>
    public void SendHome(Tableau column)
    {
        waitingRuns++;
        var inputLock = inputLocker.LockInput(true);
        Moves.Later(settings.Move.MaxAnimationDuration, () =>
        {
            // The table may have changed since the run was complete.
            if (column.GetAutoMove() is not { } run || GetEmptyFoundation() is not { } home) return;
            run.Target = home;
            ApplyMove(run);
        }).On(table).OnEnded(() =>
        {
            waitingRuns--;
            inputLock.Unlock();
        });
    }

    /// <summary>Takes a joker out of the deal; it flies to the stock and disappears there.</summary>
    public void RemoveJoker(Card joker)
    {
        controller.RemoveJoker(joker);
        feedback.OnJoker();
        var view = cards[joker];
        var stock = columns.Stock?.Layout.Position ?? Vector2.Zero;
        flights++;
        view.DoMove(stock, settings.GetMoveTime(MoveType.AutoMove, view.Object.Position, stock))
            .OnCompleted(() => view.Object.Active = false)
            .OnEnded(() => flights--);
        Lay(null);
    }

    /// <summary>Takes back the last move of the player, with the runs that went home after it.</summary>
    public bool Undo()
    {
        if (IsBusy || controller.GetUndoMove() is not { } move) return false;
        for (var undone = move; undone != null; undone = undone.MoveType == MoveType.AutoMove ? controller.GetUndoMove() : null)
        {
            hintProvider.OnBeforeUndoMove();
            controller.MoveExecutor.ApplyUndo(undone);
        }
        Lay(null, move.MoveType);
        FinishMove();
        return true;
    }

    /// <summary>Brings every card to its place: those of the move as it says, the others as their piles close up or open.</summary>
    public void Lay(Move? move, MoveType type = MoveType.Move)
    {
        // After the winning move the cards belong to the celebration.
        if (move == null && controller.Game.Result == GameResult.Won) return;
        foreach (var column in columns.ColumnViews)
            column.Arrange();
        var moved = 0;
        foreach (var card in move?.Cards ?? [])
            Fly(cards[card], move!.MoveType, moved++ * move.MoveCardDelay);
        foreach (var column in columns.ColumnViews)
        {
            foreach (var card in column.Column.Cards)
            {
                var view = cards[card];
                if (move?.Cards.Contains(card) != true) MoveUp(view, type, isBesideMove: move != null);
                view.UpdateState(move?.Source == column.Column ? moved * move.MoveCardDelay : 0);
            }
            column.HideInvisibleCards();
        }
    }

    /// <summary>Puts all cards in their places and checks whether the player can continue.</summary>
    public void Rest()
    {
        PutAll();
        UpdateHints();
    }

    /// <summary>Puts every card to its place at once; those on their way fly there.</summary>
    public void PutAll()
    {
        // The pack is not dealt yet.
        if (deal is { IsDone: false }) return;
        foreach (var column in columns.ColumnViews)
        {
            column.Arrange();
            for (var i = 0; i < column.Column.CardsCount; i++)
            {
                var (view, place) = (cards[column.Column.Cards[i]], column.GetCardPosition(i));
                if (view.IsMoving) Fly(view, MoveType.Move);
                if (view.IsMoving || table.IsHeld(view)) continue;
                view.Pile = column.Column.Id;
                if (view.Object.Position != place) view.PutAt(place);
                view.SetHeld(false);
            }
            column.HideInvisibleCards();
        }
    }

    /// <summary>Deals the cards: the pack comes flying, and from it all piles at once.</summary>
    public void DealCardsAnimation() => deal = table.Run(Deal());

    IEnumerator<Wait> Deal()
    {
        var inputLock = inputLocker.LockInput(true);
        try
        {
            yield return Wait.For(BringPack());
            feedback.OnDeal();
            Lay(null, MoveType.Distribute);
        }
        finally
        {
            // Releases the lock also when the player leaves during the deal.
            inputLock.Unlock();
        }
    }

    IEnumerator<Wait> BringPack()
    {
        var top = columns.Stock?.Column.TopCard is { } card ? cards[card] : cards.Views.First();
        var start = columns.ViewData.CardsWinAnimTarget;
        foreach (var column in columns.ColumnViews)
            column.Arrange();
        foreach (var view in cards.Views)
        {
            view.PutAt(start);
            view.ShowBack();
            view.Object.Active = view == top;
        }
        yield return Wait.Seconds(0.3);
        var place = columns.Stock?.TopPosition ?? Vector2.Zero;
        var seconds = settings.GetMoveTime(MoveType.Distribute, start, place);
        top.DoMove(place, seconds);
        yield return Wait.Seconds(seconds);
        foreach (var view in cards.Views)
            view.PutAt(place);
    }

    void Apply(Move move)
    {
        controller.ApplyMove(move);
        feedback.OnMove(move);
        Lay(move);
        MoveApplied.Raise(move);
        if (controller.Game.State != GameState.Finished && controller.GetAutoMove(move) != null)
        {
            SendHome((Tableau)move.Target!);
            return;
        }
        if (placements?.OnAfterMove(move) is var (placement, locksInput) && table.Screens?.CurrentGameScreen is not { ToResultsButtonShown: true })
            GsInter?.Invoke(placement, locksInput);
        FinishMove();
    }

    /// <summary>Moves a card that is not part of the move to its new place.</summary>
    void MoveUp(CardView view, MoveType type, bool isBesideMove)
    {
        if (view.Pile == view.Card.ParentId && columns[view.Card.ParentId].Column is Waste) Fly(view, MoveType.WasteReposition);
        else Fly(view, type, seconds: isBesideMove ? settings.SqueezeDuration : null);
    }

    void Fly(CardView view, MoveType type, float delay = 0, float? seconds = null, bool shakes = false)
    {
        var column = columns[view.Card.ParentId];
        var target = column.GetCardPosition(view.Card.Place);
        if (table.IsHeld(view) || (view.IsMoving && view.Place == target)) return;
        if (!view.IsMoving) view.StopMove();
        if (view.Object.Position == target && !view.IsMoving)
        {
            view.PutAt(target);
            if (shakes) Shake(view);
            return;
        }
        view.Object.Active = true;
        var duration = seconds ?? settings.GetMoveTime(type, view.Object.Position, target);
        // A card that slides within its pile isn't lifted: it would hide a card that has landed on it meanwhile.
        var slides = view.IsInPile && view.Pile == column.Column.Id;
        view.Pile = column.Column.Id;
        var arrived = false;
        flights++;
        view.DoMove(target, duration, delay, lifts: !slides).OnCompleted(() => arrived = true).OnEnded(() =>
        {
            flights--;
            if (table.IsGone) return;
            column.HideInvisibleCards();
            if (!IsMoving) Rest();
            if (arrived && shakes) Shake(view);
        });
    }

    void Shake(CardView view)
    {
        view.OnMoveFailed();
        feedback.OnMoveFailed();
    }

    void FinishMove()
    {
        UpdateHints();
        MoveFinished?.Invoke();
    }

    void UpdateHints()
    {
        // While a search is awaited, its end updates them.
        if (search != null && search == hintProvider.Search) return;
        hints.UpdateHints();
        search = hintProvider.Search;
        if (search != null) table.Run(UpdateHints(search));
    }

    IEnumerator<Wait> UpdateHints(Task search)
    {
        yield return Wait.For(table.WaitFor(search));
        hints.UpdateHints();
    }

    ICardsColumn? GetEmptyFoundation() =>
        controller.Game.ColumnProvider.GetColumns(ColumnType.Foundation).FirstOrDefault(column => column.CardsCount == 0);
}
