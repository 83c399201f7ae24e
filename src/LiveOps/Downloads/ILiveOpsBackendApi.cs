using Corvane.Core;

namespace Corvane.LiveOps;

/// <summary>The statuses of the server's answers that the module knows.</summary>
public enum ResponseCode
{
    Success = 200,
    NotModified = 304,
    BadRequest = 400,

    /// <summary>Given by the client itself to a coordinator's answer that lists no mirrors.</summary>
    WrongResponseData = 1001,
}

/// <summary>The requests to the event server. Each calls one of its two callbacks, on the main thread; disposing ends all of them without one.</summary>
public interface ILiveOpsBackendApi : IDisposable
{
    bool IsInternetConnection { get; }

    /// <summary>Calls back with the configuration, null when it is unchanged, and its entity tag.</summary>
    void RequestConfig(string url, string? configHash, string appVersion, FallbackDelegate onError, Action<LiveOpsConfig?, string?> onComplete);

    /// <summary>Calls back with the addresses of the content mirrors, null when they are unchanged, and their entity tag.</summary>
    void RequestCdn(string url, string? previousHash, FallbackDelegate onError, Action<string[]?, string?> onComplete);

    /// <summary>Calls back with the texts of an event as the server sends them, null when they are unchanged, and their entity tag.</summary>
    void RequestLocalization(string url, string? configHash, int eventId, FallbackDelegate onError, Action<byte[]?, string?> onComplete);

    /// <summary>Calls back with the size of a file in bytes, or 0 when the server doesn't tell it.</summary>
    void RequestFileSize(string url, FallbackDelegate onError, Action<long> onComplete);

    /// <summary>Calls back with the bytes of a pack.</summary>
    void RequestResource(string url, FallbackDelegate onError, Action<byte[]> onComplete);
}
