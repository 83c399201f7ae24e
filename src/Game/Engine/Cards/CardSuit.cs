namespace Corvane.Game.Engine;

/// <summary>A suit, or in rules and colour tests a set of suits.</summary>
[Flags]
public enum CardSuit : byte
{
    None = 0,
    Spades = 1,
    Clubs = 2,
    Hearts = 4,
    Diamonds = 8,
}
