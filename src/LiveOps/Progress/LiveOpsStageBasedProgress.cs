namespace Corvane.LiveOps;

/// <summary>The stored levels of an event. The name of the derived class is part of the record's key.</summary>
public abstract class LiveOpsStageBasedProgress
{
    /// <summary>The version of the level pack that the record was built from.</summary>
    public string? Version { get; set; }

    public List<LiveOpsLevel> Levels { get; set; } = [];

    public List<LiveOpsSequenceReward> Rewards { get; set; } = [];

    /// <summary>Takes the levels in which another copy of the game has got further; returns whether there were any.</summary>
    public bool Merge(LiveOpsStageBasedProgress? sync)
    {
        var changed = false;
        foreach (var level in Levels)
        {
            if (sync?.Levels.Find(other => other.LevelId == level.LevelId) is not { } further || further.Progress <= level.Progress) continue;
            level.Progress = further.Progress;
            level.State = further.State;
            changed = true;
        }
        return changed;
    }
}

public sealed class MapProgress : LiveOpsStageBasedProgress;

public sealed class LiveOpsPostcardLevelsProgress : LiveOpsStageBasedProgress;
