namespace Corvane.LiveOps;

/// <summary>From where the event screen is opened.</summary>
[Flags]
public enum LiveOpsScreenPlacement
{
    Tutorial = 1,
    RewardPopup = 2,
    GameScreen = 4,
    WinScreen = 8,
    Banner = 16,
    LoseScreen = 32,
    Deeplink = 64,

    /// <summary>The places from which a player can come back to an event that has ended meanwhile.</summary>
    LosePlacements = RewardPopup | GameScreen | WinScreen | LoseScreen,
}
