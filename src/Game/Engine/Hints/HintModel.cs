namespace Corvane.Game.Engine;

/// <summary>The result of a request for a hint.</summary>
/// <param name="hintType">The kind of hint.</param>
/// <param name="hints">The moves, the best first.</param>
public sealed class HintModel(HintType hintType, List<HintItem> hints)
{
    public HintType HintType => hintType;

    /// <summary>The moves. The list is shared: what a tutorial step adds is seen by every reader of this position's hint.</summary>
    public List<HintItem> Hints => hints;

    /// <summary>Whether the moves are steps of one plan, rather than a choice.</summary>
    public bool IsMultiStageHint { get; init; }
}

/// <summary>A suggested move.</summary>
public sealed class HintItem(Move move)
{
    public Move Move => move;

    /// <summary>What to do right after it, if anything.</summary>
    public Move? NextMove { get; init; }
}
