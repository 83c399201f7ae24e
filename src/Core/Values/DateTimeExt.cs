using System.Globalization;
using Corvane.Stages;

namespace Corvane.Core;

public static class DateTimeExt
{
    /// <summary>The date and time as a number whose digits read YYYYMMDDhhmmss.</summary>
    public static long ToSecondsPrecision(this DateTime dateTime) =>
        ((((dateTime.Year * 100L + dateTime.Month) * 100 + dateTime.Day) * 100
            + dateTime.Hour) * 100 + dateTime.Minute) * 100 + dateTime.Second;

    /// <summary>Parses such a number; returns <paramref name="defaultTime"/> when it is no valid date.</summary>
    public static DateTime FromSecondsPrecision(this long id, DateTime defaultTime = default)
    {
        try
        {
            return new((int)(id / 10_000_000_000), Digits(100_000_000), Digits(1_000_000), Digits(10_000), Digits(100), Digits(1));
        }
        catch (ArgumentOutOfRangeException error)
        {
            Log.Here.Info($"[GE] Can't create DateTime from {id}: {error}");
            return defaultTime;
        }

        int Digits(long unit) => (int)(id / unit % 100);
    }

    /// <summary>Returns the time as a UTC file time: 100-nanosecond steps since the year 1601.</summary>
    public static string ToFileTimeUtcString(this DateTime dateTime) => dateTime.ToFileTimeUtc().ToString(CultureInfo.InvariantCulture);

    /// <summary>Parses a UTC file time; returns <paramref name="defaultValue"/> when it is invalid.</summary>
    public static DateTime GetDateTimeFromFileUtc(string? dateTimeString, DateTime defaultValue = default) =>
        ReadFileTime(dateTimeString, defaultValue, DateTime.FromFileTimeUtc);

    /// <summary>As <see cref="ToFileTimeUtcString"/>, but a time of unspecified kind counts as local.</summary>
    public static string ToFileTimeString(this DateTime dateTime) => dateTime.ToFileTime().ToString(CultureInfo.InvariantCulture);

    /// <summary>As <see cref="GetDateTimeFromFileUtc"/>, in local time.</summary>
    public static DateTime FromFileTimeString(string? dateTimeString, DateTime defaultValue = default) =>
        ReadFileTime(dateTimeString, defaultValue, DateTime.FromFileTime);

    static DateTime ReadFileTime(string? dateTimeString, DateTime defaultValue, Func<long, DateTime> convert)
    {
        if (string.IsNullOrEmpty(dateTimeString)) return defaultValue;
        _ = long.TryParse(dateTimeString, NumberStyles.Integer, CultureInfo.InvariantCulture, out var fileTime);
        try
        {
            return convert(fileTime);
        }
        catch (ArgumentOutOfRangeException error)
        {
            Log.Here.Error($"DateTime parsing error! Value: {dateTimeString} Error: {error.Message}");
            return defaultValue;
        }
    }
}
