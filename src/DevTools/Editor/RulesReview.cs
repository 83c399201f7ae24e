using Corvane.Game.Engine;

namespace Corvane.DevTools;

/// <summary>Says what rules still lack, or null when a part of them is complete. Unfinished rules may be saved, and often dealt.</summary>
public static class RulesReview
{
    /// <summary>Returns the first thing that any page of the editor would mark, after the name of its column or page where several are alike.</summary>
    public static string? Review(this GameRules rules) =>
        rules.ReviewDeck()
        ?? rules.ReviewColumns()
        ?? ReviewEach(rules.Foundations) ?? ReviewEach(rules.Tableaux) ?? ReviewEach(rules.Wastes) ?? ReviewEach(rules.FreeCells)
        ?? rules.StackFormation.Review().In("Stacking")
        ?? rules.StackMovement.Review().In("Moving")
        ?? rules.SingleCardMatrix.Review().In("One card")
        ?? rules.StackMatrix.Review().In("Stack");

    public static string? ReviewDeck(this GameRules rules) => rules.GetCardsCount() > 0 ? null : "Choose a suit and at least one deck.";

    public static string? ReviewColumns(this GameRules rules)
    {
        // No foundation takes more than a run, whatever its limit is.
        var room = rules.Foundations.Sum(foundation => Math.Clamp(foundation.MaxCards, 0, CorvaneConst.Ranks.Length));
        var cards = rules.GetCardsCount();
        if (rules.Tableaux.Length == 0) return "Add at least one tableau.";
        if (rules.Foundations.Length == 0) return "Add at least one foundation.";
        return room < cards ? $"The foundations hold {room} cards, but the deck has {cards}." : null;
    }

    public static string? Review(this ColumnData column) => column switch
    {
        { MaxCards: <= 0 } => "Max cards must be above 0.",
        RankDependedColumnData ranked when (ranked.StartRanks & GuiCardRankDropDown.Any) == 0 => "Choose the ranks that may start this column.",
        WasteData { DrawCount: <= 0 } => "Draw count must be above 0.",
        _ => null,
    };

    public static string? Review(this StackFormation stacking) => Review(stacking.FormationMax, stacking.SameColor, stacking.SameSuit);

    public static string? Review(this StackMovement moving) => Review(moving.MovableMax, moving.SameColor, moving.SameSuit);

    public static string? Review(this PlaceRuleMatrix matrix) =>
        matrix[ColumnType.Tableau] == ColumnType.None ? "The Tableau row must allow at least one type." : null;

    static string? ReviewEach(ColumnData[] columns) =>
        columns.Select((column, i) => column.Review().In($"{column.ColumnType} {i + 1}")).FirstOrDefault(problem => problem != null);

    static string? In(this string? problem, string place) => problem == null ? null : $"{place}: {problem}";

    static string? Review(int maxCards, RuleValue sameColor, RuleValue sameSuit)
    {
        if (maxCards == 0) return "Max cards must be above 0.";
        if (sameColor == 0) return "Same colour needs Yes, No or both.";
        return sameSuit == 0 ? "Same suit needs Yes, No or both." : null;
    }
}
