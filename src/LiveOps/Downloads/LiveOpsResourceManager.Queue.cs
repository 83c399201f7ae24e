using Corvane.Core;
using Corvane.Stages;

namespace Corvane.LiveOps;

// The download queue: one job for each event, one pack at a time.
public sealed partial class LiveOpsResourceManager
{
    /// <summary>The banner comes first, so that it can be shown while the rest is on its way.</summary>
    static readonly LiveOpsResourceType[] DownloadOrder =
        [LiveOpsResourceType.Banner, LiveOpsResourceType.ResourcePack, LiveOpsResourceType.LevelsPack, LiveOpsResourceType.Localization];

    readonly List<EventToDownload> queue = [];
    Routine? retry;
    bool isLoading;

    /// <summary>Whether the coordinator has named its mirrors since the queue was last cleared.</summary>
    bool isCdnUpdated;

    /// <summary>Whether the coordinator is to be asked once more: a job was given up or a session has begun, and the mirrors may be wrong.</summary>
    bool isCdnDoubted;

    /// <summary>Raised when an event's banner can be shown.</summary>
    public event Action<EventToDownload>? ReadyToShow;

    /// <summary>Raised when all packs of an event are on disk, if only in older versions.</summary>
    public event Action<EventToDownload>? DownloadComplete;

    /// <summary>Raised when a job has used up its tries.</summary>
    public event Action? DownloadFailed;

    /// <summary>The job being fetched, or null.</summary>
    public EventToDownload? CurrentEvent { get; private set; }

    /// <summary>Whether the last pack did not fit on the disk.</summary>
    public bool IsNoDiskSpace { get; private set; }

    public long GetAvailableSpace() => long.CreateSaturating(storage.GetAvailableSpace());

    public bool IsSpaceAvailable(long bytes) => bytes < GetAvailableSpace();

    /// <summary>Whether an event's job has used up its tries in this session.</summary>
    public bool HasFailed(int eventId) => queue.Exists(job => job.Id == eventId && job.IsFailed);

    /// <summary>Queues what these events lack; the first one goes before all that are queued.</summary>
    public void DownloadDependencies(IReadOnlyList<LiveOpsEventConfig> events)
    {
        foreach (var (index, eventConfig) in events.Index())
        {
            var job = GetEventToDownload(eventConfig);
            if (job.State != DownloadState.Progress)
            {
                job.StartDownload();
                job.IsReadyToShow = true;
            }
            if (job.IsReadyToShow) ReadyToShow?.Invoke(job);
            if (job.State != DownloadState.Progress) DownloadComplete?.Invoke(job);
            if (job.State == DownloadState.Complete) continue;

            queue.RemoveAll(queued => queued.Id == job.Id);
            queue.Insert(index == 0 ? 0 : queue.Count, job);
            StartDownload();
        }
    }

    /// <summary>Lets an event's job go next, so that it need not wait for one that keeps failing.</summary>
    public void MoveToFront(int eventId)
    {
        if (queue.Find(queued => queued.Id == eventId) is not { } job || job == CurrentEvent) return;
        queue.Remove(job);
        queue.Insert(0, job);
        StartDownload();
    }

    /// <summary>Gives the jobs that have failed another round of tries.</summary>
    public void StartDownloadOnNewSession()
    {
        foreach (var job in queue)
        {
            job.IsFailed = false;
            foreach (var package in job.Packages) package.Tries = 0;
        }
        isCdnDoubted = true;
        StartDownload();
    }

    /// <summary>Forgets all jobs; a pack that is on its way still arrives.</summary>
    public void ClearDownloadQueue()
    {
        queue.Clear();
        isCdnUpdated = false;
    }

    /// <summary>Treats the current job as failed for a reason found outside the queue. While a pack is on its way, its own result counts.</summary>
    public void OnError(IFallbackData failure)
    {
        if (isLoading || CurrentEvent is not { } job) return;
        retry?.Stop();
        OnDownloadError(job, job.Packages[0], failure);
    }

    EventToDownload GetEventToDownload(LiveOpsEventConfig eventConfig)
    {
        var packages = new List<PackageData>();
        foreach (var type in DownloadOrder)
        {
            if (eventConfig.GetPack(type) is not { } pack) continue;
            var cached = GetResourceVersion(new(type, pack.id));
            if (!ServerTime.IsVersion(cached)) cached = null;
            if (ServerTime.TimeVersionCompare(cached, pack.updated_at) > 0) packages.Add(new(type, pack, IsUpdate: cached != null));
        }
        return new(eventConfig, packages);
    }

    void StartDownload()
    {
        if (isLoading) return;
        retry?.Stop();
        CurrentEvent = queue.Find(queued => !queued.IsFailed);
        if (CurrentEvent is not { } job) return;

        job.StartDownload();
        isLoading = true;
        IsNoDiskSpace = false;
        var package = job.Packages[0];
        new LiveOpsChain()
            .Add(done => done(IsInternetConnection ? null : new NetworkFallbackData()))
            .Add(UpdateMirrors)
            .Add(done => done(string.IsNullOrEmpty(CdnUrl) ? new ExceptionFallbackData(new CdnException()) : null))
            .Add(done => done(CheckDiskSpace(package)))
            .Add(done => Fetch(job, package, done))
            .Start(failure =>
            {
                isLoading = false;
                if (failure == null) OnPackageLoaded(job, package);
                else OnDownloadError(job, package, failure);
            });
    }

    void UpdateMirrors(Action<IFallbackData?> done)
    {
        if (isCdnUpdated && !isCdnDoubted)
        {
            done(null);
            return;
        }
        isCdnDoubted = false;
        // The mirrors that were named before may still serve another event.
        backend.RequestCdn(settings.CdnUrl, data.CdnHash, failure => done(isCdnUpdated ? null : failure), (mirrors, hash) =>
        {
            if (mirrors != null)
            {
                // A mirror that was chosen because the first one failed stays in use.
                if (data.CdnIndex != 0) data.CdnIndex = Math.Max(0, Array.IndexOf(mirrors, CdnUrl));
                data.Cdn = mirrors;
            }
            // A coordinator that knows no mirror is asked again, as if for the first time.
            isCdnUpdated = !string.IsNullOrEmpty(CdnUrl);
            data.CdnHash = isCdnUpdated ? hash : null;
            SaveData();
            done(null);
        });
    }

    StorageFallbackData? CheckDiskSpace(PackageData package) => IsSpaceAvailable(package.Size) ? null : NoRoomFor(package);

    StorageFallbackData NoRoomFor(PackageData package)
    {
        IsNoDiskSpace = true;
        return new() { AvailableSpace = GetAvailableSpace(), RequiredStorageSpace = package.Size };
    }

    void Fetch(EventToDownload job, PackageData package, Action<IFallbackData?> done)
    {
        // Another event, which shares the pack, may have brought it since this job was queued.
        if (GetResourceVersion(package.PackId) == package.RequiredResource.updated_at)
        {
            done(null);
            return;
        }
        package.StartDownloadTime = LiveOpsTimeManager.Now;
        var url = Cdn.FileUrl(CdnUrl, package.RequiredResource.url);
        backend.RequestResource(url, OnError, bytes => host.Run(OnArrived(bytes)));

        void OnError(IFallbackData failure)
        {
            if (IsInternetConnection && data.Cdn is { Length: > 0 } mirrors)
            {
                data.CdnIndex = (data.CdnIndex + 1) % mirrors.Length;
                SaveData();
            }
            Fail(failure);
        }

        IEnumerator<Wait> OnArrived(byte[] bytes)
        {
            if (package.IsUpdate)
            {
                // Half a pack, or the page of a public network, must not replace a good one. Unpacking can take longer than a frame.
                var check = Task.Run(() => QZRPackageParser.IsWhole(bytes));
                yield return Wait.For(check);
                if (!check.Result)
                {
                    OnError(new ServerFallbackData { Url = url, Message = "The update is no whole pack", ServerCode = (int)ResponseCode.WrongResponseData });
                    yield break;
                }
            }
            var name = package.PackId.FileName;
            var version = package.RequiredResource.updated_at ?? "";
            var isSaved = package.IsUpdate ? cache.AddToUpdate(name, bytes, version) : cache.SaveToCache(name, bytes, version);
            var seconds = LiveOpsTimeManager.GetTime1s(package.StartDownloadTime);
            if (isSaved) analytics.LiveopsPackageDownloadSuccess(job.Config, seconds, GetAvailableSpace(), url, package.ResourceType, package.IsUpdate);
            if (isSaved) done(null);
            else Fail(NoRoomFor(package));
        }

        void Fail(IFallbackData cause) =>
            done(new PackageFallbackData(package.PackId.ToString(), cause, LiveOpsTimeManager.GetTime1s(package.StartDownloadTime)));
    }

    void OnPackageLoaded(EventToDownload job, PackageData package)
    {
        job.Packages.Remove(package);
        var isComplete = job.State == DownloadState.Complete;
        if (isComplete)
        {
            CurrentEvent = null;
            queue.Remove(job);
        }
        if (!job.IsReadyToShow && (isComplete || package.ResourceType == LiveOpsResourceType.Banner))
        {
            job.IsReadyToShow = true;
            ReadyToShow?.Invoke(job);
        }
        if (isComplete)
        {
            if (!job.IsUpdate) analytics.LiveopsDownloadSuccess(job.Config, LiveOpsTimeManager.GetTime1s(job.StartDownloadTime), GetAvailableSpace());
            DownloadComplete?.Invoke(job);
        }
        StartDownload();
    }

    /// <summary>Tries again later, or gives the job up. A missing network, and a disk found full before a download, are the player's to mend and use up no try.</summary>
    void OnDownloadError(EventToDownload job, PackageData package, IFallbackData failure)
    {
        analytics.ReportFailure(job.Config, failure);
        if (job != queue.Find(queued => !queued.IsFailed))
        {
            // The queue has changed while the request was on its way.
            StartDownload();
            return;
        }
        if (package.Tries < LiveOpsConstants.RetryDelays.Count)
        {
            var delay = LiveOpsConstants.RetryDelays[package.Tries];
            if (failure is not (NetworkFallbackData or StorageFallbackData)) package.Tries++;
            retry = host.InvokeAction(StartDownload, delay, isRealTime: true);
            return;
        }
        job.IsFailed = true;
        isCdnDoubted = true;
        DownloadFailed?.Invoke();
        StartDownload();
    }
}
