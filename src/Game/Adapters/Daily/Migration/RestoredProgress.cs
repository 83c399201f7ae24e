using System.Text.Json.Serialization;

namespace Corvane.Game.Adapters;

/// <summary>What is still needed of the oldest form of the daily progress, stored under "DAILY_PROGRESS".</summary>
public sealed record RestoredProgress(
    [property: JsonPropertyName("_installDate")] DateTime InstallDate,
    [property: JsonPropertyName("_openedLevels")] Dictionary<DateTime, MorvelLevelProgressRestore?>? OpenedLevels,
    [property: JsonPropertyName("_completedMonths")] DateTime[]? CompletedMonths);

/// <summary>One day in a <see cref="RestoredProgress"/>.</summary>
public sealed record MorvelLevelProgressRestore(bool IsComplete, bool IsStarted);
