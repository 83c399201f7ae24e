/*
 * Turns the session count, the install date and the number of wins into milestone events.
 * OnSessionStart brings the stored streak of days up to date before it tests it, so it must run
 * for each counted session. Events that may go out only once leave a flag in the store.
 */
namespace Corvane.Game.Session;

/// <summary>The events that mark how often the player comes back and wins. Their names carry their numbers.</summary>
public sealed partial class EventManagerCorvane
{
    const string DaysInARowKey = "days_played_in_a_row", LastDayKey = "last_day_played";

    /// <summary>Reports a session that <see cref="Shell.SessionCounter"/> has just counted.</summary>
    public void OnSessionStart(DateTime installDate)
    {
        var session = sessions.Session;
        var now = time.GetLocalNow().DateTime;
        // Compares local dates, so the count changes at the player's midnight and not 24 hours
        // after the install.
        var daysSinceInstall = (now.Date - ToLocal(installDate).Date).Days;
        var daysInARow = UpdateDaysPlayedInARow(now);

        if (session is (>= 1 and <= 5) or 10 or 20 or 30) Send($"start_session_{session}", []);
        // Five days in a row that end on day 4 are days 0 to 4, so no day since the install was
        // missed.
        if (daysSinceInstall == 4 && daysInARow == 5) SendOnce("days5_session1_each", "5_days_with_sessions_sent");
        if (daysSinceInstall is >= 0 and <= 2 && session == 2) Send("session_nearest2days", []);
        if (daysSinceInstall == 0 && session == 1) Send("day1session", []);
        if (daysSinceInstall == 1) SendOnce("day2session", "first_day_session_sent");
    }

    public void SendEveryNGamesSpider(int wins) => SendEveryNGames(wins, 5, 10, 30, 50);

    public void SendEveryNGamesKlondike(int wins) => SendEveryNGames(wins, 10, 30);

    public void SendSolvedAnyDeal(int wins)
    {
        if (wins is 1 or 2 or 3 or 5 or 10 or 20 or 30 or 50) Send($"solved{wins}", []);
    }

    void SendEveryNGames(int wins, params int[] steps)
    {
        // With 30 wins Spider sends the events for 5, 10 and 30. Zero is excluded because it
        // divides by every step.
        foreach (var step in steps.Where(step => wins > 0 && wins % step == 0))
            Send($"every{step}game", []);
    }

    void SendOnce(string eventName, string sentKey)
    {
        if (store.GetValue(sentKey, false)) return;
        Send(eventName, []);
        store.SetValue(sentKey, true);
    }

    /// <summary>Counts today as played, and returns how many days in a row end with it.</summary>
    int UpdateDaysPlayedInARow(DateTime now)
    {
        var days = store.GetValue(DaysInARowKey, 1);
        // Counts midnights, not hours: 23:50 and then 00:10 gives 1. With no stored day the gap is
        // huge, so the streak starts at 1.
        var daysAway = now.Ticks / TimeSpan.TicksPerDay - store.GetValue(LastDayKey, 0L) / TimeSpan.TicksPerDay;
        // The same day keeps the streak, the next one extends it, and a longer gap or a clock set
        // back a day restarts it.
        if (daysAway != 0) days = daysAway == 1 ? days + 1 : 1;
        store.SetValue(DaysInARowKey, days);
        store.SetValue(LastDayKey, now.Ticks);
        return days;
    }

    /// <summary>
    /// A date not marked as UTC is taken to be local already.
    /// </summary>
    DateTime ToLocal(DateTime date) => date.Kind == DateTimeKind.Utc ? TimeZoneInfo.ConvertTimeFromUtc(date, time.LocalTimeZone) : date;
}
