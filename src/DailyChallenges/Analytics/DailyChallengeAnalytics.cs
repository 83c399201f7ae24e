/*
 * Turns what happens in the calendar into named messages with text parameters. Each public method
 * gathers its pairs and hands them to Send, which creates the message, adds the pairs in their
 * order and sends it. Where an event tells how far a day or month lies from today, the date is
 * read during the call. No state is kept between calls.
 */
using System.Globalization;
using Corvane.Platform;

namespace Corvane.DailyChallenges;

/// <summary>Where the calendar was opened from. Analytics receives the names of these values, and of those below.</summary>
public enum ShowCalendarPlacement { banner, start_screen, game_screen, win_screen }

/// <summary>How a month came into view.</summary>
public enum CalendarMoving { swipe, arrow_tap, show_calendar }

/// <summary>Sends the module's analytics events. Every value travels as text.</summary>
public static class DailyChallengeAnalytics
{
    public const string CalendarScreenId = "dc_calendar";
    public const string TutorialScreenId = "dc_tutorial";
    public const string GetAwardScreenId = "dc_get_award";
    public const string WinScreenId = "dc_win_screen";

    enum Events { dc_calendar_show, dc_calendar_info_show, dc_calendar_month_show, dc_calendar_play, dc_calendar_cupGot }

    enum SelectedDay { current, past }

    enum SelectedMonth { current, past }

    /// <summary>
    /// The @ only lets a keyword serve as a name; the text sent is "new".
    /// </summary>
    enum SelectedDayState { @new, inprogress, completed }

    enum PlayClickType { start, restart }

    public static void DailyChallengeCalendarShow(ShowCalendarPlacement placement) => Send(Events.dc_calendar_show, ("from", placement));

    public static void DailyChallengeCalendarInfoShow() => Send(Events.dc_calendar_info_show);

    public static void DailyChallengeMonthShow(DateTime month, CalendarMoving by) =>
        Send(Events.dc_calendar_month_show, ("month", MonthText(month)), ("by", by));

    /// <summary>Reports a deal that was started, with the progress that its day had then and the solved days of its month.</summary>
    public static void DailyChallengeCalendarPlay(DateTime date, float progress, int completedDays, PlayClickSource source, string userLevel)
    {
        var today = DailyChallengeTimeManager.Today;
        var monthsAgo = DailyChallengeTimeManager.MonthDifference(today, date);
        // Decides the type as well as the state: a solved day counts as a restart, while a day
        // that is only begun still counts as a start.
        var isDone = DailyChallengeMonthData.IsDone(progress);
        // A float, so that the divisions below keep their fractions.
        float days = DateTime.DaysInMonth(date.Year, date.Month);
        // day_diff counts from today, so a deal from three days ago gives -3. state tests for a
        // part-solved day first; any other day is completed or new. progress is the solved share
        // of the month, not of the day: 12 days of 30 give 0.4. available is the share of the
        // month reached so far: 0.5 on the 15th of a current month with 30 days, and 1 for any
        // other month.
        Send(
            Events.dc_calendar_play,
            ("day", date.Date == today ? SelectedDay.current : SelectedDay.past),
            ("day_diff", (date.Date - today).Days),
            ("month", monthsAgo == 0 ? SelectedMonth.current : SelectedMonth.past),
            ("month_diff", -monthsAgo),
            ("state", progress is > 0 and < 1 ? SelectedDayState.inprogress : isDone ? SelectedDayState.completed : SelectedDayState.@new),
            ("progress", ShareText(completedDays / days)),
            ("available", ShareText(monthsAgo == 0 ? today.Day / days : 1)),
            ("user_level", userLevel),
            ("source", source),
            ("type", isDone ? PlayClickType.restart : PlayClickType.start));
    }

    /// <summary>Reports the cup of a month; <paramref name="count"/> includes it.</summary>
    public static void DailyChallengeCupGot(int count, DateTime month, string userLevel) => Send(
        Events.dc_calendar_cupGot,
        ("count", count),
        ("month_diff", DailyChallengeTimeManager.MonthDifference(DailyChallengeTimeManager.Today, month)),
        ("month", MonthText(month)),
        ("user_level", userLevel));

    /// <summary>
    /// The month has two digits and the calendar is the invariant one, so March 2000 gives 2000_03
    /// whatever the device's language.
    /// </summary>
    static string MonthText(DateTime month) => month.ToString("yyyy_MM", CultureInfo.InvariantCulture);

    static string ShareText(float share) => share.ToString("F2", CultureInfo.CurrentCulture);

    static void Send(Events name, params (string Key, object Value)[] parameters)
    {
        var message = VantrelAnalytics.Create(name);
        // Enum values become their names, and whole numbers are written without regard to the
        // device's culture. Text that MonthText or ShareText has made passes through unchanged.
        foreach (var (key, value) in parameters) message.AddParam(key, Convert.ToString(value, CultureInfo.InvariantCulture));
        message.Send();
    }
}
