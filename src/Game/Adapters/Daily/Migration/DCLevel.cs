using System.Text.Json.Serialization;

namespace Corvane.Game.Adapters;

/// <summary>One day in a <see cref="StoreDataJson"/>.</summary>
public sealed record DCLevel
{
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
