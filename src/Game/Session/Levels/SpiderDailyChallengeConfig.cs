using System.Text.Json.Serialization;
using Corvane.Core;
using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>The level of each day of the year, the same for everyone.</summary>
public sealed class SpiderDailyChallengeConfig
{
    const string Path = ResourcesLoader.ConfigsFolderName + nameof(SpiderDailyChallengeConfig);
    const int DaysOfLeapYear = 366;

    [JsonPropertyName("_levelsIds")]
    public int[] LevelsIds { get; init; } = [];

    /// <exception cref="InvalidDataException">The file doesn't name a level for every day.</exception>
    public static SpiderDailyChallengeConfig Load()
    {
        var config = ResourcesLoader.LoadAsset<SpiderDailyChallengeConfig>(Path);
        return config?.LevelsIds.Count(id => id is > 0 and <= SpiderLevelsConstants.NumOfLevels) == DaysOfLeapYear
            ? config
            : throw new InvalidDataException($"{Path} must name a level for each of {DaysOfLeapYear} days.");
    }

    public int GetLevel(DateTime date) => LevelsIds[date.DayOfYear - 1];
}
