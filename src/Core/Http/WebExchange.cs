namespace Corvane.Core;

/// <summary>One HTTP request in flight. Its continuations never run on the thread that sent it.</summary>
sealed class WebExchange
{
    readonly CancellationTokenSource end = new();
    readonly TimeSpan timeOut;
    long received;
    long expected;

    /// <param name="timeOut">The timeout in seconds for the whole request; 0 for no limit.</param>
    public WebExchange(HttpMessageHandler handler, HttpRequestMessage request, int timeOut)
    {
        this.timeOut = timeOut > 0 ? TimeSpan.FromSeconds(timeOut) : Timeout.InfiniteTimeSpan;
        Task = Send(handler, request);
    }

    /// <summary>Completes when the response is complete or the request has failed; it never faults.</summary>
    public Task Task { get; }

    public long ReceivedBytes => Volatile.Read(ref received);

    /// <summary>From 0 to 1; 0.5 until the end for a response of unknown length.</summary>
    public float DownloadProgress =>
        Task.IsCompletedSuccessfully && Error == null ? 1
        : Volatile.Read(ref expected) is > 0 and var all ? (float)Math.Min(1, (double)ReceivedBytes / all)
        : ReceivedBytes > 0 ? 0.5f : 0;

    /// <summary>1 once the response has begun.</summary>
    public float UploadProgress => Status > 0 ? 1 : 0;

    /// <summary>The HTTP status, 0 without a response.</summary>
    public int Status { get; private set; }

    /// <summary>The reason phrase, like "Not Found".</summary>
    public string? Reason { get; private set; }

    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    public byte[] Body { get; private set; } = [];

    /// <summary>The error that prevented a complete response, or null.</summary>
    public Exception? Error { get; private set; }

    public bool TimedOut { get; private set; }

    public void Abort() => end.Cancel();

    async Task Send(HttpMessageHandler handler, HttpRequestMessage request)
    {
        using var client = new HttpMessageInvoker(handler, disposeHandler: false);
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(end.Token);
        try
        {
            limit.CancelAfter(timeOut);
            using var _ = request;
            using var response = await client.SendAsync(request, limit.Token).ConfigureAwait(false);
            foreach (var (name, values) in response.Headers.NonValidated.Concat(response.Content.Headers.NonValidated))
                Headers[name] = values.ToString();
            Volatile.Write(ref expected, response.Content.Headers.ContentLength ?? 0);
            Status = (int)response.StatusCode;
            Reason = response.ReasonPhrase;
            var content = await response.Content.ReadAsStreamAsync(limit.Token).ConfigureAwait(false);
            Body = await Read(content, limit.Token).ConfigureAwait(false);
        }
        catch (Exception error)
        {
            // An incomplete response counts as none, whatever its status was.
            Status = 0;
            Error = error;
            TimedOut = limit.IsCancellationRequested && !end.IsCancellationRequested;
        }
    }

    async Task<byte[]> Read(Stream content, CancellationToken token)
    {
        using var body = new MemoryStream();
        var chunk = new byte[64 * 1024];
        while (await content.ReadAsync(chunk, token).ConfigureAwait(false) is > 0 and var count)
        {
            Payload.CheckSize(body.Length + count);
            body.Write(chunk, 0, count);
            Interlocked.Add(ref received, count);
        }
        return body.ToArray();
    }
}
