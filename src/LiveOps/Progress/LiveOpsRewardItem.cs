using Corvane.Core;
using Corvane.Stages;

namespace Corvane.LiveOps;

public enum LiveOpsRewardType
{
    Hint = 0,
    Postcard = 100,
    Medal = 101,
}

/// <summary>The quality of an award.</summary>
public enum RewardValue
{
    None,
    Bronze,
    Silver,
    Gold,
}

/// <summary>A reward that was granted.</summary>
/// <param name="Id">The id of the event's award, or -1.</param>
/// <param name="Type">What it is.</param>
/// <param name="Data">The amount, or for an award a <see cref="LiveOpsGraphicReward"/> as JSON.</param>
public sealed record LiveOpsRewardItem(int Id, LiveOpsRewardType Type, string? Data)
{
    /// <summary>Returns the award's picture data, or null for a reward that is only an amount.</summary>
    public LiveOpsGraphicReward? GetGraphicData() =>
        Data is ['{', ..] ? LiveOpsContext.GetInstance<IJsonProvider>()?.FromJson<LiveOpsGraphicReward>(Data) : null;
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

    public Picture? GetSprite()
    {
        var controller = LiveOpsContext.GetInstance<LiveOpsController>();
        return ResourceType == LiveOpsResourceType.CustomReward
            ? controller?.GetCustomAward((int)RewardValue)
            : controller?.GetSprite(Name, PackId, LiveOpsResourceType.CustomReward, InPackType);
    }
}
