using Corvane.Stages;

namespace Corvane.DailyChallenges;

/// <summary>The module's clock: a day is a date of the player's local calendar.</summary>
public static class DailyChallengeTimeManager
{
    public static DateTime Now => Stage.Current.Time.Now;

    public static DateTime Today => Now.Date;

    /// <summary>Returns how many months the first date lies after the second, whatever their days.</summary>
    public static int MonthDifference(DateTime date1, DateTime date2) => (date1.Year - date2.Year) * 12 + date1.Month - date2.Month;

    /// <summary>Returns the first day of a date's month.</summary>
    public static DateTime FirstOfMonth(DateTime date) => new(date.Year, date.Month, 1);
}
