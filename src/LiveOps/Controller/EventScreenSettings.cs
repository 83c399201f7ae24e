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

/// <summary>What the event screen is opened with.</summary>
public sealed record EventScreenSettings
{
    /// <summary>The place as analytics name it.</summary>
    public LiveOpsAnalytics.OpenPlacement Placement { get; init; }

    public LiveOpsScreenPlacement OpenPlacement { get; init; }

    /// <summary>The stage to show; -1 for the one being played.</summary>
    public int CurrentPage { get; init; } = -1;

    /// <summary>Whether the tutorial opens by itself, for the first time.</summary>
    public bool IsOnBoarding { get; init; }

    public int TargetTutorialPage { get; init; }
}
