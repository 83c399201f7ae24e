using Corvane.Game.Session;

namespace Corvane.Game.Table;

/// <summary>Chooses the layout of the table for the player's hand.</summary>
public sealed class GameViewDataProvider(CorvaneGameSetupData setup, HandModeProvider hand)
{
    const int FirstInOneRow = 2;

    /// <summary>Whether the rules come with layouts in one row, for wide windows.</summary>
    public bool HasOneRow => setup.Variants.Count > FirstInOneRow;

    /// <param name="isOneRow">Whether the finished runs and the stock stand beside the piles, not above them.</param>
    public GameViewData GetViewData(bool isOneRow = false)
    {
        var index = (isOneRow ? FirstInOneRow : 0) + (hand.IsLeftHand ? 1 : 0);
        return setup.Variants[index < setup.Variants.Count ? index : 0];
    }
}
