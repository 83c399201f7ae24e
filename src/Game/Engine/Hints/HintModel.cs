namespace Corvane.Game.Engine;

/// <summary>What a hint tells the player to do.</summary>
public enum HintType
{
    NoMoves = 0,
    GeneralMoves = 1,
    BackMoves = 2,

    /// <summary>Open or deal cards from the stock.</summary>
    OpenCard = 3,
    TurnWaste = 4,
    PutFreeCardOnJoker = 5,

    /// <summary>Use the empty column.</summary>
    EmptyColumn = 6,
}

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

/// <summary>Finds the moves worth making.</summary>
public interface IHintProvider
{
    /// <summary>The hint for the current position.</summary>
    HintModel GetHint();

    /// <summary>Must run before every undo, so that the position left by it may be reached again.</summary>
    void OnBeforeUndoMove();
}
