using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Awards;

/// <summary>
/// Fetches the pictures of awards: asks the coordinator for a mirror, the catalog for the packages that hold them, and the mirror for each package.
/// A failed request is retried after each of the settings' delays; only its first failure is reported.
/// </summary>
public sealed class AwardDownloads
{
    readonly BackEndApi api;
    readonly AwardsManagerSettings settings;
    readonly AwardPackages packages;
    readonly IStorageInfoProvider storage;
    readonly List<string> queued = [];
    readonly List<string> inRequest = [];
    readonly List<Routine> waitingRetries = [];
    string? mirror;
    bool isMirrorRequested;

    /// <summary>Whether the coordinator is to be asked once more: a package was given up, and the mirror may be wrong.</summary>
    bool isMirrorDoubted;

    internal AwardDownloads(BackEndApi api, AwardsManagerSettings settings, AwardPackages packages, IStorageInfoProvider storage)
    {
        this.api = api;
        this.settings = settings;
        this.packages = packages;
        this.storage = storage;
    }

    /// <summary>One try of a request, counted from 0. It calls <paramref name="failed"/> if it fails.</summary>
    delegate void Attempt(int number, Action<IFallbackData> failed);

    /// <summary>Whether the pictures of some awards are on their way.</summary>
    public bool IsInRequest => inRequest.Count > 0;

    /// <summary>Whether a request is sent and not yet answered.</summary>
    public bool IsWaitingForAnswer => api.HasOpenRequests;

    /// <summary>Queues the awards that are neither queued nor on their way, and starts fetching.</summary>
    public void AddToDownloadAwards(IEnumerable<string> ids)
    {
        queued.AddRange([.. ids.Except(inRequest).Except(queued)]);
        RequestAwardsDownloading();
    }

    /// <summary>Drops the queue and the waiting retries. Requests already sent are answered as usual.</summary>
    public void StopLoadingAwards()
    {
        foreach (var retry in waitingRetries) retry.Stop();
        waitingRetries.Clear();
        inRequest.Clear();
        queued.Clear();
        isMirrorRequested = false;
    }

    void RequestAwardsDownloading()
    {
        if (IsInRequest || queued.Count == 0) return;
        if (mirror != null && !isMirrorDoubted) RequestAwardsCatalog(mirror);
        else if (!isMirrorRequested) RequestCdn();
    }

    void RequestCdn()
    {
        isMirrorRequested = true;
        Try((_, failed) => api.RequestConfig<CdnResponse>(settings.GetCdnUrl(), answer => answer.content?.api is [{ Length: > 0 }, ..],
            failure =>
            {
                // The old mirror may still serve other packages.
                if (mirror != null) Use(mirror);
                else failed(failure);
            },
            (answer, _) => Use(answer.content!.api![0])), gaveUp: () => isMirrorRequested = false);

        void Use(string named)
        {
            mirror = named;
            isMirrorRequested = isMirrorDoubted = false;
            RequestAwardsDownloading();
        }
    }

    void RequestAwardsCatalog(string from)
    {
        string[] ids = [.. queued];
        inRequest.AddRange(ids);
        queued.Clear();
        var url = settings.GetConfigUrl() + string.Join(',', ids.Select(Uri.EscapeDataString));
        Try((_, failed) => api.RequestCatalog(url, failed, catalog => WorkWithAwardsCatalog(catalog, from, ids)),
            gaveUp: () => inRequest.RemoveAll(ids.Contains));
    }

    /// <summary>Downloads the packages side by side; after the last one the queue goes on, even if some award was in none of them.</summary>
    void WorkWithAwardsCatalog(List<AwardsGraphicPackage> catalog, string from, string[] ids)
    {
        var left = catalog.Count;
        if (left == 0) GoOn();
        foreach (var package in catalog)
        {
            RequestAwardsQzrPack(package, from, ended: () =>
            {
                if (--left == 0) GoOn();
            });
        }

        void GoOn()
        {
            inRequest.RemoveAll(ids.Contains);
            RequestAwardsDownloading();
        }
    }

    void RequestAwardsQzrPack(AwardsGraphicPackage package, string from, Action ended)
    {
        var url = Cdn.FileUrl(from, package.url);
        Try((number, failed) => api.RequestResource(url, (response, seconds) =>
        {
            if (response.Success) packages.SaveAwardsComboQzr(response.Bytes ?? [], package, Saved, Fail);
            else Fail(response.Error);

            void Saved()
            {
                if (number > 0) AwardsAnalytics.DownloadSuccess(package.id, seconds, storage.GetAvailableSpace());
                ended();
            }

            void Fail(string message) =>
                failed(new AwardsPackageFallbackData { Id = package.id, Url = url, ServerCode = response.Status, Message = message, Time1s = seconds });
        }), gaveUp: () =>
        {
            isMirrorDoubted = true;
            ended();
        });
    }

    void Try(Attempt attempt, Action gaveUp, int number = 0) => attempt(number, failure =>
    {
        if (number == 0)
        {
            Log.Here.Error($"[Awards] {failure}");
            AwardsAnalytics.DownloadError(failure);
        }
        waitingRetries.RemoveAll(retry => retry.IsDone);
        if (number < settings.RequestDelays.Count) waitingRetries.Add(CoroutineManager.StartCor(Retry(attempt, gaveUp, number + 1)));
        else gaveUp();
    });

    IEnumerator<Wait> Retry(Attempt attempt, Action gaveUp, int number)
    {
        yield return Wait.Seconds(settings.RequestDelays[number - 1]);
        Try(attempt, gaveUp, number);
    }
}
