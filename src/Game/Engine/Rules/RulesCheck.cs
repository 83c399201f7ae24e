/*
 * Checks a set of game rules from top to bottom and throws an InvalidDataException at the first
 * rule that fails, so one run reports one problem. Run holds the order: deck, columns by type,
 * totals across them, then card comparisons and move matrices. The helpers build the path of the
 * offending field, and all of them end in Demand, which alone throws. Nothing is changed or
 * returned.
 */
namespace Corvane.Game.Engine;

/// <summary>Validates a hand-edited rules file before a deal uses it.</summary>
static class RulesCheck
{
    /// <summary>Column ids take five bits of a saved card.</summary>
    const int MaxColumns = 32;

    /// <summary>A card's place takes nine bits.</summary>
    const int MaxCards = 511;

    public static void Run(GameRules rules)
    {
        Demand(rules.GetCardsCount() > 0, nameof(rules.Suits), "and DecksCount make no deck");
        // RulesProvider reads the first foundation and the first tableau unconditionally, so
        // neither list may be empty; wastes and free cells may be.
        Demand(rules.Foundations.Length > 0, nameof(rules.Foundations), "needs at least one column");
        Demand(rules.Tableaux.Length > 0, nameof(rules.Tableaux), "needs at least one column");
        // A foundation must have room for one card of every rank, other columns for just one card.
        Columns(rules.Foundations, nameof(rules.Foundations), ColumnType.Foundation, CorvaneConst.Ranks.Length);
        Columns(rules.Tableaux, nameof(rules.Tableaux), ColumnType.Tableau, 1);
        Columns(rules.Wastes, nameof(rules.Wastes), ColumnType.Waste, 1);
        Columns(rules.FreeCells, nameof(rules.FreeCells), ColumnType.FreeCell, 1);

        var columns = rules.Foundations.Length + rules.Tableaux.Length + rules.Wastes.Length + rules.FreeCells.Length;
        Demand(columns <= MaxColumns, nameof(rules.Tableaux), $"and the other columns are {columns}, more than {MaxColumns}");
        // Dealing fewer cards than the deck holds passes: seven tableaux of 1 to 7 cards deal 28.
        var dealt = rules.Tableaux.Sum(tableau => tableau.CardStates.Length);
        Demand(dealt <= rules.GetCardsCount(), nameof(rules.Tableaux), $"deal {dealt} cards of {rules.GetCardsCount()}");

        Compares(rules.StackFormation.SameColor, $"{nameof(rules.StackFormation)}.{nameof(StackFormation.SameColor)}");
        Compares(rules.StackFormation.SameSuit, $"{nameof(rules.StackFormation)}.{nameof(StackFormation.SameSuit)}");
        Compares(rules.StackMovement.SameColor, $"{nameof(rules.StackMovement)}.{nameof(StackMovement.SameColor)}");
        Compares(rules.StackMovement.SameSuit, $"{nameof(rules.StackMovement)}.{nameof(StackMovement.SameSuit)}");
        Matrix(rules.SingleCardMatrix, nameof(rules.SingleCardMatrix));
        Matrix(rules.StackMatrix, nameof(rules.StackMatrix));
    }

    /// <summary>
    /// The array may really be a TableauData[] or the like, so only read from it: storing another
    /// column type would throw.
    /// </summary>
    static void Columns(ColumnData[] columns, string field, ColumnType type, int leastCapacity)
    {
        for (var i = 0; i < columns.Length; i++)
        {
            var column = columns[i];
            Demand(column.ColumnType == type, $"{field}[{i}].{nameof(column.ColumnType)}", $"must be {(int)type}");
            Demand(column.MaxCards >= leastCapacity && column.MaxCards <= MaxCards,
                $"{field}[{i}].{nameof(column.MaxCards)}", $"must be from {leastCapacity} to {MaxCards}");
            if (column is TableauData tableau)
                Demand(tableau.CardStates.Length <= column.MaxCards, $"{field}[{i}].{nameof(tableau.CardStates)}", "deals more than MaxCards");
        }
    }

    /// <summary>
    /// The two flags combine to 3, so 4 or a negative number fails, while 0 passes although it
    /// blocks all but jokers.
    /// </summary>
    static void Compares(RuleValue value, string field)
        => Demand(value is >= 0 and <= (RuleValue.Yes | RuleValue.No), field, "must be 0 (never), 1 (alike), 2 (different) or 3 (either)");

    /// <summary>
    /// The matrix indexer throws an error that names no field when a row is absent.
    /// </summary>
    static void Matrix(PlaceRuleMatrix matrix, string field)
    {
        foreach (var type in Enum.GetValues<ColumnType>())
            Demand(matrix.HasRow(type), $"{field}._rows", $"has no row for column type {(int)type}");
    }

    /// <summary>
    /// The problem text continues the field name as one sentence, hence those that begin with
    /// "and".
    /// </summary>
    static void Demand(bool holds, string field, string problem)
    {
        if (!holds) throw new InvalidDataException($"{nameof(GameRules)}.{field} {problem}.");
    }
}
