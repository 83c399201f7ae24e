namespace Corvane.Game.Engine;

public enum MoveType
{
    /// <summary>Cards go from one column to another.</summary>
    Move = 0,

    /// <summary>Stock cards are opened in place.</summary>
    Open = 1,

    /// <summary>The opened stock is turned face down again.</summary>
    TurnBack = 2,

    /// <summary>The stock deals a card to each tableau.</summary>
    Distribute = 3,

    /// <summary>A complete run goes to a foundation.</summary>
    AutoMove = 4,

    /// <summary>Cards that stay in the stock move up. It is shown, but never played or logged.</summary>
    WasteReposition = 5,
}
