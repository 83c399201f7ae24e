using Corvane.Game.Engine;
using Corvane.Game.Session;

namespace Corvane.Game.Table;

/// <summary>Chooses the layout of the table for the player's hand.</summary>
public sealed class GameViewDataProvider(CorvaneGameSetupData setup, HandModeProvider hand)
{
    public GameViewData GetViewData() => setup.Variants[hand.IsLeftHand && setup.Variants.Count > 1 ? 1 : 0];
}
