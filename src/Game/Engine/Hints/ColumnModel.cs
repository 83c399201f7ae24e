namespace Corvane.Game.Engine;

/// <summary>A column as the hint search sees it: a copy on which moves can be tried.</summary>
public sealed class ColumnModel(int id, ColumnType columnType, List<CardModel> cards)
{
    public ColumnModel(ICardsColumn column) : this(column.Id, column.ColumnType, [.. column.Cards.Select(card => card.Model)])
    {
    }

    /// <summary>The live column's id.</summary>
    public int Id => id;

    public ColumnType ColumnType => columnType;

    /// <summary>The cards from the bottom up.</summary>
    public List<CardModel> Cards => cards;

    public CardModel? TopCard => cards.Count > 0 ? cards[^1] : null;

    /// <summary>Where the face-up cards that end at the top begin, jokers left out; -1 when there are none.</summary>
    public int StretchStart
    {
        get
        {
            var below = cards.FindLastIndex(card => !card.IsOpened || card.IsJoker);
            return below == cards.Count - 1 ? -1 : below + 1;
        }
    }

    public ColumnModel Clone() => new(id, columnType, [.. cards]);

    public override string ToString() => $"Id = {id}, ColumnType = {columnType}\n Cards:\n{IndexedLines.Of(cards)}";
}
