namespace Corvane.LiveOps;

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
