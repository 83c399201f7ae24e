namespace Corvane.Core;

/// <summary>
/// Sends HTTP requests. Each calls its callback exactly once, on the main thread, unless it is aborted.
/// A request that can't start calls back at once and returns null.
/// </summary>
public interface IWebRequestProvider
{
    /// <param name="url">The address.</param>
    /// <param name="timeOut">Seconds for the whole request; 0 for no limit.</param>
    /// <param name="headers">Sent as they are; empty ones are left out.</param>
    /// <param name="callback">Receives the result.</param>
    /// <param name="firstByteDownloadedTimeOutSeconds">How long to wait for the first byte.</param>
    /// <param name="downloadedBytesChangedTimeoutSeconds">How long to wait for more bytes.</param>
    WebRequest? Get(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null, float? downloadedBytesChangedTimeoutSeconds = null);

    /// <summary>Asks only for the headers of an address, such as "Content-Length".</summary>
    WebRequest? Head(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, Action<WebRequestResponse> callback);

    WebRequest? Delete(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, Action<WebRequestResponse> callback);

    /// <param name="url">The address.</param>
    /// <param name="timeOut">Seconds for the whole request; 0 for no limit.</param>
    /// <param name="headers">Sent as they are; empty ones are left out.</param>
    /// <param name="data">The body.</param>
    /// <param name="callback">Receives the result.</param>
    /// <param name="useGzipCompression">Whether to compress the body; null uses the provider's default.</param>
    WebRequest? Post(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, byte[]? data,
        Action<WebRequestResponse> callback, bool? useGzipCompression = null);

    /// <inheritdoc cref="Post"/>
    WebRequest? Put(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, byte[]? data,
        Action<WebRequestResponse> callback, bool? useGzipCompression = null);

    /// <summary>Cancels a request; its callback is not called.</summary>
    void Abort(long requestId);

    void AbortAll();
}
