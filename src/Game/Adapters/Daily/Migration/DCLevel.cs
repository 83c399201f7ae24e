using System.Text.Json.Serialization;
using Corvane.Stages;

namespace Corvane.Game.Adapters;

/// <summary>One day in a <see cref="StoreDataJson"/>.</summary>
public sealed record DCLevel
{
    bool isAdsRewardedNeeded;

    [JsonPropertyName("_isComplete")]
    public bool IsComplete { get; set; }

    [JsonPropertyName("_isStarted")]
    public bool IsStarted { get => field || Progress > 0; set; }

    [JsonPropertyName("_progress")]
    public float Progress { get; set; }

    [JsonPropertyName("_isAdsRewardedShown")]
    public bool IsAdsRewardedShown { get; set; }

    [JsonPropertyName("_clientLevel")]
    public ClientLevel? ClientLevel { get; set; }

    /// <summary>Returns the picture that a provider has for the level's deal, or null.</summary>
    public Picture? GetLevelIcon(Func<string, Picture?> provider) => ClientLevel?.Id is { } id ? provider(id) : null;

    /// <summary>Says whether a rewarded video must be watched before the level. That is not stored.</summary>
    public void SetAdsRewardedNeed(bool isNeeded) => isAdsRewardedNeeded = isNeeded;

    /// <summary>Returns whether the level still waits for its rewarded video.</summary>
    public bool AdsLockingCheck() => isAdsRewardedNeeded && !IsAdsRewardedShown;

    public void StartLevel() => IsStarted = true;

    public void SetProgress(float progress)
    {
        Progress = progress;
        IsComplete |= progress >= 1;
    }

    public void ResetCurrentProgress(bool resetCompletion)
    {
        Progress = 0;
        if (resetCompletion) IsComplete = IsStarted = false;
    }
}

/// <summary>The deal of a <see cref="DCLevel"/>.</summary>
public sealed record ClientLevel(
    [property: JsonPropertyName("_id")] string? Id,
    [property: JsonPropertyName("_metaData")] Dictionary<string, string?>? MetaData);
