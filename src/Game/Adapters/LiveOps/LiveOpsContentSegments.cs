using Corvane.Core;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.LiveOps;

namespace Corvane.Game.Adapters;

/// <summary>Gives players the first variant of a level pack until they win an event, then the second. Remote config switches this on.</summary>
public sealed class LiveOpsContentSegments(IDataProvider store, ConfigWrapper config)
{
    const string FirstSegmentPassedKey = "first_live_ops_segment_passed";

    readonly bool isEnabled = config.GetValue(ConfigKeys.SegmentationEnabled, 0, value => value is 0 or 1, "segmentation_enabled != 0 && != 1") == 1;

    public bool FirstSegmentPassed
    {
        get => store.GetValue(FirstSegmentPassedKey, false);
        set => store.SetValue(FirstSegmentPassedKey, value);
    }

    /// <summary>Returns the player's segment in the current event; 0 when its level pack has no variants, or hasn't arrived yet.</summary>
    public int GetContentSegment(LiveOpsController liveOps)
    {
        if (!isEnabled || liveOps.CurrentEvent is not { } ev) return 0;
        var pack = ev.Config.GetPackId(LiveOpsResourceType.LevelsPack);
        if (liveOps.ResourceManager.GetResourceVersion(pack) == null || liveOps.GetLevelString(LiveOpsSequence.EntryName(1)) == "") return 0;
        return FirstSegmentPassed ? 2 : 1;
    }

    public void OnEventStateChanged(LiveOpsEvent ev, LiveOpsEventState state)
    {
        if (isEnabled && state == LiveOpsEventState.Won) FirstSegmentPassed = true;
    }
}
