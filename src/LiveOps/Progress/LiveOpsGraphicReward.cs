namespace Corvane.LiveOps;

/// <summary>The quality of an award.</summary>
public enum RewardValue
{
    None,
    Bronze,
    Silver,
    Gold,
}

/// <summary>What an award looks like.</summary>
public sealed record LiveOpsGraphicReward
{
    public int FrameStyle { get; init; }

    public RewardValue RewardValue { get; init; }

    /// <summary>The prefix of the text keys that name the award.</summary>
    public string? LocalPrefix { get; init; }

    /// <summary>The name of the picture in the award container.</summary>
    public string Name { get; init; } = "";

    /// <summary>The id of the award container, or -1.</summary>
    public int PackId { get; init; }

    public LiveOpsResourceType ResourceType { get; init; }

    public QzrTextureType InPackType { get; init; }

    /// <summary>The lesser awards that this one replaces, or null.</summary>
    public List<int>? IdsToHide { get; init; }
}
