using Corvane.Core;
using static Corvane.DailyChallenges.DailyChallengeTimeManager;

namespace Corvane.DailyChallenges;

public delegate void DailyChallengeOnProgressChanged(DailyChallengeMonthData monthData, DateTime monthDate);

/// <summary>Keeps the progress of every day in the player's store, and decides when a month is complete.</summary>
public sealed class DailyChallengeDataController
{
    const string DataKey = "DailyChallenge_Data";

    readonly DailyChallengeSettings settings;
    readonly IDataProvider dataProvider;

    /// <summary>Reads the stored record, or begins one. A new record is saved with its first month.</summary>
    public DailyChallengeDataController(DailyChallengeSettings settings, IDataProvider dataProvider)
    {
        this.settings = settings;
        this.dataProvider = dataProvider;
        Adopt(dataProvider.GetValue<DailyChallengeCommonData?>(DataKey, null) ?? new());
    }

    /// <summary>Raised with the day's new progress whenever one was stored, solved or not; <see cref="ProgressChanged"/> follows.</summary>
    public event LevelCompleteDelegate? LevelComplete;

    public event DailyChallengeOnProgressChanged? ProgressChanged;

    /// <summary>Raised with the day that completed its month.</summary>
    public event Action<DateTime>? CompletedMonth;

    /// <summary>Raised when a month's cup was handed out or taken back.</summary>
    public event DailyChallengeOnProgressChanged? UpdateAwardState;

    /// <summary>Raised when the whole record was replaced.</summary>
    public event Action? MigrationCompleted;

    public DailyChallengeCommonData Data { get; private set; } = new();

    /// <summary>A date in the first month of the calendar.</summary>
    public DateTime FirstMonthData { get; private set; }

    public bool IsTutorialShown
    {
        get => Data.IsTutorialShown;
        set
        {
            Data.IsTutorialShown = value;
            SaveData();
        }
    }

    public static string GetMonthKey(DateTime date) => DailyChallengeMonthData.GetKey(date);

    /// <summary>Returns the month of a date. A missing month is made, and one with a wrong number of days is emptied.</summary>
    public DailyChallengeMonthData GetProgressForMonth(DateTime monthDate)
    {
        var days = DateTime.DaysInMonth(monthDate.Year, monthDate.Month);
        if (!Data.Months.TryGetValue(GetMonthKey(monthDate), out var month)) month = Data.Months[GetMonthKey(monthDate)] = new(monthDate);
        else if (month.Count != days) month.Days = new float[days];
        else return month;
        SaveData();
        return month;
    }

    public float GetProgressForDay(DateTime day) => GetProgressForMonth(day)[day.Day];

    /// <summary>Stores the progress of a day. Solved days, days after today and months that aren't in the record stay as they are.</summary>
    public void UpdateProgressForDay(DateTime date, float progress)
    {
        if (date.Date > Today || float.IsNaN(progress) || FindMonth(date) is not { } month) return;
        progress = Math.Clamp(progress, 0, 1);
        var before = month[date.Day];
        if (DailyChallengeMonthData.IsDone(before) || Math.Abs(progress - before) <= DailyChallengeConstants.Epsilon) return;

        month[date.Day] = progress;
        if (!month.IsCompletedMonth && month.IsFull)
        {
            month.IsCompletedMonth = true;
            CompletedMonth?.Invoke(date);
        }
        SaveData();
        // The deal's own save is deleted now, so a win must not wait for the store's next write.
        if (DailyChallengeMonthData.IsDone(progress)) dataProvider.ForceSave();
        LevelComplete?.Invoke(date, progress);
        ProgressChanged?.Invoke(month, date);
    }

    /// <summary>Notes whether a month's cup was handed out.</summary>
    public void UpdateAwardStateForMonth(DateTime date, bool state)
    {
        if (FindMonth(date) is not { } month) return;
        month.IsAwardReceived = state;
        UpdateAwardState?.Invoke(month, date);
        SaveData();
    }

    public int GetCompletedDaysForMonth(DateTime month) => GetProgressForMonth(month).DoneDays;

    /// <summary>Returns the first day of every complete month.</summary>
    public List<DateTime> GetCompletedMonthsDates() =>
        [.. Data.Months.Values.Where(month => month.IsCompletedMonth).Select(month => month.GetDateFromKey())];

    /// <summary>Returns the number of solved days of every month, by its first day.</summary>
    public Dictionary<DateTime, int> GetAllMonthProgress() =>
        Data.Months.Values.ToDictionary(month => month.GetDateFromKey(), CountProgress);

    /// <summary>Returns the number of unsolved days in all months, days to come included.</summary>
    public int GetAvailableDays() =>
        Data.Months.Values.Where(month => !month.IsCompletedMonth).Sum(month => Math.Max(0, month.Count) - month.DoneDays);

    public int GetCompletedCupsCount() => Data.Months.Values.Count(month => month.IsAwardReceived);

    /// <summary>Replaces the record by one that was converted from an older version's.</summary>
    public void SetCommonDailyChallengeDataAfterMigration(DailyChallengeCommonData data)
    {
        Adopt(data);
        SaveData();
        MigrationCompleted?.Invoke();
    }

    /// <summary>Returns how many days count towards a month's cup: all of them once it is complete.</summary>
    internal static int CountProgress(DailyChallengeMonthData month) => month.IsCompletedMonth ? Math.Max(0, month.Count) : month.DoneDays;

    /// <summary>Takes a record, and computes the dates that it lacks.</summary>
    void Adopt(DailyChallengeCommonData data)
    {
        Data = data;
        var installDate = DailyChallengeCommonData.FromRaw(data.InstallDateRaw);
        if (installDate == null) data.InstallDateRaw = DailyChallengeCommonData.ToRaw(Now);
        var firstMonth = DailyChallengeCommonData.FromRaw(data.FirstMonthRaw);
        FirstMonthData = firstMonth ?? settings.GetFirstMonth(installDate ?? Now);
        if (firstMonth == null) data.FirstMonthRaw = DailyChallengeCommonData.ToRaw(FirstMonthData);
    }

    DailyChallengeMonthData? FindMonth(DateTime date) => Data.Months.ContainsKey(GetMonthKey(date)) ? GetProgressForMonth(date) : null;

    void SaveData() => dataProvider.SetValue(DataKey, Data);
}
