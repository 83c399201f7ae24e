using Corvane.Game.Engine;
using Corvane.Game.Shell;

namespace Corvane.Game.Screen;

/// <summary>Chooses the message for a refused move.</summary>
public static class BrokenRule
{
    /// <summary>The key of the rule that the move has broken, if it has broken any.</summary>
    /// <param name="move">The cards that were to move; none for a tap on a stock that gives nothing.</param>
    /// <param name="target">The column that refused them.</param>
    public static string? Find(Move? move, ICardsColumn? target)
    {
        if (target?.ColumnType == ColumnType.Waste) return move == null ? CorvaneLocalKeys.HintOnlyOnePassWastePile : null;
        // Cards that are dropped on their own column break no rule.
        if (move?.FirstCard is not { } first || target == move.Source) return null;
        return target switch
        {
            { ColumnType: ColumnType.Tableau } when move.Cards.Any(card => card.IsJoker) => CorvaneLocalKeys.HintJokerNotMovableByStack,
            { ColumnType: ColumnType.Tableau, TopCard: { } top } => CorvaneConst.DescendingRank(top.Rank) == first.Rank
                ? CorvaneLocalKeys.HintAlternatedSuits
                : CorvaneLocalKeys.HintCardDescending,
            { ColumnType: ColumnType.Tableau } => CorvaneLocalKeys.HintKings,
            { ColumnType: ColumnType.Foundation } when first.IsJoker => CorvaneLocalKeys.HintJokerNotMovableToFoundations,
            { ColumnType: ColumnType.Foundation } => target.CardsCount > 0 || first.Rank == CardRank.A
                ? CorvaneLocalKeys.HintFoundationAscending
                : CorvaneLocalKeys.HintAces,
            _ => null,
        };
    }
}
