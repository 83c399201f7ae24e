namespace Corvane.Core;

/// <summary>What came of a request.</summary>
/// <param name="Success">The answer is complete and its status is below 400.</param>
/// <param name="Headers">The answer's headers; of a failed request only its status, under "responseCode".</param>
/// <param name="Bytes">The body, unpacked.</param>
/// <param name="ClientTimedOut">The whole took too long, or no more bytes came.</param>
/// <param name="ServerTimedOut">The first byte did not come in time.</param>
public sealed record WebRequestResponse(
    bool Success,
    IReadOnlyDictionary<string, string>? Headers = null,
    byte[]? Bytes = null,
    bool ClientTimedOut = false,
    bool ServerTimedOut = false)
{
    /// <summary>The HTTP status, like 304; 0 without an answer.</summary>
    public int Status { get; init; }

    /// <summary>Why the request failed; "" after a success.</summary>
    public string Error { get; init; } = "";
}

/// <summary>A request that has been sent.</summary>
public sealed class WebRequest
{
    readonly WebExchange exchange;

    internal WebRequest(long id, WebExchange exchange)
    {
        Id = id;
        this.exchange = exchange;
    }

    public long Id { get; }

    /// <summary>From 0 to 1.</summary>
    public float DownloadProgress => exchange.DownloadProgress;

    /// <summary>From 0 to 1.</summary>
    public float UploadProgress => exchange.UploadProgress;
}

/// <summary>
/// Sends HTTP requests. Each one reports exactly once to its callback, on the main thread, unless it is aborted;
/// when it could not even start it has reported already, and the answer is null.
/// </summary>
public interface IWebRequestProvider
{
    /// <param name="url">Where to.</param>
    /// <param name="timeOut">Seconds for the whole request; 0 for no limit.</param>
    /// <param name="headers">Sent as they are; empty ones are left out.</param>
    /// <param name="callback">Told what came of it.</param>
    /// <param name="firstByteDownloadedTimeOutSeconds">How long to wait for the first byte.</param>
    /// <param name="downloadedBytesChangedTimeoutSeconds">How long to wait for more bytes.</param>
    WebRequest? Get(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null, float? downloadedBytesChangedTimeoutSeconds = null);

    /// <summary>Asks only for the headers of an address, such as "Content-Length".</summary>
    WebRequest? Head(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, Action<WebRequestResponse> callback);

    WebRequest? Delete(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, Action<WebRequestResponse> callback);

    /// <param name="url">Where to.</param>
    /// <param name="timeOut">Seconds for the whole request; 0 for no limit.</param>
    /// <param name="headers">Sent as they are; empty ones are left out.</param>
    /// <param name="data">The body.</param>
    /// <param name="callback">Told what came of it.</param>
    /// <param name="useGzipCompression">Whether to pack the body; null leaves it to the provider.</param>
    WebRequest? Post(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, byte[]? data,
        Action<WebRequestResponse> callback, bool? useGzipCompression = null);

    /// <inheritdoc cref="Post"/>
    WebRequest? Put(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, byte[]? data,
        Action<WebRequestResponse> callback, bool? useGzipCompression = null);

    /// <summary>Ends a request without a report.</summary>
    void Abort(long requestId);

    void AbortAll();
}
