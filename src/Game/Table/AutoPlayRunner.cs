using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Table;

/// <summary>Plays a deal to its end by its own hints, and at last card by card to the foundations.</summary>
public sealed class AutoPlayRunner(
    GameController table, HintController hints, CorvaneGame game, InputLocker inputLocker, CardAnimationSettings settings)
{
    Routine? routine;

    /// <summary>Starts playing. The callback gets true at the start, and false when the deal is won.</summary>
    public void Run(Action<bool> started)
    {
        if (routine is { IsDone: false }) return;
        routine = table.Run(Play(started));
    }

    IEnumerator<Wait> Play(Action<bool> started)
    {
        var inputLock = inputLocker.LockInput(true);
        try
        {
            started(true);
            yield return Wait.NextFrame;
            while (game.State != GameState.Finished && NextMove() is { } move)
            {
                table.CardsMover.ApplyMove(move);
                yield return Wait.Until(() => !table.CardsMover.IsMoving);
                yield return Wait.Seconds(settings.AutoMoveDelay);
                while (FindJokerToRemove() is { } joker)
                {
                    table.CardsMover.RemoveJoker(joker);
                    yield return Wait.Until(() => !table.CardsMover.IsMoving);
                }
            }
        }
        finally
        {
            game.ForceAutoSolve = false;
            inputLock.Unlock();
        }
        if (game.Result != GameResult.Won) yield break;
        yield return Wait.Seconds(settings.AutoMoveDelay);
        started(false);
    }

    /// <summary>Where cards go home one by one, a joker on top of a tableau is only in their way.</summary>
    Card? FindJokerToRemove() => game.GameRules.SendsRunsHome
        ? null
        : game.ColumnProvider.GetColumns(ColumnType.Tableau).FirstOrDefault(column => column.TopCard is { IsJoker: true })?.TopCard;

    Move? NextMove()
    {
        if (!game.ForceAutoSolve)
        {
            hints.UpdateHints();
            if (hints is { HintType: not HintType.BackMoves, Hints: [{ Move: var hinted }, ..] }) return hinted;
            game.ForceAutoSolve = true;
        }
        hints.UpdateHintsForceAutosolve();
        return hints.Hints is [{ Move: var forced }, ..] ? forced : null;
    }
}
