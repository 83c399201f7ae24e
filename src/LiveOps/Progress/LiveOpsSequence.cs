namespace Corvane.LiveOps;

/// <summary>A level of a level pack: its stage from 0, its difficulty, and the id that names its deal.</summary>
public sealed record LiveOpsSequenceLevel(int S, int D, string Id);

/// <summary>A reward of a level pack.</summary>
/// <param name="type"><see cref="Award"/>, or the name or number of a <see cref="LiveOpsRewardType"/>.</param>
/// <param name="level">The number of complete levels at which it is due.</param>
/// <param name="value">The index of the event's award, or else the amount.</param>
public sealed record LiveOpsSequenceReward(string? type, int level, int value)
{
    public const string Award = "award";
}

/// <summary>The content of a level pack: the levels in the order of play, and the rewards.</summary>
public sealed record LiveOpsSequence(LiveOpsSequenceLevel[] Levels, LiveOpsSequenceReward[] Rewards)
{
    /// <summary>Every stage up to the highest is built, with levels or without, so their number has a limit.</summary>
    const int MostStages = 100;

    /// <summary>Returns the name of the pack's entry for a segment of players.</summary>
    public static string EntryName(int segment) => segment > 0 ? $"{nameof(LiveOpsSequence)}_{segment}" : nameof(LiveOpsSequence);

    public bool IsValid() =>
        Levels is { Length: > 0 } && Rewards is { Length: > 0 }
        && Levels.All(level => level is { S: >= 0 and < MostStages, Id.Length: > 0 })
        && Levels.DistinctBy(level => level.Id).Count() == Levels.Length
        && Rewards.All(reward => reward != null);
}
