/*
 * Keeps the mirrors in CDNs, first from the cache and then from the service. The constructor reads
 * the stored list, which raises no event, and sends the first request. Answered either takes and
 * stores the new list and raises OnCDNsUpdated, or sets a timer that leads back to
 * RequestCoordUntilGot. Through isAsking and pause, a request and a retry are never pending
 * together.
 */
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>The mirrors' addresses, the preferred one first.</summary>
sealed class CoordContentResponseModel
{
    public List<string> cdn = [];

    /// <summary>In the stored list, the address of the service that named them.</summary>
    public string server = "";
}

sealed class CoordResponseModel
{
    public CoordContentResponseModel content = new();
}

/// <summary>Fetches the list of mirrors from the content service, retrying until it succeeds.</summary>
sealed class CoordController
{
    const string CoordApi = "coord";

    readonly IWebRequestProvider requests;
    readonly TamloServerLink serverLink;
    readonly CacheController cache;
    readonly IJsonProvider json;
    readonly Component helper;
    bool isAsking;
    int failures;
    Routine? pause;

    public CoordController(IWebRequestProvider requests, TamloServerLink serverLink, CacheController cache, IJsonProvider json, Component helper)
    {
        this.requests = requests;
        this.serverLink = serverLink;
        this.cache = cache;
        this.json = json;
        this.helper = helper;
        // Comes before the request, so that the stored list can't replace a fresh answer.
        ReadCached();
        RequestCoordUntilGot();
    }

    /// <summary>Raised when the service has named its mirrors.</summary>
    public event Action? OnCDNsUpdated;

    public IReadOnlyList<string> CDNs { get; private set; } = [];

    /// <summary>Sends the request now and resets the retry delay to the shortest.</summary>
    public void ResetRequestCoordCooldown()
    {
        // While a request is out no second one is sent, but if it fails, the next wait is the
        // shortest.
        failures = 0;
        RequestCoordUntilGot();
    }

    /// <summary>Forgets the mirrors and requests them again.</summary>
    public void RefreshCDNs()
    {
        CDNs = [];
        ResetRequestCoordCooldown();
    }

    void RequestCoordUntilGot()
    {
        if (isAsking) return;
        // Without this, a reset during the wait would leave the old retry to fire as well.
        pause?.Stop();
        // Being offline counts as a failure, so it lengthens the next wait too.
        if (!helper.Stage.Get<WebAccess>().IsReachable)
        {
            AskLater();
            return;
        }
        isAsking = true;
        requests.Get(serverLink.Link + CoordApi, serverLink.TimeOut, null, Answered,
            serverLink.RequestStartedTimeOutSeconds, serverLink.RequestDoesntProgressTimeOutSeconds);
    }

    void Answered(WebRequestResponse response)
    {
        // Cleared before the event is raised, or a handler that calls RefreshCDNs would get no new
        // request.
        isAsking = false;
        if (response is { Success: true, Bytes: { Length: > 0 } bytes }) Read(bytes);
        else AskLater();
    }

    void Read(byte[] bytes)
    {
        try
        {
            var content = json.FromJson<CoordResponseModel>(Payload.Text(bytes)).content;
            // An empty list also replaces the old one and is stored, but leads to a retry instead
            // of the event.
            CDNs = content.cdn;
            content.server = serverLink.Link;
            cache.CacheCoord(json.ToJson(content));
        }
        catch (ArgumentException error)
        {
            helper.Stage.Log.Error(error, this);
            AskLater();
            return;
        }
        if (CDNs.Count > 0) OnCDNsUpdated?.Invoke();
        else AskLater();
    }

    void AskLater()
    {
        var delays = serverLink.RequestDelays;
        // Delays of 1, 5 and 30 give waits of 1, 5, 30, 30 and so on; with no delays nothing is
        // asked until a reset.
        if (delays.Count > 0) pause = helper.InvokeAction(RequestCoordUntilGot, delays[Math.Min(failures++, delays.Count - 1)]);
    }

    void ReadCached()
    {
        if (cache.GetCoordsContent() is not { Length: > 0 } text) return;
        var content = StoredText.ReadOrSalvage(text, json, new CoordContentResponseModel(), out var damage);
        // What was salvaged from a damaged list is still used, provided that the same service
        // named it.
        if (content.server == serverLink.Link) CDNs = content.cdn;
        if (damage == null) return;
        helper.Stage.Log.Error($"The stored list of mirrors is damaged: {damage}");
        cache.ClearCoordsContent();
    }
}
