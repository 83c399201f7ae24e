namespace Corvane.Game.Engine;

/// <summary>The A/B groups that decide how deals are scored.</summary>
public interface IScoringGroups
{
    /// <summary>Whether random deals are stages of a run; the stock and the clock then cost no points.</summary>
    bool NewLoop { get; }

    bool TimeLowersScore { get; }

    bool MovesLowerScore { get; }

    /// <summary>Whether a lost run may go on once.</summary>
    bool SecondChance { get; }
}
