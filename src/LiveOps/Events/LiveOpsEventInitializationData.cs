using Corvane.Core;

namespace Corvane.LiveOps;

/// <summary>The services that all events share.</summary>
public sealed record LiveOpsEventInitializationData
{
    public required ILiveOpsAppStateSender AppStateSender { get; init; }

    public required ILiveOpsProgressCollection ProgressCollection { get; init; }

    public required IJsonProvider JsonProvider { get; init; }

    public required LiveOpsResourceManager ResourceManager { get; init; }

    public required LiveOpsAnalytics Analytics { get; init; }

    public required IPackTemplates Templates { get; init; }

    /// <summary>Called with an event whose texts and windows have been read.</summary>
    public required Action<LiveOpsEvent> InitializeEventData { get; init; }

    /// <summary>Called with an event's id and the rewards that the player has earned.</summary>
    public required Action<int, IReadOnlyList<LiveOpsRewardItem>> ApplyReward { get; init; }
}
