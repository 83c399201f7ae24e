using System.Text.Json.Serialization;
using Corvane.Core;

namespace Corvane.LiveOps;

public enum DownloadState
{
    /// <summary>Some pack is not on disk at all.</summary>
    Progress = 1,

    /// <summary>All packs are on disk, some in an older version.</summary>
    Update,
    Complete,
}

/// <summary>One pack that has to be downloaded; <paramref name="IsUpdate"/> says that an older version is cached.</summary>
public sealed record PackageData(LiveOpsResourceType ResourceType, LiveOpsConfigResource RequiredResource, bool IsUpdate)
{
    public PackId PackId => new(ResourceType, RequiredResource.id);

    public long Size => RequiredResource.size;

    public DateTime StartDownloadTime { get; set; }

    /// <summary>How often the server has failed to deliver it.</summary>
    public int Tries { get; set; }
}

/// <summary>The download of one pack has failed.</summary>
public sealed record PackageFallbackData(string Id, [property: JsonIgnore] IFallbackData InternalFallBackData, int Time1s) : FallbackData(10101)
{
    /// <summary>The cause with all its values, which JSON leaves out of an interface.</summary>
    [JsonInclude, JsonPropertyName(nameof(InternalFallBackData))]
    object Cause => InternalFallBackData;
}

/// <summary>The coordinator has listed no mirror.</summary>
public sealed class CdnException() : Exception("[liveops] no cdn url");

/// <summary>The download job of one event.</summary>
public sealed class EventToDownload(LiveOpsEventConfig config, List<PackageData> packages)
{
    bool isStarted;

    public int Id => config.id;

    public string? AnalyticsId => config.analytics_id;

    /// <summary>The packs still to fetch, the next one first.</summary>
    public List<PackageData> Packages => packages;

    /// <summary>How many packs there were to fetch at first.</summary>
    public int PackagesCount { get; } = packages.Count;

    public DateTime StartDownloadTime { get; private set; }

    /// <summary>Whether the job began with nothing but updates.</summary>
    public bool IsUpdate { get; private set; }

    /// <summary>Whether the job has given up until the next session.</summary>
    public bool IsFailed { get; set; }

    /// <summary>Whether the event's banner can be shown.</summary>
    public bool IsReadyToShow { get; set; } = config.banner_pack != null && !packages.Exists(pack => pack.ResourceType == LiveOpsResourceType.Banner);

    public DownloadState State =>
        packages.Count == 0 ? DownloadState.Complete
        : packages.TrueForAll(pack => pack.IsUpdate) ? DownloadState.Update
        : DownloadState.Progress;

    public void StartDownload()
    {
        if (isStarted) return;
        isStarted = true;
        IsUpdate = State == DownloadState.Update;
        StartDownloadTime = LiveOpsTimeManager.Now;
    }
}
