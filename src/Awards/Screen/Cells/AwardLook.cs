using Corvane.Stages;

namespace Corvane.Awards;

/// <summary>What a cell shows of a cup, a trophy or a stack of achievements.</summary>
/// <param name="Pictured">The award whose picture is shown.</param>
/// <param name="Title">The text under the picture.</param>
/// <param name="IsLocked">Whether the picture is grey.</param>
public sealed record AwardLook(AwardMeta Pictured, string Title, bool IsLocked)
{
    public Picture? Frame { get; init; }

    /// <summary>The share of the bar, or null for no bar.</summary>
    public float? Progress { get; init; }

    /// <summary>The small text at the bottom: the progress in numbers, or a date.</summary>
    public string? Note { get; init; }

    /// <summary>Whether it is marked as waiting to be claimed.</summary>
    public bool IsClaimable { get; init; }

    public bool HasGift { get; init; }

    public static AwardLook Of(AwardChallenge cup, AwardsManager awards)
    {
        var isLocked = cup.state != AwardState.Accepted;
        return new(cup, awards.Texts.GetMonthLocalized(cup.Month), isLocked)
        {
            Progress = isLocked ? Share(cup.CurrentValue, cup.RequiredValue) : null,
            Note = isLocked ? awards.Texts.GetProgressTextLocalized(cup) : null,
        };
    }

    public static AwardLook Of(AwardEvent award, AwardsManager awards)
    {
        var isCollected = award.EventState == AwardEventState.Collected;
        return new(award, awards.Texts.GetAwardLocalized(award), !isCollected)
        {
            Frame = award.IsPostcard ? awards.Sprites.GetFrameSprite(award.FrameType) : null,
            Note = isCollected ? awards.Texts.GetCollectedDateTextLocalized(award.received_timestamp) : null,
        };
    }

    /// <summary>Returns the look of a stack that is not empty: the picture of the last stage reached, and the words of the next.</summary>
    public static AwardLook Of(AwardAchievementStacked stack, AwardsManager awards)
    {
        var current = stack.CurrentAward!;
        var isUnderWay = current.state == AwardState.Locked;
        var isClaimable = current.state == AwardState.Wait;
        return new(stack.AwardToShow!, awards.Texts.GetAchievementLocalized(current), stack.IsLockedFace)
        {
            Progress = isUnderWay ? Share(current.CurrentValue, current.RequiredValue) : null,
            Note = isUnderWay ? awards.Texts.GetProgressTextLocalized(current) : null,
            IsClaimable = isClaimable,
            HasGift = isClaimable && current.WithGift,
        };
    }

    static float Share(int current, int required) => required > 0 ? Math.Clamp((float)current / required, 0, 1) : 0;
}
