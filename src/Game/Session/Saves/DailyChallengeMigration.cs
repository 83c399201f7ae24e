using System.Text.Json;
using System.Text.Json.Serialization;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Game.Session;

/// <summary>What older versions knew of the daily deals.</summary>
/// <param name="InstallDate">When the player began.</param>
/// <param name="IsTutorialShown">Whether the calendar was explained.</param>
/// <param name="Days">How much of each day's deal was solved, from 0 to 1.</param>
public sealed record OldDailyProgress(DateTime InstallDate, bool IsTutorialShown, IReadOnlyDictionary<DateTime, float> Days);

/// <summary>Finds the progress of daily deals that older versions kept, in two forms one after the other.</summary>
public sealed class DailyChallengeMigration(Preferences preferences, IDataProvider dataProvider)
{
    const string CompletedKey = "DailyChallenge_MigrationState";

    /// <summary>Hands the old progress over, once. What can't be read is given up.</summary>
    public void MigrateOldDailyData(Action<OldDailyProgress> keep)
    {
        var text = preferences.GetText("dc_progress");
        if (text.Length == 0 || dataProvider.HasKey<int>(CompletedKey)) return;
        try
        {
            keep(Read(text));
        }
        catch (JsonException error)
        {
            Log.Here.Warning($"The old progress of the daily deals can't be read: {error.Message}");
        }
        dataProvider.SetValue(CompletedKey, 1);
    }

    OldDailyProgress Read(string text)
    {
        var later = Parse<LaterProgress>(text);
        var days = later.Levels.Select(level => (level.Key, level.Value?.Progress ?? 0));
        var installDate = later.InstallDate;

        // The first form holds more, unless a version between the two has taken it over already.
        var oldestText = preferences.GetText("DAILY_PROGRESS");
        if (oldestText.Length > 0 && !preferences.Has("DcOldUserRestoreProgressKey"))
        {
            var oldest = Parse<OldestProgress>(oldestText);
            installDate = oldest.InstallDate;
            // It has nothing to say of a level that was solved long ago.
            days = oldest.Levels.Select(level => (level.Key, level.Value?.IsComplete ?? true ? 1f : 0f));
        }
        return new OldDailyProgress(installDate, later.IsTutorialShown, days.GroupBy(day => day.Key.Date).ToDictionary(day => day.Key, day => day.Max(level => level.Item2)));
    }

    static T Parse<T>(string text) => JsonSerializer.Deserialize<T>(text) ?? throw new JsonException("It holds nothing.");

    sealed record LaterProgress
    {
        [JsonPropertyName("_installDate")]
        public DateTime InstallDate { get; init; }

        [JsonPropertyName("_assignedLevels")]
        public Dictionary<DateTime, LaterLevel?> Levels { get; init; } = [];

        [JsonPropertyName("isTutorialShown")]
        public bool IsTutorialShown { get; init; }
    }

    sealed record LaterLevel([property: JsonPropertyName("_progress")] float Progress);

    sealed record OldestProgress
    {
        [JsonPropertyName("_installDate")]
        public DateTime InstallDate { get; init; }

        [JsonPropertyName("_openedLevels")]
        public Dictionary<DateTime, OldestLevel?> Levels { get; init; } = [];
    }

    sealed record OldestLevel(bool IsComplete);
}
