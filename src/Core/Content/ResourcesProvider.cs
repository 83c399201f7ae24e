using System.Globalization;
using System.Text;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>
/// Gets resources of the content service by their ids: from the disk when they are there, and then refreshed behind the scenes,
/// otherwise from the service's mirrors. What fails is tried again, ever less often.
/// </summary>
public sealed class ResourcesProvider
{
    const string ResourceApi = "content";
    const double FileExistsTimeoutSeconds = 5;

    /// <summary>Statuses after which another try would bring nothing else.</summary>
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
    /// <param name="jsonProvider">Reads the service's answers and the notes beside kept files.</param>
    /// <param name="requestsHeadersProvider">What the service is told about the app.</param>
    /// <param name="requestsQueueSize">How many downloads may run at once.</param>
    public ResourcesProvider(TamloServerLink serverLink, IJsonProvider jsonProvider, IRequestsHeadersProvider requestsHeadersProvider, int requestsQueueSize)
    {
        (this.serverLink, json, headers, this.requestsQueueSize) = (serverLink, jsonProvider, requestsHeadersProvider, requestsQueueSize);
        var home = new SceneObject("[Tamlo]RequestHelper", Stage.Current.Scenes.Lasting.Root);
        helper = home.Add(new RequestHelper());
        cache = home.Add(new CacheController(json));
        requests = new(helper);
        coord = new(requests, serverLink, cache, json, helper);
        coord.OnCDNsUpdated += StartWaiting;
    }

    /// <summary>The bytes of a resource. Exactly one of the first two is called; after a failure, the last one when a later try succeeds.</summary>
    public TamloRequest GetResourceAsBytesArray(
        string resourceId, Action<byte[]> onSuccess, Action? onFailed = null, int priority = 0, Action<byte[]>? onRetrySuccess = null)
    {
        var handle = new TamloRequest(++lastRequestId);
        cache.ProvideResourceAsBytesArray(resourceId, serverLink.TimeOut,
            bytes =>
            {
                handle.Progress = 100;
                onSuccess(bytes);
                // Asked for last: who found the file unusable has given it up by now, so that it comes anew.
                RequestResource(resourceId, priority);
            },
            () => Accept(new(resourceId, priority, handle, onSuccess, onFailed, onRetrySuccess)));
        return handle;
    }

    /// <summary>The file of a resource. Exactly one of the first two is called; after a failure, the last one when a later try succeeds.</summary>
    public TamloRequest GetResourcePath(
        string resourceId, Action<string> onSuccess, Action? onFailed = null, int priority = 0, Action<string>? onRetrySuccess = null)
    {
        var handle = new TamloRequest(++lastRequestId);
        if (cache.GetPath(resourceId) is { } path)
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

    /// <summary>The file of a resource, if it is on disk already; it is refreshed, or downloaded, behind the scenes.</summary>
    public bool GetResourcePath(string resourceId, out string path, int priority = 0)
    {
        path = cache.GetPath(resourceId) ?? "";
        RequestResource(resourceId, priority);
        return path != "";
    }

    /// <summary>Refreshes a resource behind the scenes.</summary>
    public void RequestResource(string resourceId, int priority = 0) => Accept(new(resourceId, priority));

    public bool IsResourceCached(string resourceId) => cache.GetPath(resourceId) != null;

    /// <summary>Forgets a kept resource, so that it is downloaded anew.</summary>
    public void InvalidateResource(string resourceId) => cache.ClearCachedResource(resourceId);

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

        waitList.Add(request);
        if (serverLink.TimeOut > 0) helper.InvokeAction(() => GiveUpWaiting(request), serverLink.TimeOut);
        StartWaiting();
    }

    void GiveUpWaiting(Request request)
    {
        if (waitList.Remove(request)) Fail(request);
    }

    /// <summary>Starts what waits, the most urgent first, as far as downloads are free and the mirrors are known.</summary>
    void StartWaiting()
    {
        while (waitList.Count > 0 && coord.CDNs.Count > 0 && requestsInProcess < requestsQueueSize)
        {
            var next = waitList.MaxBy(request => request.Priority)!;
            waitList.Remove(next);
            requestsInProcess++;
            RequestResourceUrl(next, cache.GetETag(next.ResourceId));
        }
    }

    void Finished()
    {
        requestsInProcess--;
        StartWaiting();
    }

    /// <summary>Asks the service where a resource lies, or whether the kept one with this tag is still current.</summary>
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
            // Somebody waits for bytes that can't be read here: without a tag the service must send them.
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
            if (!response.Success)
            {
                Fail(request, response);
                return;
            }
            StopRetries(request.ResourceId);
            cache.CacheResource(request.ResourceId, response.Bytes ?? [], found.ETag, found.ExpirationSeconds);
            request.Handle?.Progress = 100;
            request.OnSuccess?.Invoke(response.Bytes ?? []);
        });
        request.Handle?.StartWatchingWebRequest(helper, download);
    }

    WebRequest? Get(string url, IReadOnlyDictionary<string, string>? headers, Action<WebRequestResponse> callback) =>
        requests.Get(url, serverLink.TimeOut, headers, callback,
            serverLink.RequestStartedTimeOutSeconds, serverLink.RequestDoesntProgressTimeOutSeconds);

    /// <summary>A resource's path on the mirrors, or null when the answer can't be read.</summary>
    string? PathIn(byte[] answer)
    {
        try
        {
            return "/" + json.FromJson<ResourceResponseModel>(Encoding.UTF8.GetString(answer)).url;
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

    /// <summary>Has a request tried again later, unless its answer says that this is no use, and tells whoever waits.</summary>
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
            // A success ends this routine from outside.
            Accept(new(failed.ResourceId, failed.Priority, null, failed.OnRetrySuccess, () => isFinished = true) { IsSilent = true });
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

    /// <summary>Carries the routines of the content client.</summary>
    sealed class RequestHelper : Component;

    /// <summary>The service's answer to the question where a resource lies.</summary>
    sealed class ResourceResponseModel
    {
        public string url = "";
    }

    sealed record Found(string? Path, string ETag, int ExpirationSeconds);

    /// <summary>A wish for a resource; without callbacks it is a refresh that nobody waits for.</summary>
    sealed record Request(
        string ResourceId,
        int Priority,
        TamloRequest? Handle = null,
        Action<byte[]>? OnSuccess = null,
        Action? OnFailed = null,
        Action<byte[]>? OnRetrySuccess = null)
    {
        /// <summary>A later try, which has no further ones of its own.</summary>
        public bool IsSilent { get; init; }
    }
}
