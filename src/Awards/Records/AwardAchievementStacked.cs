namespace Corvane.Awards;

/// <summary>The stages of one achievement, which share a place in the cabinet.</summary>
public sealed class AwardAchievementStacked(int stackId, IEnumerable<AwardAchievement> awards)
{
    public int StackId { get; } = stackId;

    /// <summary>The stages, the first one first.</summary>
    public IReadOnlyList<AwardAchievement> Awards { get; } = [.. awards.OrderBy(award => award.Stage)];

    /// <summary>The first stage that is not accepted, or else the last; null for an empty stack.</summary>
    public AwardAchievement? CurrentAward => Awards.FirstOrDefault(award => award.state != AwardState.Accepted) ?? Awards.LastOrDefault();

    /// <summary>The stage whose picture is shown: the last one reached, or else the first.</summary>
    public AwardAchievement? AwardToShow => CurrentAward is { Stage: not 0, state: not AwardState.Accepted } next
        ? Awards.ElementAtOrDefault(next.Stage - 1) ?? next
        : CurrentAward;

    /// <summary>Whether no stage is reached yet.</summary>
    public bool IsLockedFace => CurrentAward is { Stage: 0, state: not AwardState.Accepted };
}
