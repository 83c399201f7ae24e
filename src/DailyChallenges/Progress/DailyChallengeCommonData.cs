using System.Globalization;
using System.Text.Json.Serialization;

namespace Corvane.DailyChallenges;

/// <summary>All that is stored of a player's daily challenges.</summary>
[JsonConverter(typeof(DailyChallengeCommonDataConverter))]
public sealed class DailyChallengeCommonData
{
    /// <summary>When the record was made, as <see cref="ToRaw"/> writes it.</summary>
    public string InstallDateRaw { get; set; } = "";

    /// <summary>A date in the first month of the calendar, as <see cref="ToRaw"/> writes it.</summary>
    public string FirstMonthRaw { get; set; } = "";

    public bool IsTutorialShown { get; set; }

    /// <summary>Every month that was ever read or written, by its <see cref="DailyChallengeMonthData.Key"/>.</summary>
    public Dictionary<string, DailyChallengeMonthData> Months { get; } = [];

    /// <summary>Returns the stored form of a date: the digits of <see cref="DateTime.ToBinary"/>.</summary>
    public static string ToRaw(DateTime date) => date.ToBinary().ToString(CultureInfo.InvariantCulture);

    /// <summary>Returns the date of a stored form, or null when the text is none, or no date on which anybody played.</summary>
    public static DateTime? FromRaw(string raw)
    {
        if (!long.TryParse(raw, CultureInfo.InvariantCulture, out var binary)) return null;
        try
        {
            // A stray number would otherwise give the calendar thousands of years.
            return DateTime.FromBinary(binary) is { Year: > 1900 and < 2200 } date ? date : null;
        }
        catch (ArgumentException)
        {
            return null;
        }
    }
}
