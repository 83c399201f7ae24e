namespace Corvane.LiveOps;

/// <summary>One pack that has to be downloaded; <paramref name="IsUpdate"/> says that an older version is cached.</summary>
public sealed record PackageData(LiveOpsResourceType ResourceType, LiveOpsConfigResource RequiredResource, bool IsUpdate)
{
    public PackId PackId => new(ResourceType, RequiredResource.id);

    public long Size => RequiredResource.size;

    public DateTime StartDownloadTime { get; set; }

    /// <summary>How often the server has failed to deliver it.</summary>
    public int Tries { get; set; }
}
