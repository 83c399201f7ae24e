using System.Globalization;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>
/// Gets resources of the content service by id: from the cache, which is then refreshed in the background,
/// or else from the service's mirrors. Failed downloads are retried with growing delays.
/// </summary>
public sealed class ResourcesProvider
{
    const string ResourceApi = "content";
    const double FileExistsTimeoutSeconds = 5;

    /// <summary>HTTP statuses that are not retried.</summary>
    static readonly string[] SkipCodes = ["200", "304", "404"];

    readonly TamloServerLink serverLink;
    readonly IJsonProvider json;
    readonly IRequestsHeadersProvider headers;
    readonly int requestsQueueSize;
    readonly RequestHelper helper;
    readonly EngineWebRequestProvider requests;
    readonly CacheController cache;
    readonly CoordController coord;
    readonly List<Request> waitList = [];
    readonly Dictionary<string, Routine> retries = [];
    ulong lastRequestId;
    int requestsInProcess;

    /// <param name="serverLink">The service.</param>
    /// <param name="jsonProvider">Reads the service's responses and the cache's metadata.</param>
    /// <param name="requestsHeadersProvider">Supplies the request headers.</param>
    /// <param name="requestsQueueSize">How many downloads may run at once.</param>
    public ResourcesProvider(TamloServerLink serverLink, IJsonProvider jsonProvider, IRequestsHeadersProvider requestsHeadersProvider, int requestsQueueSize)
    {
        this.serverLink = serverLink;
        json = jsonProvider;
        headers = requestsHeadersProvider;
        this.requestsQueueSize = requestsQueueSize;
        var home = new SceneObject("[Tamlo]RequestHelper", Stage.Current.Scenes.Lasting.Root);
        helper = home.Add(new RequestHelper());
        cache = home.Add(new CacheController(json, serverLink.Link));
        requests = new(helper);
        coord = new(requests, serverLink, cache, json, helper);
        coord.OnCDNsUpdated += StartWaiting;
    }

    /// <summary>Requests a resource's bytes. Exactly one of the first two callbacks runs; after a failure, the third runs if a retry succeeds.</summary>
    public TamloRequest GetResourceAsBytesArray(
        string resourceId, Action<byte[]> onSuccess, Action? onFailed = null, int priority = 0, Action<byte[]>? onRetrySuccess = null)
    {
        var handle = new TamloRequest(++lastRequestId);
        cache.ProvideResourceAsBytesArray(resourceId, serverLink.TimeOut,
            bytes =>
            {
                handle.Progress = 100;
                onSuccess(bytes);
                // Refreshed after the callback, which may have invalidated an unusable file; it is then downloaded again.
                RequestResource(resourceId, priority);
            },
            () => Accept(new(resourceId, priority, handle, onSuccess, onFailed, onRetrySuccess)));
        return handle;
    }

    /// <summary>Requests a resource's file. Exactly one of the first two callbacks runs; after a failure, the third runs if a retry succeeds.</summary>
    public TamloRequest GetResourcePath(
        string resourceId, Action<string> onSuccess, Action? onFailed = null, int priority = 0, Action<string>? onRetrySuccess = null)
    {
        var handle = new TamloRequest(++lastRequestId);
        if (cache.ProvideResourcePath(resourceId) is { } path)
        {
            handle.Progress = 100;
            onSuccess(path);
            RequestResource(resourceId, priority);
            return handle;
        }
        Accept(new(resourceId, priority, handle,
            _ => helper.Run(WaitForResourceExists(resourceId, onSuccess, onFailed)),
            onFailed,
            _ => helper.Run(WaitForResourceExists(resourceId, onRetrySuccess, null))));
        return handle;
    }

    /// <summary>Gets a resource's file if it is cached, and refreshes or downloads it in the background.</summary>
    public bool GetResourcePath(string resourceId, out string path, int priority = 0)
    {
        path = cache.ProvideResourcePath(resourceId) ?? "";
        RequestResource(resourceId, priority);
        return path != "";
    }

    /// <summary>Refreshes a resource in the background.</summary>
    public void RequestResource(string resourceId, int priority = 0) => Accept(new(resourceId, priority));

    public bool IsResourceCached(string resourceId) => cache.GetPath(resourceId) != null;

    /// <summary>Removes a resource that can't be used from the cache, so that it is downloaded again, perhaps from another mirror.</summary>
    public void InvalidateResource(string resourceId)
    {
        cache.ClearCachedResource(resourceId);
        coord.ResetRequestCoordCooldown();
    }

    /// <summary>Whether the mirrors are known and a download slot is free.</summary>
    bool CanStart => coord.CDNs.Count > 0 && requestsInProcess < requestsQueueSize;

    void Accept(Request request)
    {
        request.Handle?.Progress = 1;
        if (!request.IsSilent) StopRetries(request.ResourceId);
        if (!helper.Stage.Get<WebAccess>().IsReachable)
        {
            Fail(request);
            return;
        }
        if (coord.CDNs.Count > 0) request.Handle?.Progress = 3;
        else coord.ResetRequestCoordCooldown();

        if (CanStart)
        {
            StartRequest(request);
            return;
        }
        waitList.Add(request);
        if (serverLink.TimeOut > 0) helper.InvokeAction(() => GiveUpWaiting(request), serverLink.TimeOut);
    }

    void GiveUpWaiting(Request request)
    {
        if (waitList.Remove(request)) Fail(request);
    }

    /// <summary>Starts queued requests by priority while it can. A retry that had to wait is a first attempt again: if it fails, the delays start over.</summary>
    void StartWaiting()
    {
        while (waitList.Count > 0 && CanStart)
        {
            var next = waitList.MaxBy(request => request.Priority)!;
            waitList.Remove(next);
            StartRequest(next with { IsSilent = false });
        }
    }

    void StartRequest(Request request)
    {
        requestsInProcess++;
        RequestResourceUrl(request, cache.GetETag(request.ResourceId));
    }

    void Finished()
    {
        requestsInProcess--;
        StartWaiting();
    }

    /// <summary>Asks the service for a resource's path, or whether the cached copy with this ETag is still current.</summary>
    void RequestResourceUrl(Request request, string knownETag) => Get(serverLink.Link + ResourceApi, HeadersFor(request.ResourceId, knownETag), response =>
    {
        if (!response.Success)
        {
            Finished();
            Fail(request, response);
            return;
        }
        _ = int.TryParse(response.Headers!.GetValueOrDefault("x-lumo-expiration-time"), NumberStyles.Integer, CultureInfo.InvariantCulture, out var lifetime);
        if (response.Bytes is { Length: > 0 } bytes)
        {
            request.Handle?.Progress = 6;
            var found = new Found(PathIn(bytes), response.Headers!.GetValueOrDefault("X-Lumo-Etag") ?? "", Math.Max(0, lifetime));
            RequestResourceFromCdn(request, found, new(coord.CDNs));
        }
        else if (request.OnSuccess == null)
        {
            Finished();
            StopRetries(request.ResourceId);
            cache.UpdateResourceExpirationSeconds(request.ResourceId, lifetime);
        }
        else if (knownETag != "")
        {
            // A caller is waiting and the cached copy is unreadable. Without an ETag the service must send it again.
            cache.ClearCachedResource(request.ResourceId);
            RequestResourceUrl(request, "");
        }
        else
        {
            Finished();
            Fail(request);
        }
    });

    void RequestResourceFromCdn(Request request, Found found, Queue<string> mirrors)
    {
        if (found.Path == null || !mirrors.TryDequeue(out var mirror))
        {
            Finished();
            Fail(request);
            return;
        }
        var download = Get(mirror + found.Path, null, response =>
        {
            request.Handle?.StopWatchingWebRequest();
            if (response.ServerTimedOut && mirrors.Count > 0)
            {
                RequestResourceFromCdn(request, found, mirrors);
                return;
            }
            Finished();
            if (response is not { Success: true, Bytes: { Length: > 0 } bytes })
            {
                // The mirrors may be wrong.
                coord.ResetRequestCoordCooldown();
                Fail(request, response);
                return;
            }
            StopRetries(request.ResourceId);
            cache.CacheResource(request.ResourceId, bytes, found.ETag, found.ExpirationSeconds);
            request.Handle?.Progress = 100;
            request.OnSuccess?.Invoke(bytes);
        });
        request.Handle?.StartWatchingWebRequest(helper, download);
    }

    WebRequest? Get(string url, IReadOnlyDictionary<string, string>? headers, Action<WebRequestResponse> callback) =>
        requests.Get(url, serverLink.TimeOut, headers, callback,
            serverLink.RequestStartedTimeOutSeconds, serverLink.RequestDoesntProgressTimeOutSeconds);

    /// <summary>Returns a resource's path on the mirrors, or null when the response names none.</summary>
    string? PathIn(byte[] answer)
    {
        try
        {
            var url = json.FromJson<ResourceResponseModel>(Payload.Text(answer)).url;
            return url == "" ? null : "/" + url;
        }
        catch (ArgumentException error)
        {
            helper.Stage.Log.Error(error, this);
            return null;
        }
    }

    Dictionary<string, string> HeadersFor(string resourceId, string knownETag) => new()
    {
        ["x-lumo-resource-id"] = resourceId,
        ["x-lumo-ram"] = headers.RAM > 0 ? headers.RAM.ToString(CultureInfo.InvariantCulture) : "",
        ["x-lumo-eaid"] = headers.EAID,
        ["x-lumo-euid"] = headers.EUID,
        ["x-lumo-platform"] = headers.Platform,
        ["x-lumo-app-version"] = headers.AppVersion,
        ["x-lumo-screen-resolution"] = headers.ScreenResolution,
        ["x-lumo-locale"] = headers.Locale,
        ["If-None-Match"] = knownETag,
    };

    /// <summary>Reports a failure to the caller, and schedules a retry unless the status rules that out.</summary>
    void Fail(Request request, WebRequestResponse? response = null)
    {
        if (SkipCodes.Contains(response?.Headers?.GetValueOrDefault("responseCode"))) StopRetries(request.ResourceId);
        else if (!request.IsSilent)
        {
            StopRetries(request.ResourceId);
            retries[request.ResourceId] = helper.Run(SilentRequestingResource(request));
        }
        request.OnFailed?.Invoke();
    }

    void StopRetries(string resourceId)
    {
        if (retries.Remove(resourceId, out var retry)) retry.Stop();
    }

    IEnumerator<Wait> SilentRequestingResource(Request failed)
    {
        foreach (var delay in serverLink.RequestDelays.ToArray())
        {
            yield return Wait.Seconds(delay);
            var isFinished = false;
            // A successful download stops this routine.
            Accept(new(failed.ResourceId, failed.Priority, null, failed.OnRetrySuccess, () => isFinished = true, failed.OnRetrySuccess) { IsSilent = true });
            yield return Wait.Until(() => isFinished);
        }
        retries.Remove(failed.ResourceId);
    }

    /// <summary>Waits until a downloaded resource is on disk, too.</summary>
    IEnumerator<Wait> WaitForResourceExists(string resourceId, Action<string>? onSuccess, Action? onFailed)
    {
        yield return Wait.For(Task.WhenAny(cache.Cached(resourceId), Task.Delay(TimeSpan.FromSeconds(FileExistsTimeoutSeconds))));
        if (cache.GetPath(resourceId) is { } path) onSuccess?.Invoke(path);
        else onFailed?.Invoke();
    }

    /// <summary>Hosts the routines of the content client.</summary>
    sealed class RequestHelper : Component;

    /// <summary>The service's response that names a resource's path.</summary>
    sealed class ResourceResponseModel
    {
        public string url = "";
    }

    sealed record Found(string? Path, string ETag, int ExpirationSeconds);

    /// <summary>A request for a resource; without callbacks it is a background refresh.</summary>
    sealed record Request(
        string ResourceId,
        int Priority,
        TamloRequest? Handle = null,
        Action<byte[]>? OnSuccess = null,
        Action? OnFailed = null,
        Action<byte[]>? OnRetrySuccess = null)
    {
        /// <summary>Whether this is a retry, which schedules no retries of its own.</summary>
        public bool IsSilent { get; init; }
    }
}
