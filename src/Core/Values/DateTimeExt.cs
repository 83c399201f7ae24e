namespace Corvane.Core;

public static class DateTimeExt
{
    /// <summary>The date and time as a number whose digits read YYYYMMDDhhmmss.</summary>
    public static long ToSecondsPrecision(this DateTime dateTime)
        => ((((dateTime.Year * 100L + dateTime.Month) * 100 + dateTime.Day) * 100
            + dateTime.Hour) * 100 + dateTime.Minute) * 100 + dateTime.Second;
}
