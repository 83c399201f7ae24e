namespace Corvane.Game.Engine;

/// <summary>What a hint tells the player to do.</summary>
public enum HintType
{
    NoMoves = 0,
    GeneralMoves = 1,

    /// <summary>All moves there are, because it isn't known which of them helps.</summary>
    BackMoves = 2,

    /// <summary>Open or deal cards from the stock.</summary>
    OpenCard = 3,
    TurnWaste = 4,
    PutFreeCardOnJoker = 5,

    /// <summary>Use the empty column.</summary>
    EmptyColumn = 6,
}
