namespace Corvane.Game.Engine;

/// <summary>The rules of each type of column. All columns of a type share those made from the first of them.</summary>
public sealed class RulesProvider(GameRules rules)
{
    readonly FoundationRuleProvider foundation = new(rules.Foundations[0], rules);
    readonly TableauRuleProvider tableau = new(rules.Tableaux[0], rules);
    readonly WasteRuleProvider waste = new(rules);
    readonly FreeCellRuleProvider? freeCell = rules.FreeCells is [var first, ..] ? new(first, rules) : null;

    /// <summary>The rules of the type, or none when the game has no such columns.</summary>
    public ColumnRuleProvider? GetColumnRules(ColumnType type) => type switch
    {
        ColumnType.Foundation => foundation,
        ColumnType.Tableau => tableau,
        ColumnType.Waste => waste,
        ColumnType.FreeCell => freeCell,
        _ => null,
    };
}
