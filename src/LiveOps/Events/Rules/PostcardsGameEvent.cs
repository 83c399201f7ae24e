namespace Corvane.LiveOps;

/// <summary>An event whose stages are postcards: their levels can be played in any order, and each finished one is an award in a frame.</summary>
public sealed class PostcardsGameEvent(LiveOpsEvent parent, LiveOpsEventInitializationData data)
    : LiveOpsStageBasedEvent<LiveOpsPostcardLevelsProgress>(parent, data)
{
    protected override LiveOpsLevelState InitialState => LiveOpsLevelState.Unlocked;

    protected override (LiveOpsRewardType, LiveOpsGraphicReward) GetAwardItem(LiveOpsGraphicReward graphic, int completeLevels) =>
        (LiveOpsRewardType.Postcard, graphic with { FrameStyle = (int)graphic.RewardValue });
}
