/*
 * Starts levels locked and opens the next incomplete one when a level is finished, before the base
 * class saves the progress, so the unlock is stored too.
 */
namespace Corvane.LiveOps;

/// <summary>An event whose levels open one after another along a map. Each medal replaces the ones before it.</summary>
public sealed class MapGameEvent(LiveOpsEvent parent, LiveOpsEventInitializationData data) : LiveOpsStageBasedEvent<MapProgress>(parent, data)
{
    protected override LiveOpsLevelState InitialState => LiveOpsLevelState.Locked;

    protected override void OnLevelComplete(LiveOpsLevel level)
    {
        base.OnLevelComplete(level);
        // LevelNum counts from 1, so finishing level 3 skips three entries and searches from level
        // 4.
        var next = Levels.Skip(level.LevelNum).FirstOrDefault(later => later.State != LiveOpsLevelState.Complete);
        if (next?.State == LiveOpsLevelState.Locked) next.State = LiveOpsLevelState.Unlocked;
    }

    protected override (LiveOpsRewardType, LiveOpsGraphicReward) GetAwardItem(LiveOpsGraphicReward graphic, int completeLevels)
    {
        // The strict comparison keeps the medal being given out of its own hide list; awards
        // missing from the configuration drop out.
        var earlier = LevelsProgress.Rewards
            .Where(reward => reward.type == LiveOpsSequenceReward.Award && reward.level < completeLevels)
            .Select(reward => Parent.Config.GetAward(reward.value)?.id)
            .OfType<int>()
            .ToList();
        return (LiveOpsRewardType.Medal, graphic with { IdsToHide = earlier.Count > 0 ? earlier : null });
    }
}
