namespace Corvane.Awards;

/// <summary>The cup of one month of daily challenges.</summary>
public sealed class AwardChallenge : AwardMeta
{
    /// <summary>The days of the month.</summary>
    public int RequiredValue { get; init; }

    /// <summary>The days completed.</summary>
    public int CurrentValue { get; set; }

    /// <summary>From 1 to 12.</summary>
    public int Month { get; init; }

    public int Year { get; init; }
}
