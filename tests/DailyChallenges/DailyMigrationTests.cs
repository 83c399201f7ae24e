/*
 * Checks how the older stored forms of the daily deals become the current record. Most tests write
 * an old text into the preferences before the game starts, let DailyPlayer bring up the whole
 * game, and read the converted months from its module. The others drive the old store, or the
 * migration with a memory store, directly.
 */
using Corvane.DailyChallenges;
using Corvane.Game.Adapters;

namespace Corvane.Tests;

/// <summary>The game starts on what older versions stored of the daily deals.</summary>
public sealed class DailyMigrationTests
{
    /// <summary>
    /// 3 February occurs twice, once with a time of day and an empty record. The expected result
    /// keeps progress 1 for it, so the empty entry must not wipe out the solved one.
    /// </summary>
    const string Later = """
        {"_installDate":"2026-01-05T10:00:00","_completedMonths":null,"_assignedLevels":
        {"2026-02-01T00:00:00":{"_progress":0.5},"2026-02-02T00:00:00":null,"2026-02-03T00:00:00":{"_progress":1},"2026-02-03T08:00:00":{}}}
        """;

    /// <summary>
    /// A day with null counts as solved here, unlike in the later form. For 3 September the exact
    /// spelling IsComplete decides, so the day is left out.
    /// </summary>
    const string Oldest = """
        {"_installDate":"2025-09-01T00:00:00","_openedLevels":
        {"2025-09-02T00:00:00":null,"2025-09-03T00:00:00":{"isComplete":true,"IsComplete":false,"IsStarted":true},"2025-09-04T00:00:00":{"IsComplete":true}}}
        """;

    [Theory]
    [InlineData(28, false)]
    [InlineData(29, true)]
    public void The_old_store_counts_a_month_as_complete_only_with_all_its_own_days(int solved, bool isComplete)
    {
        // February 2024 has 29 days. The entry a year earlier must not stand in for the missing
        // 29th day, and the null entry in March must not disturb the count.
        var february = new DateTime(2024, 2, 1);
        var store = new StoreDataJson();
        for (var day = 0; day < solved; day++) store.SetLevelToDate(february.AddDays(day), new() { IsComplete = true });
        store.SetLevelToDate(february.AddYears(-1), new() { IsComplete = true });
        store.AssignedLevels[february.AddMonths(1)] = null;
        Assert.Equal(isComplete, store.CheckMonthCompletion(february));
    }

    /// <summary>
    /// The oldest form wins where both can be read, but it is looked at only if a later text
    /// exists, readable or not. The first page is three months before the install date: January
    /// 2026 gives 10_2025, and with nothing taken over, today's March gives 12_2025.
    /// </summary>
    [Theory]
    [InlineData(Later, null, "10_2025: 02-01 0.5, 02-03 1")]
    [InlineData(Later, Oldest, "6_2025: 09-02 1, 09-04 1")]
    [InlineData(Later, "{ no JSON", "10_2025: 02-01 0.5, 02-03 1")]
    [InlineData("{ no JSON", Oldest, "6_2025: 09-02 1, 09-04 1")]
    [InlineData("{ no JSON", null, "12_2025: ")]
    [InlineData(null, Oldest, "12_2025: ")]
    public void Every_form_that_can_be_read_is_taken_over(string? later, string? oldest, string expected)
    {
        using var player = new DailyPlayer(host =>
        {
            if (later != null) host.Stage.Preferences.SetText("dc_progress", later);
            if (oldest != null) host.Stage.Preferences.SetText("DAILY_PROGRESS", oldest);
        });
        var months = player.Module.Calendar.GetMonthsData();
        var played = months.SelectMany(month => month.Days).Where(day => day.Progress > 0).Select(day => FormattableString.Invariant($"{day.Date:MM-dd} {day.Progress}"));
        Assert.Equal(expected, $"{months[0].DateKey}: {string.Join(", ", played)}");
    }

    [Fact]
    public void A_fixed_first_month_counts_for_the_calendar_as_for_the_cups()
    {
        using var player = new DailyPlayer(host => host.Stage.Preferences.SetText("dc_progress", Later));
        var settings = new DailyChallengeSettings { UseStaticData = true, InstallDateYear = 2026, InstallDateMonth = 2 };
        player.Host.Do(() =>
        {
            // The migration runs a second time with its own settings, and the first date is
            // adjusted after the data is in. February then replaces October 2025 as the first
            // month.
            var migration = new DailyChallengeMigration(player.Module, settings, new MemoryStore());
            migration.MigrateOldDailyData();
            migration.AdjustFirstDateForCurrentSettings();
        });

        Assert.Equal([new(2026, 2, 1), new(2026, 3, 1)], player.Module.Calendar.GetMonthsData().Select(page => page.Month));
        Assert.Equal([new(2026, 2, 1), new(2026, 3, 1)], player.Module.GetAllAvailableMonthsDates().Keys.Order());
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    public void An_empty_record_is_begun_anew_with_today_as_its_install_date(string stored)
    {
        using var player = new DailyPlayer(host => host.Stage.Preferences.SetText("dc_progress", stored));

        Assert.Contains("\"_installDate\":\"2026-03-14T00:00:00", player.Host.Stage.Preferences.GetText("dc_progress"));
        Assert.Equal(DailyPlayer.March(14), DailyChallengeCommonData.FromRaw(player.Module.Data.InstallDateRaw));
    }

    [Fact]
    public void A_full_old_month_keeps_its_cup_and_a_second_start_converts_nothing()
    {
        // The keys run from 2026-02-01 to 2026-02-28, the whole month, so its cup must come over
        // as already received.
        var days = Enumerable.Range(1, 28).Select(day => $$"""
            "2026-02-{{day:00}}T00:00:00":{"_progress":1}
            """);
        using var player = new DailyPlayer(host => host.Stage.Preferences.SetText("dc_progress", $$"""{"_assignedLevels":{ {{string.Join(',', days)}} } }"""));
        Assert.True(player.Module.Data.Months["2_2026"] is { IsCompletedMonth: true, IsAwardReceived: true });
        player.Solve(DailyPlayer.March(1));

        // The folder is declared before the restarted game, so it is disposed after it. The old
        // text knows nothing of March, so the solved day can only come from the new record.
        using var copy = new TempFolder();
        using var restarted = player.Kill(copy);
        Assert.True(DailyChallengeMonthData.IsDone(restarted.Module.Data.Months["3_2026"][1]));
    }
}
