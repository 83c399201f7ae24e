using Corvane.Stages;
using Corvane.Ui;
using static Corvane.DailyChallenges.DailyChallengeTimeManager;

namespace Corvane.DailyChallenges;

/// <summary>Turns the stored progress into the pages of the calendar, and chooses the page that it opens on.</summary>
public sealed class DailyChallengeCalendarDataController
{
    readonly DailyChallengeDataController data;
    readonly List<DailyChallengeCalendarMonthData> months = [];

    /// <summary>Builds all pages, and keeps them up to date from now on.</summary>
    public DailyChallengeCalendarDataController(DailyChallengeDataController data)
    {
        this.data = data;
        data.LevelComplete += OnLevelComplete;
        data.ProgressChanged += OnProgressChanged;
        data.UpdateAwardState += OnAwardChanged;
        data.MigrationCompleted += Refresh;
        ThemeManager.OnThemeChanged += Refresh;
        Refresh();
    }

    /// <summary>Raised when pages were rebuilt.</summary>
    public event Action? OnCalendarDataChanged;

    /// <summary>The page that the calendar opens on; -1 when the month that it should show has none.</summary>
    public int OpeningMonthIndex { get; set; }

    /// <summary>The pages whose cups are still to be handed out, oldest first.</summary>
    public List<int> MonthIndicesForAnimation { get; } = [];

    /// <summary>The day whose progress was last reported.</summary>
    public DateTime CurrentLevelDate { get; set; }

    /// <summary>Whether that report solved the day.</summary>
    public bool IsLevelCompleted { get; set; }

    /// <summary>The colours that all day cells share.</summary>
    public DailyChallengeCalendarDayColorConfig ColorConfig { get; private set; } = new();

    public static DayOfWeek GetFirstDayOfWeek() => Stage.Current.Device.FirstWeekday;

    /// <summary>Returns the pages, oldest first.</summary>
    public IReadOnlyList<DailyChallengeCalendarMonthData> GetMonthsData() => months;

    public DailyChallengeCalendarMonthData GetMonthByIndex(int monthIndex) => months[monthIndex];

    /// <summary>Rebuilds all pages and selects today's, as when the date has changed.</summary>
    public void Refresh()
    {
        ColorConfig = new();
        months.Clear();
        var (first, last) = GetRange();
        for (var month = first; month <= last; month = month.AddMonths(1)) months.Add(Fill(new(month)));
        Select(Today);
        OnCalendarDataChanged?.Invoke();
    }

    /// <summary>Forgets the last report, and selects the newest page that has a day left to solve.</summary>
    public void ResetSelectedMonthForBanner()
    {
        TakeCompletedLevel();
        ShowAllStars();
        var open = months.FindLastIndex(month => !month.IsCompletedAllAvailableDays);
        Select(open < 0 ? months.Count - 1 : open);
    }

    /// <summary>Returns the day that the last report solved, if it solved one, and forgets the report.</summary>
    public DateTime? TakeCompletedLevel()
    {
        DateTime? completed = IsLevelCompleted ? CurrentLevelDate.Date : null;
        IsLevelCompleted = false;
        CurrentLevelDate = DateTime.MinValue;
        return completed;
    }

    /// <summary>Lets no day wait for its star any longer.</summary>
    public void ShowAllStars()
    {
        foreach (var day in months.SelectMany(month => month.Days)) day.IgnoreProgressForAnimation = false;
    }

    void OnLevelComplete(DateTime date, float progress)
    {
        ShowAllStars();
        CurrentLevelDate = date;
        IsLevelCompleted = DailyChallengeMonthData.IsDone(progress);
    }

    void OnProgressChanged(DailyChallengeMonthData month, DateTime date)
    {
        Rebuild(date);
        Select(date);
        OnCalendarDataChanged?.Invoke();
    }

    void OnAwardChanged(DailyChallengeMonthData month, DateTime date)
    {
        Rebuild(date);
        OnCalendarDataChanged?.Invoke();
    }

    /// <summary>Returns the first days of the oldest and the newest page.</summary>
    (DateTime First, DateTime Last) GetRange()
    {
        // After the clock was set back, the first month lies ahead of today.
        DateTime[] ends = [FirstOfMonth(data.FirstMonthData), FirstOfMonth(Today)];
        // Another time zone can move the first month on. A month in which a day was begun stays all the same.
        var played = data.Data.Months.Values.Where(month => month.IsBegun).Select(month => month.GetDateFromKey());
        return (ends.Concat(played).Min(), ends.Max());
    }

    void Rebuild(DateTime date)
    {
        if (IndexOf(date) is >= 0 and var index) Fill(months[index]);
    }

    DailyChallengeCalendarMonthData Fill(DailyChallengeCalendarMonthData page)
    {
        var record = data.GetProgressForMonth(page.Month);
        var blanks = (page.Month.DayOfWeek - GetFirstDayOfWeek() + 7) % 7;
        var days = Enumerable.Range(1, record.Count).Select(day => CreateDay(page.Month.AddDays(day - 1), record[day])).ToList();
        page.Days = [.. Enumerable.Repeat(DailyChallengeCalendarDayData.Empty, blanks), .. days];
        page.IsAwardReceived = record.IsAwardReceived;
        page.IsCompletedMonth = record.IsCompletedMonth;
        page.IsCompletedAllAvailableDays = record.IsCompletedMonth || page.Month == FirstOfMonth(Today) && days.Take(Today.Day).All(day => day.IsDone);
        return page;
    }

    DailyChallengeCalendarDayData CreateDay(DateTime date, float progress) =>
        new(date, progress, DailyChallengeDayState.Day) { IgnoreProgressForAnimation = IsLevelCompleted && date == CurrentLevelDate.Date };

    /// <summary>Selects the page of a date, unless a star is waiting to fly to another one.</summary>
    void Select(DateTime date) => Select(IndexOf(IsLevelCompleted ? CurrentLevelDate : date));

    void Select(int index)
    {
        OpeningMonthIndex = index;
        MonthIndicesForAnimation.Clear();
        MonthIndicesForAnimation.AddRange(Enumerable.Range(0, months.Count).Where(page => months[page].IsCupDue));
    }

    int IndexOf(DateTime date) => months.FindIndex(page => page.Month == FirstOfMonth(date));
}
