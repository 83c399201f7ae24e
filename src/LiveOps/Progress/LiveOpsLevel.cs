namespace Corvane.LiveOps;

public enum LiveOpsLevelState
{
    Locked,
    Unlocked,
    Played,
    Complete,
}

/// <summary>One level and how far the player has got in it.</summary>
public sealed class LiveOpsLevel
{
    /// <summary>From 0.</summary>
    public int Stage { get; init; }

    public int Difficulty { get; init; }

    /// <summary>The place in the level pack, from 1.</summary>
    public int LevelNum { get; init; }

    public LiveOpsLevelState State { get; set; } = LiveOpsLevelState.Unlocked;

    /// <summary>From 0 to 1.</summary>
    public float Progress { get; set; }

    public string LevelId { get; init; } = "";

    /// <summary>Free text that stays with the level when its pack is updated.</summary>
    public string? ProgressData { get; set; }
}
