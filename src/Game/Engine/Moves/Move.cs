namespace Corvane.Game.Engine;

/// <summary>What else a move does.</summary>
[Flags]
public enum AdditionalMoveAction
{
    None = 0,

    /// <summary>The moved cards turn face up.</summary>
    OpenMovedCards = 1,

    /// <summary>The card that the move uncovers turns face up.</summary>
    OpenCardInSource = 2,
}

/// <summary>Cards on their way from one column to another, or what a click on the stock does.</summary>
public sealed class Move(ICardsColumn source, List<Card> cards, MoveType moveType, float moveCardDelay = 0)
{
    /// <summary>The cards in the order in which they arrive.</summary>
    public List<Card> Cards => cards;

    public ICardsColumn Source => source;

    public MoveType MoveType => moveType;

    /// <summary>Seconds that each card starts after the one before it.</summary>
    public float MoveCardDelay => moveCardDelay;

    public AdditionalMoveAction MoveAction { get; set; }

    /// <summary>Where the cards go; none until it is chosen.</summary>
    public ICardsColumn? Target { get; set; }

    /// <summary>Whether the move earned the points for joining cards of one suit.</summary>
    public bool ScoreApplied { get; set; }

    /// <summary>The points of the move itself.</summary>
    public int Score { get; set; }

    /// <summary>The points for the card that it uncovered.</summary>
    public int AdditionalScore { get; set; }

    public int Count => cards.Count;

    public Card? FirstCard => cards.Count > 0 ? cards[0] : null;

    public override string ToString() => $"cards count = {Count}, source id = {source.Id}, target id = {Target?.Id ?? -1}";
}

/// <summary>Compares the columns of two moves. A target that is not chosen yet matches nothing.</summary>
public static class MoveExtension
{
    /// <summary>Whether the first move takes its cards from where the second one puts its own.</summary>
    public static bool IsSourceTargetForOtherMove(this Move move1, Move move2) => move1.Source.Id == move2.Target?.Id;

    /// <summary>Whether both moves go to the same column.</summary>
    public static bool IsTargetTargetForOtherMove(this Move move1, Move move2) => move1.Target is { } target && target.Id == move2.Target?.Id;
}
