/*
 * Suggests how to use a joker lying on top of a tableau. GetMoves looks for a free card to put
 * onto it, trying the waste before the tableaux, and only when there is none does StepAside plan
 * two moves that release the card beneath a joker. The field is only read.
 */
namespace Corvane.Game.Engine;

/// <summary>Puts a joker to use: a free card goes onto it, or it steps aside for a card that can go home.</summary>
public sealed class JokerMovesProvider : IMovesProvider
{
    public List<MoveModel> GetMoves(GameFieldModel field)
    {
        if (field.Tableaux.FirstOrDefault(column => column.TopCard is { IsJoker: true }) is not { } joker) return [];
        var free = field.Tableaux.Prepend(field.Waste).FirstOrDefault(column => column != joker && IsFree(field, column, joker));
        return free != null
            ? [new MoveModel(free.Id, joker.Id, free.Cards[free.StretchStart..], HintType.PutFreeCardOnJoker)]
            : StepAside(field);
    }

    /// <summary>
    /// A run starting at the bottom of its column counts unless a king leads it; one starting
    /// higher counts unless a joker lies directly beneath, so cards already on a joker are not
    /// offered to another.
    /// </summary>
    static bool IsFree(GameFieldModel field, ColumnModel source, ColumnModel joker)
    {
        var start = source.StretchStart;
        return start >= 0
            && (start == 0 ? source.Cards[0].Rank != CardRank.K : !source.Cards[start - 1].IsJoker)
            && field.CanMove(joker, source.Cards[start]);
    }

    static List<MoveModel> StepAside(GameFieldModel field)
    {
        foreach (var column in field.Tableaux)
        {
            if (column.Cards is not [.., var blocked, { IsJoker: true } joker]
                || field.Foundations.FirstOrDefault(foundation => field.CanMove(foundation, blocked)) is not { } home)
            {
                continue;
            }
            var others = field.Tableaux.Where(other => other != column).ToList();
            // The joker must go first, because the blocked card lies under it; an empty column is
            // preferred as its place.
            return [new MoveModel(column, others.Find(other => other.Cards.Count == 0) ?? others[0], joker), new MoveModel(column, home, blocked)];
        }
        return [];
    }
}
