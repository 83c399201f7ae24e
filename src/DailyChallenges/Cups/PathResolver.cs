namespace Corvane.DailyChallenges;

/// <summary>Where a file lies, and how it is read.</summary>
public enum DownloadSource
{
    /// <summary>In the player's folder.</summary>
    LocalData,

    /// <summary>In the player's folder, by its file address.</summary>
    LocalDataEngineWebRequest,

    /// <summary>Among the shipped files, for an <see cref="ILoader"/>.</summary>
    StreamingAssetDataWebRequest,

    /// <summary>Among the shipped files.</summary>
    StreamingAssetData,

    WebData,
}

/// <summary>Turns the relative path of a file into a full one.</summary>
public interface IPathResolver
{
    /// <exception cref="ArgumentOutOfRangeException">The source is no folder of this machine.</exception>
    string GetPath(string url, DownloadSource source);
}

/// <summary>Finds files in the player's folder and among the shipped ones.</summary>
public sealed class PathResolver(string userFolder, string shippedFolder) : IPathResolver
{
    public string GetPath(string url, DownloadSource source) => source switch
    {
        DownloadSource.LocalData => $"{userFolder}/{url}",
        DownloadSource.LocalDataEngineWebRequest => $"file://{userFolder}/{url}",
        DownloadSource.StreamingAssetData or DownloadSource.StreamingAssetDataWebRequest => $"{shippedFolder}/{url}",
        _ => throw new ArgumentOutOfRangeException(nameof(source), source, null),
    };
}
