namespace Corvane.LiveOps;

/// <summary>How much of an event is on disk.</summary>
public enum DownloadState
{
    /// <summary>Some pack is not on disk at all.</summary>
    Progress = 1,

    /// <summary>All packs are on disk, some in an older version.</summary>
    Update,
    Complete,
}

/// <summary>The download job of one event.</summary>
public sealed class EventToDownload(LiveOpsEventConfig config, List<PackageData> packages)
{
    bool isStarted;

    public int Id => config.id;

    public LiveOpsEventConfig Config => config;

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
