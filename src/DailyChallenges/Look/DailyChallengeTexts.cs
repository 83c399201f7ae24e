using System.Globalization;
using Corvane.Ui;

namespace Corvane.DailyChallenges;

/// <summary>Writes days and months in the player's language.</summary>
public static class DailyChallengeTexts
{
    /// <summary>Returns a day as in "26 December". The first has a text of its own, for the French "1er".</summary>
    public static string GetDayText(this ITexts texts, DateTime day) =>
        texts.GetText(GetKey(DailyChallengeConstants.MonthForBannerAndWinScreen, day), day.Day == 1 ? texts.GetText("month_first_day") : day.Day);

    /// <summary>Returns a month as in "December 2026", in the form of one of the month keys of <see cref="DailyChallengeConstants"/>.</summary>
    public static string GetMonthText(this ILocalizationController texts, string keyFormat, DateTime month) =>
        // As a number, the year would get a thousands separator.
        texts.GetText(GetKey(keyFormat, month), month.Year.ToString(CultureInfo.InvariantCulture));

    /// <summary>Returns the number of a day in the language's digits.</summary>
    public static string GetDayNumber(this ILocalizationController texts, DateTime day) => texts.FixArabic(day.Day.ToString(CultureInfo.InvariantCulture));

    static string GetKey(string keyFormat, DateTime date) =>
        string.Format(CultureInfo.InvariantCulture, keyFormat, date.Month.ToString("00", CultureInfo.InvariantCulture));
}
