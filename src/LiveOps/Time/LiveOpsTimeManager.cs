using System.Globalization;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>The module's clock, which is the device's local time, and the stored form of its dates: YYYYMMDDhhmmss as a number.</summary>
public static class LiveOpsTimeManager
{
    public static DateTime Now => Stage.Current.Time.Now;

    public static long ToLiveOpsLong(this DateTime time) => time.ToSecondsPrecision();

    /// <summary>Returns the date that a stored number means, or <see cref="Now"/> when it means none.</summary>
    public static DateTime FromLiveopsLong(this long value)
    {
        value.TryFromLiveopsLong(out var time);
        return time;
    }

    public static bool TryFromLiveopsLong(this long value, out DateTime time)
    {
        var digits = value.ToString("D14", CultureInfo.InvariantCulture);
        if (DateTime.TryParseExact(digits, "yyyyMMddHHmmss", CultureInfo.InvariantCulture, DateTimeStyles.None, out time)) return true;
        time = Now;
        return false;
    }

    /// <summary>Returns until when an event that ends at some time stays on display.</summary>
    public static DateTime GetUiFinishTime(DateTime finishTime) => finishTime.AddSeconds(LiveOpsConstants.ShowFinishUiTime);

    /// <summary>Returns the whole seconds since a moment.</summary>
    public static int GetTime1s(DateTime start) => (int)(Now - start).TotalSeconds;
}
