/*
 * Converts stored daily progress into the module's DailyChallengeCommonData and hands it to the
 * controller. MigrateOldDailyData reads the JSON texts from the preferences, merges them into one
 * StoreDataJson and passes that through Convert. AdjustFirstDateForCurrentSettings then works on
 * the controller's data, so it must run second to see a migrated install date. Markers in the
 * preferences and the data provider keep finished steps from running again.
 */
using System.Text.Json;
using Corvane.Core;
using Corvane.DailyChallenges;
using Corvane.Stages;

namespace Corvane.Game.Adapters;

/// <summary>Takes over the progress of daily deals that older versions kept, in two forms one after the other.</summary>
public sealed class DailyChallengeMigration(DailyChallengeController controller, DailyChallengeSettings settings, IDataProvider dataProvider)
{
    const string MigrationStateKey = "DailyChallenge_MigrationState";
    const string FirstDateMigratedSuffix = "_dcFirstDateMigrated";
    const string OldestProgressKey = "DAILY_PROGRESS";
    const string OldestRestoredKey = "DcOldUserRestoreProgressKey";
    const string LaterProgressKey = "dc_progress";

    readonly Preferences preferences = controller.Stage.Preferences;

    /// <summary>Converts the old progress, once. A form that can't be read is skipped, and costs nothing of the other one.</summary>
    public void MigrateOldDailyData()
    {
        if (!preferences.Has(LaterProgressKey) || dataProvider.HasKey<int>(MigrationStateKey)) return;
        // Blank text can't be parsed and the JSON word null yields no object, so both are replaced
        // by an empty record that counts today as the install date.
        if (preferences.GetText(LaterProgressKey).Trim() is "" or "null") Write(new() { InstallDate = DailyChallengeTimeManager.Today });
        var later = Read<StoreDataJson>(LaterProgressKey);
        if (!preferences.Has(OldestRestoredKey) && Read<RestoredProgress>(OldestProgressKey) is { } oldest)
        {
            later ??= new();
            later.Restore(oldest);
            // The merged record is written before the marker is set, so a stop in between only
            // repeats the restore, which replaces values instead of adding to them.
            Write(later);
            preferences.SetNumber(OldestRestoredKey, 1);
        }
        if (later != null) controller.SetCommonDailyChallengeDataAfterMigration(Convert(later));
        // Set even when neither form could be read: the controller's data then stays as it was,
        // and later starts don't try again.
        dataProvider.SetValue(MigrationStateKey, 1);
    }

    /// <summary>Computes the calendar's first month from the install date and today's settings, once for each version of the game.</summary>
    public void AdjustFirstDateForCurrentSettings()
    {
        var key = controller.Stage.Device.Version + FirstDateMigratedSuffix;
        var data = controller.Data;
        // Without a readable install date the key stays unset, so the next start tries again.
        if (dataProvider.GetValue(key, false) || DailyChallengeCommonData.FromRaw(data.InstallDateRaw) is not { } installDate) return;
        data.FirstMonthRaw = DailyChallengeCommonData.ToRaw(settings.GetFirstMonth(installDate));
        controller.SetCommonDailyChallengeDataAfterMigration(data);
        dataProvider.SetValue(key, true);
    }

    void Write(StoreDataJson later) => preferences.SetText(LaterProgressKey, JsonSerializer.Serialize(later));

    T? Read<T>(string key) where T : class
    {
        if (preferences.GetText(key) is not { Length: > 0 } text) return null;
        try
        {
            return JsonSerializer.Deserialize<T>(text);
        }
        catch (JsonException error)
        {
            Log.Here.Warning($"The old progress of the daily deals in \"{key}\" can't be read: {error.Message}");
            return null;
        }
    }

    DailyChallengeCommonData Convert(StoreDataJson old)
    {
        var installDate = old.InstallDate == default ? DailyChallengeTimeManager.Today : old.InstallDate;
        var data = new DailyChallengeCommonData
        {
            IsTutorialShown = old.IsTutorialShown,
            InstallDateRaw = DailyChallengeCommonData.ToRaw(installDate),
            FirstMonthRaw = DailyChallengeCommonData.ToRaw(GetEarliestMonth(installDate)),
        };
        foreach (var (date, level) in old.AssignedLevels)
        {
            var key = DailyChallengeMonthData.GetKey(date);
            data.Months.TryAdd(key, new(date));
            // The lower bound is the value the day already has, so of two entries for one day the
            // higher wins: 0.4 followed by 0.2 stays 0.4. A null level counts as 0, and 1.3
            // becomes 1.
            data.Months[key][date.Day] = Math.Clamp(level?.Progress ?? 0, data.Months[key][date.Day], 1);
        }
        // Runs after all days are filled in, because both flags follow from IsFull; the old list
        // of cups isn't consulted.
        foreach (var month in data.Months.Values) month.IsCompletedMonth = month.IsAwardReceived = month.IsFull;
        return data;
    }

    /// <summary>
    /// Returns the earlier of the settings' first month and the present one, so the calendar can't
    /// begin in the future: June from the settings becomes May if today is in May.
    /// </summary>
    DateTime GetEarliestMonth(DateTime installDate)
    {
        var earliest = DailyChallengeTimeManager.FirstOfMonth(settings.GetFirstMonth(installDate));
        var present = DailyChallengeTimeManager.FirstOfMonth(DailyChallengeTimeManager.Today);
        return earliest > present ? present : earliest;
    }
}
