using Corvane.Stages;

namespace Corvane.Tournaments;

/// <summary>Converts between dates and the Unix seconds that the protocol counts in.</summary>
public static class Optimize
{
    /// <summary>The start of the year 9000: a later date from the server might not fit into a <see cref="DateTime"/>.</summary>
    const long Latest = 221_845_392_000;

    /// <summary>The device's present time in Unix seconds.</summary>
    public static long Now => FromLocalTimeToUnixTimeStamp(Stage.Current.Time.UtcNow);

    public static long FromLocalTimeToUnixTimeStamp(DateTime dateTime) => new DateTimeOffset(dateTime).ToUnixTimeSeconds();

    /// <summary>Returns what the device's wall clock reads at that moment.</summary>
    public static DateTime ConvertFromUnixTimestamp(long seconds) =>
        DateTime.UnixEpoch.AddSeconds(Math.Clamp(seconds, 0, Latest)) + GetTimeZoneOffset();

    public static TimeSpan GetTimeZoneOffset() => Stage.Current.Host.Now.Offset;
}
