namespace Corvane.Game.Screen;

/// <summary>What a step of the tutorial shows again and again, until the player does it.</summary>
public abstract record TutorialHint
{
    /// <summary>So many cards from the top of one column to another.</summary>
    public sealed record GivenMove(int IdFrom, int IdTo, int NumOfCards) : TutorialHint;

    /// <summary>The best move between the tableaux, however the cards lie.</summary>
    public sealed record BestMove : TutorialHint;

    /// <summary>A click on the stock, which does nothing during the hints at moves.</summary>
    public sealed record Deal : TutorialHint;

    /// <summary>A click on a stock that opens its cards beside itself, as Klondike's does.</summary>
    public sealed record TurnStock : TutorialHint;
}
