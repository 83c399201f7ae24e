namespace Corvane.DailyChallenges;

public enum DailyChallengeDayState
{
    /// <summary>A place in the grid before the month's first day or after its last.</summary>
    Empty,
    Day,
}

/// <summary>What one cell of the calendar shows.</summary>
public sealed record DailyChallengeCalendarDayData(DateTime Date, float Progress, DailyChallengeDayState State)
{
    public static DailyChallengeCalendarDayData Empty => new(DateTime.MinValue, 0, DailyChallengeDayState.Empty);

    /// <summary>Whether the day was just solved, and its star has not landed yet.</summary>
    public bool IgnoreProgressForAnimation { get; set; }

    public bool IsDone => DailyChallengeMonthData.IsDone(Progress);

    /// <summary>Whether the cell is a day that has begun, so that it can be played.</summary>
    public bool IsUnlocked => State == DailyChallengeDayState.Day && Date <= DailyChallengeTimeManager.Today;
}
