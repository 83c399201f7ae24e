using Corvane.Core;

namespace Corvane.LiveOps;

public enum LiveOpsRewardType
{
    Hint = 0,
    Postcard = 100,
    Medal = 101,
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
