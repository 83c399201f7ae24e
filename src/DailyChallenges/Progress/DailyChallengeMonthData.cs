using System.Globalization;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.DailyChallenges;

/// <summary>How far the deal of each day of one month was solved, from 0 to 1.</summary>
/// <param name="key">The month, as <see cref="GetKey"/> writes it.</param>
/// <param name="days">A value for each day, or null when they were lost.</param>
public sealed class DailyChallengeMonthData(string key, float[]? days)
{
    /// <summary>Makes a month in which nothing was played.</summary>
    public DailyChallengeMonthData(DateTime month)
        : this(GetKey(month), new float[DateTime.DaysInMonth(month.Year, month.Month)]) { }

    public string Key => key;

    /// <summary>Whether the month's cup was handed out.</summary>
    public bool IsAwardReceived { get; set; }

    /// <summary>Whether every day was solved.</summary>
    public bool IsCompletedMonth { get; set; }

    /// <summary>The number of days, or -1 when they were lost.</summary>
    public int Count => Days?.Length ?? -1;

    /// <summary>The number of solved days.</summary>
    public int DoneDays => Days?.Count(IsDone) ?? 0;

    /// <summary>Whether anything was played.</summary>
    public bool IsBegun => Days?.Any(progress => progress > 0) == true;

    /// <summary>Whether no day holds less than 1.</summary>
    public bool IsFull => Days != null && Array.TrueForAll(Days, progress => progress >= 1);

    internal float[]? Days { get; set; } = days;

    /// <summary>The progress of a day, counted from 1. A day that the month doesn't have is logged, reads as -1 and can't be written.</summary>
    public float this[int day]
    {
        get => Has(day, "GET") ? Days![day - 1] : -1;
        set
        {
            if (Has(day, "SET")) Days![day - 1] = value;
        }
    }

    /// <summary>Whether a progress means a solved deal.</summary>
    public static bool IsDone(float progress) => Math.Abs(progress - 1) < DailyChallengeConstants.Epsilon;

    /// <summary>Returns the key of a date's month, such as "7_2024".</summary>
    public static string GetKey(DateTime date) => FormattableString.Invariant($"{date.Month}_{date.Year}");

    /// <summary>Returns the first day of the month that a key names, or null when it names none.</summary>
    public static DateTime? ParseKey(string key) =>
        DateTime.TryParseExact(key, "M_yyyy", CultureInfo.InvariantCulture, DateTimeStyles.None, out var month) ? month : null;

    /// <summary>Returns the first day of the month.</summary>
    public DateTime GetDateFromKey() => ParseKey(key) ?? throw new FormatException($"\"{key}\" names no month.");

    /// <summary>Whether the month has a day at an index that is counted from 0.</summary>
    public bool ValidateIndex(int index) => index >= 0 && index < Count;

    bool Has(int day, string access)
    {
        if (ValidateIndex(day - 1)) return true;
        Log.Here.Error($"Error on validate index on {access} : {day}".Red());
        return false;
    }
}
