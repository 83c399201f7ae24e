/*
 * Exercises the daily progress record and the calendar built on it, without starting the whole
 * game. The host supplies the clock and the first weekday, and the memory store holds the saved
 * text. Start builds a fresh pair of controllers over that same store, so a second call acts as a
 * restart and shows what was really saved. With today at 14 March 2026 the pages are December to
 * March, at indices 0 to 3.
 */
using Corvane.DailyChallenges;
using Corvane.Stages;
using static Corvane.Tests.DailyPlayer;

namespace Corvane.Tests;

/// <summary>The stored progress and the pages that are made of it, on 14 March 2026.</summary>
public sealed class DailyProgressTests : IDisposable
{
    const string Key = "DailyChallenge_Data";

    readonly HeadlessHost host = new();
    readonly MemoryStore store = new();

    public void Dispose() => host.Dispose();

    /// <summary>
    /// Reports are clamped to 0 to 1, so 1.3 is stored as 1. Progress may fall, as from 0.5 to
    /// 0.25, but a solved day stays solved. A null means that no event comes: for NaN, for a change
    /// as small as 0.0000005, for -0.2 on a day already at 0, and for tomorrow, the 15th.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 14, 0.25f, 0.25f)]
    [InlineData(0.5f, 14, 1.3f, 1f)]
    [InlineData(0.5f, 14, -0.2f, 0f)]
    [InlineData(0f, 14, -0.2f, null)]
    [InlineData(0.5f, 14, 0.5000005f, null)]
    [InlineData(0.5f, 14, float.NaN, null)]
    [InlineData(1f, 14, 0f, null)]
    [InlineData(0f, 15, 1f, null)]
    public void A_report_is_stored_unless_its_day_is_solved_or_still_to_come(float before, int day, float reported, float? stored) => host.Do(() =>
    {
        var (data, _) = Start();
        data.UpdateProgressForDay(March(day), before);
        float? told = null;
        data.LevelComplete += (_, progress) => told = progress;
        data.UpdateProgressForDay(March(day), reported);
        Assert.Equal(stored, told);
        // The value is read through new controllers, so it has to be in the store and not just in
        // memory.
        Assert.Equal(stored ?? before, Start().Data.GetProgressForDay(March(day)));
    });

    [Fact]
    public void A_report_for_a_month_outside_the_record_changes_nothing() => host.Do(() =>
    {
        var (data, _) = Start();
        // The whole text is compared, so even an empty month added for 2020 would show.
        var stored = store.Texts[Key];
        data.UpdateProgressForDay(new(2020, 1, 1), 1);
        data.UpdateAwardStateForMonth(new(2020, 1, 1), true);
        Assert.Equal(stored, store.Texts[Key]);
    });

    [Fact]
    public void The_last_open_day_completes_its_month_once_and_its_cup_is_due_until_it_is_handed_out() => host.Do(() =>
    {
        var (data, calendar) = Start();
        var february = new DateTime(2026, 2, 1);
        // Adding 1 to 27 days solves 2 to 28 February and leaves the first open. The report for it
        // therefore completes the month, and its repetition must tell nothing.
        for (var day = 1; day < 28; day++) data.UpdateProgressForDay(february.AddDays(day), 1);
        List<string> told = [];
        data.CompletedMonth += _ => told.Add("month");
        data.LevelComplete += (_, _) => told.Add("level");
        data.ProgressChanged += (_, _) => told.Add("progress");
        data.UpdateProgressForDay(february, 1);
        data.UpdateProgressForDay(february, 1);

        // The order is part of the check: the month is announced before the level, and the general
        // change comes last.
        Assert.Equal(["month", "level", "progress"], told);
        Assert.Equal([february], data.GetCompletedMonthsDates());
        // The 93 days belong to December, January and March. The completed February no longer
        // counts, while the days of March still to come do.
        Assert.Equal((28, 31 + 31 + 31), (data.GetAllMonthProgress()[february], data.GetAvailableDays()));
        Assert.Equal(2, calendar.OpeningMonthIndex);
        // The due cup is worked out from the store at each start, so it comes back until the award
        // is recorded.
        Assert.Equal([2], Start().Calendar.MonthIndicesForAnimation);
        data.UpdateAwardStateForMonth(february, true);
        Assert.Empty(Start().Calendar.MonthIndicesForAnimation);
    });

    [Fact]
    public void The_record_keeps_the_form_that_other_versions_read() => host.Do(() =>
    {
        var data = new DailyChallengeDataController(new() { UseStaticData = true }, store);
        data.GetProgressForDay(new(2026, 2, 1));
        data.UpdateProgressForDay(new(2026, 2, 1), 0.5f);
        // The order and spelling of the fields are fixed by the match. February has 0.5 followed
        // by 27 zeros, which agrees with its Count of 28, and no month that wasn't asked for is
        // written.
        Assert.Matches(
            """^\{"InstallDateRaw":"-\d+","FirstMonthRaw":"637450560000000000","IsTutorialShown":false,"Months":\{"2_2026":"""
            + """\{"Key":"2_2026","IsAwardReceived":false,"IsCompletedMonth":false,"_days":\[0\.5(,0){27}\],"Count":28\}\}\}$""",
            store.Texts[Key]);
    });

    /// <summary>January and February each have their first three days solved.</summary>
    [Theory]
    [InlineData("\"1_2026\",\"IsAwardReceived\":false,\"IsCompletedMonth\":false,\"_days\":[1,", "\"1_2026\",\"_days\":[\"x\",", 2)]
    [InlineData("\"1_2026\",\"IsAwardReceived\":false,\"IsCompletedMonth\":false,\"_days\":[1,", "\"1_2026\",\"_days\":[", 0)]
    [InlineData("\"1_2026\":{", "\"1_2026\":7,\"what\":{", 0)]
    [InlineData("\"1_2026\":{", "\"1_2026\":null,\"13_2026\":{", 0)]
    [InlineData("\"FirstMonthRaw\":\"", "\"FirstMonthRaw\":\"x", 3)]
    [InlineData("\"FirstMonthRaw\":", "\"FirstMonthRaw\":\"5\",\"was\":", 3)]
    [InlineData("\"IsTutorialShown\":false", "\"IsTutorialShown\":[]", 3)]
    public void Damage_costs_only_what_it_hit(string sound, string damaged, int leftInJanuary) => host.Do(() =>
    {
        // One unreadable day costs that day, leaving 2. A day list one entry short, or a month
        // that is a number or null, costs the month. Damage to the first month or the tutorial
        // flag costs no progress.
        var (data, _) = Start();
        foreach (var day in (int[])[1, 2, 3])
        {
            data.UpdateProgressForDay(new(2026, 1, day), 1);
            data.UpdateProgressForDay(new(2026, 2, day), 1);
        }
        // Without this check a pattern that no longer occurs would leave the text whole, and the
        // cases that expect 3 would pass without any damage.
        Assert.Contains(sound, store.Texts[Key]);
        store.Texts[Key] = store.Texts[Key].Replace(sound, damaged);

        var (read, calendar) = Start();
        // Sorted by month, the counts are for December to March. February's 3 shows that the
        // damage did not spread.
        Assert.Equal([0, leftInJanuary, 3, 0], read.GetAllMonthProgress().OrderBy(month => month.Key).Select(month => month.Value));
        Assert.Equal(4, calendar.GetMonthsData().Count);
    });

    [Theory]
    [InlineData(DayOfWeek.Sunday, 0)]
    [InlineData(DayOfWeek.Monday, 6)]
    [InlineData(DayOfWeek.Saturday, 1)]
    public void A_month_that_begins_on_a_Sunday_has_blanks_from_the_first_weekday_on(DayOfWeek first, int blanks) => host.Do(() =>
    {
        host.Device.FirstWeekday = first;
        // The last page is March 2026, which begins on a Sunday. In a week from Monday, Sunday is
        // the seventh place, so 6 blanks come first and the page has 37 entries.
        var days = Start().Calendar.GetMonthsData()[^1].Days;
        Assert.Equal((blanks + 31, March(1)), (days.Count, days[blanks].Date));
    });

    [Fact]
    public void The_banner_opens_the_newest_month_that_has_a_day_left_to_solve() => host.Do(() =>
    {
        var (data, calendar) = Start();
        for (var day = new DateTime(2026, 2, 1); day <= March(14); day = day.AddDays(1)) data.UpdateProgressForDay(day, 1);
        // Index 13 is 14 March, as no blanks come before the first. March opens while its newly
        // solved day waits to be shown. After the reset February and March have nothing left to
        // solve up to today, so January opens at index 1.
        Assert.Equal((3, true), (calendar.OpeningMonthIndex, calendar.GetMonthByIndex(3).Days[13].IgnoreProgressForAnimation));
        calendar.ResetSelectedMonthForBanner();
        Assert.Equal((1, false), (calendar.OpeningMonthIndex, calendar.GetMonthByIndex(3).Days[13].IgnoreProgressForAnimation));
    });

    [Fact]
    public void A_clock_that_is_set_back_and_forth_loses_no_day_that_was_played() => host.Do(() =>
    {
        var (data, calendar) = Start();
        data.UpdateProgressForDay(March(14), 1);
        var longAgo = new DateTime(2025, 10, 5);
        host.SetNow(new(longAgo, TimeSpan.FromHours(-9)));
        calendar.Refresh();
        // The pages run from the clock's October to December, which was the first month before.
        // March drops out of view, but its solved day has to stay in the store.
        Assert.Equal(["10_2025", "11_2025", "12_2025"], calendar.GetMonthsData().Select(month => month.DateKey));
        data.UpdateProgressForDay(longAgo, 0.5f);

        host.SetNow(new(March(14), TimeSpan.FromHours(13)));
        Assert.Equal([longAgo, March(14)], Start().Calendar.GetMonthsData().SelectMany(month => month.Days).Where(day => day.Progress > 0).Select(day => day.Date));
    });

    (DailyChallengeDataController Data, DailyChallengeCalendarDataController Calendar) Start()
    {
        var data = new DailyChallengeDataController(new(), store);
        return (data, new(data));
    }
}
