namespace Corvane.DailyChallenges;

/// <summary>One file to fetch, with its callbacks; each callback also receives <paramref name="Uid"/>.</summary>
public sealed record DownloadTask<T>(
    string Url,
    T Uid,
    Action<T>? OnStartDownload,
    Action<byte[], T>? OnDownload,
    Action<float, T>? OnProgress,
    Action<Exception, T>? OnError,
    int TimeOut,
    int Priority,
    bool NeedToSave);
