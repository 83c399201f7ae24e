using System.Globalization;

namespace Corvane.LiveOps;

/// <summary>Reads the dates that the server writes: start dates of events and version stamps of packs.</summary>
public static class ServerTime
{
    /// <summary>Reads a start date in the server's format, or else in any form that .NET knows; false when there is none.</summary>
    public static bool TryParseStartDate(string? text, out DateTime date)
    {
        date = DateTime.MinValue;
        if (string.IsNullOrEmpty(text)) return false;
        if (TryParse(text, out date) || DateTime.TryParse(text, CultureInfo.InvariantCulture, out date)) return true;
        LiveOpsLog.LogError("Can't parse start_date: " + text);
        return false;
    }

    /// <summary>Whether a text can be compared as a version: it is a stamp, or empty.</summary>
    public static bool IsVersion(string? text) => string.IsNullOrEmpty(text) || TryParse(text, out _);

    /// <summary>Returns 1 when the new version is later, 0 when they are equal, -1 when it is earlier. An empty one is the earliest.</summary>
    /// <exception cref="ArgumentException">A version is no stamp.</exception>
    public static int TimeVersionCompare(string? versionOld, string? versionNew)
    {
        if (string.IsNullOrEmpty(versionOld)) return string.IsNullOrEmpty(versionNew) ? 0 : 1;
        if (string.IsNullOrEmpty(versionNew)) return -1;
        var old = Parse(versionOld, nameof(versionOld));
        return Parse(versionNew, nameof(versionNew)).CompareTo(old);

        static DateTime Parse(string version, string name) => TryParse(version, out var time)
            ? time
            : throw new ArgumentException($"{name} ({version}) can't be parsed by format {LiveOpsConstants.DateTimeServerFormat}", name);
    }

    static bool TryParse(string text, out DateTime time) =>
        DateTime.TryParseExact(text, LiveOpsConstants.DateTimeServerFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out time);
}
