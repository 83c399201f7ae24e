namespace Corvane.Game.Engine;

/// <summary>A move that a hint search considers.</summary>
public sealed record MoveModel(int SourceId, int TargetId, List<CardModel> Cards, HintType HintType = HintType.GeneralMoves)
{
    public MoveModel(ColumnModel source, ColumnModel target, params List<CardModel> cards) : this(source.Id, target.Id, cards)
    {
    }

    /// <summary>Whether both take the same cards, lying the same side up, the same way.</summary>
    public bool IsEqual(MoveModel other) => SourceId == other.SourceId && TargetId == other.TargetId
        && Cards.SequenceEqual(other.Cards)
        && Cards.Zip(other.Cards).All(pair => pair.First.IsOpened == pair.Second.IsOpened);

    /// <summary>Whether this move takes the other one back.</summary>
    public bool IsReverse(MoveModel other) => IsEqual(other with { SourceId = other.TargetId, TargetId = other.SourceId });

    public override string ToString()
        => $"HintType = {HintType}\n<color=yellow>Source = {SourceId}</color>\n<color=green>Target = {TargetId}</color>\n"
            + $"CardModels: \n{IndexedLines.Of(Cards)}";
}
