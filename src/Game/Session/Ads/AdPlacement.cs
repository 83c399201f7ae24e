using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>The moments at which an interstitial may be asked for.</summary>
public enum AdPlacement
{
    None,
    LevelStart,
    GameWin,
    Waste,
    Foundation,
    SpiderDealCards,
    SpiderFoundation,
}
