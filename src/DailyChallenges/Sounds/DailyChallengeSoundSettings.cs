namespace Corvane.DailyChallenges;

public enum DailyChallengeSoundType
{
    Click,
    StarFlyAnimation,
    CalendarMonthAnimation,
    CupScreenAnimation,
}

/// <summary>Names the clip of each of the module's sounds.</summary>
public sealed record DailyChallengeSoundSettings(DailyChallengeSoundSettings.AudioData[] Data)
{
    /// <summary>A sound, and the path of its clip in the assets.</summary>
    public sealed record AudioData(DailyChallengeSoundType Type, string Clip);
}
