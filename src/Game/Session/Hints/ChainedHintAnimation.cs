using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Session;

/// <summary>
/// Builds one motion that shows all moves of a hint. The moves of a plan build on one another; others each start from the table as it
/// lies.
/// </summary>
sealed class ChainedHintAnimation(IHintCards cards, HintAnimationSettings settings)
{
    /// <param name="hint">The moves to show.</param>
    /// <param name="onMoveStarted">Called with the index of each move and the number of moves.</param>
    public Sequence Build(HintModel hint, Action<int, int> onMoveStarted)
    {
        var moves = hint.Hints.ConvertAll(item => item.Move);
        var isPlan = hint.IsMultiStageHint;
        var sequence = new Sequence();
        foreach (var (index, move) in moves.Index())
        {
            var start = index * (settings.SingleHintDuration + settings.NextHintDelay);
            var next = moves.ElementAtOrDefault(index + 1);
            var target = move.Target!;
            var place = target.CardsCount + (isPlan ? moves.Take(index).Sum(earlier => GetGrowth(target, earlier)) : 0);
            sequence.CallAt(start, () =>
            {
                onMoveStarted(index, moves.Count);
                if (isPlan) Uncover(move, next);
            });

            var stays = isPlan && next != null && (next.Source == move.Source || next.Target == target);
            foreach (var (order, card) in move.Cards.Index())
            {
                if (cards.Copy(card, place + order + 1) is not { } copy) continue;
                var home = copy.Position;
                sequence.CallAt(start, () =>
                {
                    if (!isPlan) copy.Position = home;
                    copy.Active = true;
                });
                sequence.Insert(start, copy.MoveLocalTo(cards.GetCardPosition(target, place + order), settings.SingleHintDuration));
                sequence.CallAt(start + settings.SingleHintDuration, () => copy.Active = stays);
            }
        }
        return sequence;
    }

    static int GetGrowth(ICardsColumn column, Move move) => move.Target == column ? move.Count : move.Source == column ? -move.Count : 0;

    /// <summary>Shows what the move lays bare, where the plan needs it.</summary>
    void Uncover(Move move, Move? next)
    {
        var source = move.Source;
        var place = move.Cards[0].Place;
        if (source.ColumnType == ColumnType.Foundation && place > 0) cards.SetShown(source.Cards[place - 1], true);
        if (place == 0 || next?.Source == source) move.Cards.ForEach(card => cards.SetShown(card, false));
    }
}
