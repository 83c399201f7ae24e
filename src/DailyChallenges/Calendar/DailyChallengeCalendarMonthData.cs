namespace Corvane.DailyChallenges;

/// <summary>What one page of the calendar shows.</summary>
/// <param name="month">The first day of the month.</param>
public sealed class DailyChallengeCalendarMonthData(DateTime month) : ICellData
{
    /// <summary>The id of the month page among the templates of a list.</summary>
    public const int CalendarMonth = 1;

    public string DateKey { get; } = DailyChallengeMonthData.GetKey(month);

    public DateTime Month => month;

    /// <summary>Empty cells up to the weekday of the 1st, then a cell for each day.</summary>
    public IReadOnlyList<DailyChallengeCalendarDayData> Days { get; internal set; } = [];

    public bool IsAwardReceived { get; internal set; }

    public bool IsCompletedMonth { get; internal set; }

    /// <summary>Whether the month is complete, or is the present one and solved up to today.</summary>
    public bool IsCompletedAllAvailableDays { get; internal set; }

    /// <summary>Whether the month has earned a cup that was not handed out yet.</summary>
    public bool IsCupDue => IsCompletedMonth && !IsAwardReceived;

    /// <summary>The width of the page in the list.</summary>
    public float ElementWidth { get; set; }

    /// <summary>The day to select when the page is next filled: the one that was just solved, or was selected before a resize.</summary>
    public DateTime? CompletedLevelDate { get; set; }

    public float GetCellSize() => ElementWidth;

    public int GetTemplateId() => CalendarMonth;
}
