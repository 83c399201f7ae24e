namespace Corvane.Game.Engine;

/// <summary>The columns of a deal, numbered in the order foundations, tableaux, stocks, free cells.</summary>
public sealed class ColumnProvider
{
    readonly List<ICardsColumn> columns = [];
    readonly Dictionary<ColumnType, List<ICardsColumn>> byType = [];

    public ColumnProvider(CorvaneGame game, GameRules rules, RulesProvider rulesProvider)
    {
        ColumnData[] all = [.. rules.Foundations, .. rules.Tableaux, .. rules.Wastes, .. rules.FreeCells];
        foreach (var data in all)
        {
            var column = CreateColumn(columns.Count, data, rulesProvider.GetColumnRules(data.ColumnType)!, game);
            columns.Add(column);
            if (!byType.TryGetValue(column.ColumnType, out var sameType)) byType[column.ColumnType] = sameType = [];
            sameType.Add(column);
        }
    }

    /// <summary>Every column, in the order of the ids.</summary>
    public IReadOnlyList<ICardsColumn> GetColumns() => columns;

    public ICardsColumn GetColumn(int id) => id >= 0 && id < columns.Count
        ? columns[id]
        : throw new ArgumentException($"Column with Id {id} not found!");

    /// <summary>The columns of the type; an empty list when the deal has none.</summary>
    public IReadOnlyList<ICardsColumn> GetColumns(ColumnType columnType) => byType.GetValueOrDefault(columnType) ?? [];

    public bool TryGetColumns(ColumnType columnType, out IReadOnlyList<ICardsColumn> columns)
    {
        columns = GetColumns(columnType);
        return columns.Count > 0;
    }

    static ICardsColumn CreateColumn(int id, ColumnData data, ColumnRuleProvider rules, CorvaneGame game) => data switch
    {
        TableauData tableau => new Tableau(id, tableau, rules, game),
        WasteData waste => new Waste(id, waste, rules, game),
        _ => new CardsColumn(id, data, rules, game),
    };
}
