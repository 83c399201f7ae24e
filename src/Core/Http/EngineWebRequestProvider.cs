/*
 * Turns each call into an HTTP message, starts it as a WebExchange and has a routine on the host
 * poll that exchange once a frame, so that callbacks run in the host's frames and not on a network
 * thread. Message builds the request, Start registers it, Follow waits, and Response turns the
 * finished exchange into the result. An entry stays in pending until its routine is about to call
 * back or Abort takes it out.
 */
using System.Globalization;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Sends requests on behalf of a component. When that is destroyed, its requests are aborted without a callback.</summary>
public sealed class EngineWebRequestProvider(Component host, bool useGzipCompression = false) : IWebRequestProvider
{
    const string TimeoutError = "Request timeout";

    readonly Dictionary<long, Routine> pending = [];

    /// <summary>
    /// Null limits become 0, which turns the check in Follow off. The other verbs pass no such
    /// limits and rely on timeOut alone.
    /// </summary>
    public WebRequest? Get(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null, float? downloadedBytesChangedTimeoutSeconds = null) =>
        Start(Message(HttpMethod.Get, url, headers, null, false), timeOut, callback,
            firstByteDownloadedTimeOutSeconds ?? 0, downloadedBytesChangedTimeoutSeconds ?? 0);

    public WebRequest? Head(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, Action<WebRequestResponse> callback) =>
        Start(Message(HttpMethod.Head, url, headers, null, false), timeOut, callback);

    public WebRequest? Delete(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, Action<WebRequestResponse> callback) =>
        Start(Message(HttpMethod.Delete, url, headers, null, false), timeOut, callback);

    public WebRequest? Post(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, byte[]? data,
        Action<WebRequestResponse> callback, bool? useGzipCompression = null) =>
        Start(Message(HttpMethod.Post, url, headers, data, useGzipCompression), timeOut, callback);

    public WebRequest? Put(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, byte[]? data,
        Action<WebRequestResponse> callback, bool? useGzipCompression = null) =>
        Start(Message(HttpMethod.Put, url, headers, data, useGzipCompression), timeOut, callback);

    public void Abort(long requestId)
    {
        // An unknown, answered or already aborted id is not found, so nothing happens. Stopping
        // the routine runs the finally in Follow, which cancels the exchange, and skips the
        // callback.
        if (pending.Remove(requestId, out var request)) request.Stop();
    }

    public void AbortAll()
    {
        // Iterates over a copy of the keys, because each Abort takes its entry out of pending.
        foreach (var id in pending.Keys.ToArray()) Abort(id);
    }

    /// <summary>Returns the request, or null when the URL is invalid.</summary>
    HttpRequestMessage? Message(HttpMethod method, string url, IReadOnlyDictionary<string, string>? headers, byte[]? data, bool? gzip)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address)) return null;
        var message = new HttpRequestMessage(method, address);
        // An explicit gzip wins over the provider's default: false sends plain bytes even if
        // useGzipCompression is true. Without data there is nothing to pack.
        var packed = data != null && (gzip ?? useGzipCompression);
        if (data != null) message.Content = new ByteArrayContent(packed ? GZipUtils.Compress(data) : data);
        foreach (var (name, value) in headers ?? new Dictionary<string, string>()) Add(name, value);
        if (packed)
        {
            Add("Content-Encoding", "gzip");
            Add("Accept-Encoding", "gzip, deflate");
        }
        return message;

        void Add(string name, string value)
        {
            if (string.IsNullOrEmpty(name) || string.IsNullOrEmpty(value)) return;
            // The request's own headers refuse content headers such as Content-Type, so those go
            // to the body's headers. A request without a body drops them.
            if (!message.Headers.TryAddWithoutValidation(name, value)) message.Content?.Headers.TryAddWithoutValidation(name, value);
        }
    }

    WebRequest? Start(HttpRequestMessage? message, int timeOut, Action<WebRequestResponse> callback, float firstByteLimit = 0, float stallLimit = 0)
    {
        if (message == null)
        {
            callback(new(false) { Error = "Malformed URL" });
            return null;
        }
        // Requests started at the same clock reading would share an id, so the id moves up to a
        // free one: with 500 pending, another request at tick 500 gets 501.
        var id = host.Stage.Time.Now.Ticks;
        while (pending.ContainsKey(id)) id++;
        var exchange = new WebExchange(host.Stage.Get<WebAccess>().Handler, message, timeOut);
        // The exchange is already sending here. Follow yields before anything else, so the entry
        // is in pending before Follow can remove it, even if the response is there at once.
        pending[id] = host.Run(Follow(id, exchange, callback, firstByteLimit, stallLimit));
        return new(id, exchange);
    }

    /// <summary>Waits for the response. The exchange is ended with this routine, also when the routine is stopped.</summary>
    IEnumerator<Wait> Follow(long id, WebExchange exchange, Action<WebRequestResponse> callback, float firstByteLimit, float stallLimit)
    {
        try
        {
            var (received, waited) = (0L, 0f);
            do
            {
                yield return Wait.NextFrame;
                // Time adds up while the byte count stands still and restarts at 0 when it grows.
                // Only body bytes count, not headers.
                waited = exchange.ReceivedBytes == received ? waited + host.Stage.Time.Delta : 0;
                received = exchange.ReceivedBytes;
                // With limits of 5 and 10 seconds, no byte for 5 seconds is reported as
                // ServerTimedOut, and a later pause of 10 seconds as ClientTimedOut. Without a
                // first-byte limit the stall limit covers the start too.
                var waitsForFirst = received == 0 && firstByteLimit > 0;
                var limit = waitsForFirst ? firstByteLimit : stallLimit;
                // Here continue jumps to the loop's condition, so a finished exchange is answered
                // with its own result even in the frame in which a limit runs out.
                if (exchange.Task.IsCompleted || limit <= 0 || waited < limit) continue;
                // The entry goes before the callback, here and below, so that an Abort or AbortAll
                // made inside the callback can't stop the routine that is running it.
                pending.Remove(id);
                callback(new(false, ClientTimedOut: !waitsForFirst, ServerTimedOut: waitsForFirst) { Error = TimeoutError });
                yield break;
            }
            while (!exchange.Task.IsCompleted);
            pending.Remove(id);
            callback(Response(exchange));
        }
        finally
        {
            // For a finished exchange this comes too late to change its result.
            exchange.Abort();
        }
    }

    static WebRequestResponse Response(WebExchange exchange)
    {
        var (body, status) = (exchange.Body, exchange.Status);
        try
        {
            if (string.Equals(exchange.Headers.GetValueOrDefault("Content-Encoding"), "gzip", StringComparison.OrdinalIgnoreCase))
                body = GZipUtils.DecompressWeb(body) ?? body;
        }
        catch (InvalidDataException)
        {
            // A damaged or oversized body counts as no response, so that it is retried. An error status is kept.
            if (status < 400) status = 0;
        }
        // A 304 counts as a success. A damaged 200 was set to 0 above and fails here, while a
        // damaged 404 stays 404.
        if (status is > 0 and < 400) return new(true, exchange.Headers, body) { Status = status };
        var headers = new Dictionary<string, string> { ["responseCode"] = status.ToString(CultureInfo.InvariantCulture) };
        return new(false, headers, body, exchange.TimedOut) { Status = status, Error = ErrorOf(exchange) };
    }

    /// <summary>
    /// Looks at the exchange's status, not at the one Response may have set to 0. A damaged body
    /// with status 200 has neither a timeout nor an exchange error, so it gets the last text.
    /// </summary>
    static string ErrorOf(WebExchange exchange) =>
        exchange.TimedOut ? TimeoutError
        : exchange.Status >= 400 ? $"HTTP/1.1 {exchange.Status} {exchange.Reason}"
        : exchange.Error?.Message ?? "The answer is damaged or too large";
}
