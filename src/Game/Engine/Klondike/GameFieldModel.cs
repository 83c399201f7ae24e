namespace Corvane.Game.Engine;

/// <summary>A whole table to try moves on: foundations, tableaux and the stock.</summary>
public sealed class GameFieldModel
{
    readonly RulesProvider rules;

    public GameFieldModel(CorvaneGame game)
    {
        rules = game.RulesProvider;
        ColumnType[] types = [ColumnType.Foundation, ColumnType.Tableau, ColumnType.Waste];
        Columns = [.. types.SelectMany(type => game.ColumnProvider.GetColumns(type)).Select(column => new ColumnModel(column))];
    }

    GameFieldModel(GameFieldModel other)
    {
        rules = other.rules;
        Columns = [.. other.Columns.Select(column => column.Clone())];
    }

    public IReadOnlyList<ColumnModel> Columns { get; }

    public IEnumerable<ColumnModel> Foundations => Columns.Where(column => column.ColumnType == ColumnType.Foundation);

    public IEnumerable<ColumnModel> Tableaux => Columns.Where(column => column.ColumnType == ColumnType.Tableau);

    /// <summary>The tableaux without those that a joker closes.</summary>
    public IEnumerable<ColumnModel> OpenTableaux => Tableaux.Where(column => column.TopCard is not { IsJoker: true });

    public ColumnModel Waste => Columns.First(column => column.ColumnType == ColumnType.Waste);

    public GameFieldModel Clone() => new(this);

    /// <summary>Whether the card fits on the column.</summary>
    public bool CanMove(ColumnModel column, CardModel card) => rules.GetColumnRules(column.ColumnType)!.CanMove(column, card);

    /// <summary>The card that would leave the column next.</summary>
    public CardModel? GetTopCard(ColumnModel column) => rules.GetColumnRules(column.ColumnType)!.GetTopCard(column);

    /// <summary>Plays the move without asking whether it is allowed. Nothing turns face up.</summary>
    public void ApplyMove(MoveModel move)
    {
        var source = Columns.First(column => column.Id == move.SourceId).Cards;
        source.RemoveRange(source.IndexOf(move.Cards[0]), move.Cards.Count);
        Columns.First(column => column.Id == move.TargetId).Cards.AddRange(move.Cards);
    }

    /// <summary>The position as bytes: a code for each card, and a 0 after each column.</summary>
    public byte[] ToBytes() => [.. Columns.SelectMany(column => column.Cards.Select(PositionKey.GetCode).Append((byte)0))];

    public override string ToString() => $"Columns:\n{IndexedLines.Of(Columns)}";
}
