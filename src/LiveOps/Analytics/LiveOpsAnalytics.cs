using Corvane.Core;
using Corvane.Platform;

namespace Corvane.LiveOps;

/// <summary>A level as analytics name it; number and difficulty are -1 for one that the event doesn't have.</summary>
public sealed record ReportedLevel(int Number, string Id, int Difficulty, (int X, int Y) Location);

/// <summary>The module's analytics events, one method for each.</summary>
public sealed partial class LiveOpsAnalytics(IDataProvider store, IJsonProvider json, ILiveOpsAppStateSender app)
{
    const int Mebibyte = 1 << 20;

    /// <summary>Returns the name that analytics have for a place.</summary>
    public static OpenPlacement GetAnalytics(LiveOpsScreenPlacement placement) => placement switch
    {
        LiveOpsScreenPlacement.Tutorial or LiveOpsScreenPlacement.RewardPopup => OpenPlacement.none,
        LiveOpsScreenPlacement.GameScreen => OpenPlacement.g_event_gamescreen,
        LiveOpsScreenPlacement.WinScreen => OpenPlacement.g_event_winscreen,
        LiveOpsScreenPlacement.Banner => OpenPlacement.g_event_banner_active,
        LiveOpsScreenPlacement.LoseScreen => OpenPlacement.g_event_losescreen,
        LiveOpsScreenPlacement.Deeplink => OpenPlacement.g_event_deeplink,
        _ => throw new ArgumentOutOfRangeException(nameof(placement), placement, null),
    };

    public void LiveopsPopupOpen(LiveOpsEvent? ev, PopupType type, OpenPlacement placement) =>
        Create(Events.liveops_popup_open, ev).AddParam("type", type).AddParam("placement", placement).AddParam("segment_id", ev?.SegmentId ?? 0).Send();

    public void LiveopsPopupClose(LiveOpsEvent? ev, PopupType type, CloseAction action) =>
        Create(Events.liveops_popup_close, ev).AddParam("type", type).AddParam("action", action).AddParam("segment_id", ev?.SegmentId ?? 0).Send();

    public void LiveopsShowBanner(LiveOpsEvent ev, bool ready) =>
        Create(Events.liveops_show_banner, ev)
            .AddParam("segment_id", ev.SegmentId)
            .AddParam("state", ready ? "ready" : "loading")
            .AddParam("type", app.GetBannerType())
            .Send();

    public void LiveopsShowLoading(LiveOpsEvent ev) => Create(Events.liveops_show_loading, ev).Send();

    internal void LiveOpsStarted(LiveOpsEvent ev)
    {
        Create(Events.liveops_start, ev).AddParam("type", ev.EventType).AddParam("segment_id", ev.SegmentId).Send();
        RememberStart(ev);
    }

    internal void LiveOpsOnBoarding(LiveOpsEvent ev, string step)
    {
        var report = Create(Events.liveops_onboarding, ev).AddParam("step", step).AddParam("total_steps", LiveOpsConstants.OnBoardingStep.TotalSteps);
        if (ev.SegmentId != NoSegment) report.AddParam("segment_id", ev.SegmentId);
        report.Send();
    }

    internal void LiveOpsLevelStart(LiveOpsEvent ev, ReportedLevel level) =>
        Create(Events.liveops_level_start, ev, level).AddParam("segment_id", ev.SegmentId).AddParam("loc", Location(level)).Send();

    internal void LiveOpsLevelFinish(LiveOpsEvent ev, ReportedLevel level, int time1S, IReadOnlyDictionary<string, int>? usedBoosters) =>
        Create(Events.liveops_level_finish, ev, level)
            .AddParam("time_1s", time1S)
            .AddParam("loc", Location(level))
            .AddParam("boosters", json.ToJson(usedBoosters))
            .AddParam("segment_id", ev.SegmentId)
            .Send();

    internal void LiveOpsLevelLose(LiveOpsEvent ev, ReportedLevel level, int time1S) =>
        Create(Events.liveops_level_lose, ev, level).AddParam("time_1s", time1S).AddParam("segment_id", ev.SegmentId).Send();

    /// <summary>Reports the stage being played as finished.</summary>
    internal void LiveOpsStageFinish(LiveOpsEvent ev) =>
        Create(Events.liveops_stage_finish, ev).AddParam("stage", ev.Progress.EventStage + 1).AddParam("segment_id", ev.SegmentId).Send();

    internal void LiveopsFinish(LiveOpsEventConfig config, LiveOpsEventProgress progress) =>
        Create(Events.liveops_finish, config.analytics_id, config.id)
            .AddParam("type", config.seasonal_type)
            .AddParam("reason", progress.State == LiveOpsEventState.Won ? FinishReason.win : FinishReason.timeout)
            .AddParam("stage", progress.EventStage)
            .AddParam("segment_id", progress.Segment)
            .Send();

    /// <summary>Reports a failed download of an event's packs or, without a job, of the configuration. A missing network is not worth a report.</summary>
    internal void LiveopsDownloadError(EventToDownload? job, IFallbackData failure)
    {
        (FailReason Reason, string Message, float Seconds)? error = failure switch
        {
            ExceptionFallbackData { Exception: { } exception } when job == null => (FailReason.config_error, exception.Message, 0),
            StorageFallbackData storage => (FailReason.disk_space, $"{storage.AvailableSpace / Mebibyte}", 0),
            ServerFallbackData server => (job == null ? FailReason.config_error : FailReason.server, $"{server.ServerCode} {server.Message}", server.Time1s),
            PackageFallbackData { InternalFallBackData: ServerFallbackData server } pack => (FailReason.server, $"{pack.Id} {server.ServerCode} {server.Message}", pack.Time1s),
            _ => null,
        };
        if (error is not var (reason, message, seconds)) return;
        Create(Events.liveops_download_error, job?.AnalyticsId, job?.Id ?? -1).AddParam("reason", reason).AddParam("time_1s", seconds).AddParam("message", message).Send();
    }

    internal void LiveopsDownloadSuccess(EventToDownload job, long diskSpace) =>
        Downloaded(Events.liveops_download_success, job, job.StartDownloadTime, diskSpace).Send();

    internal void LiveopsPackageDownloadSuccess(EventToDownload job, PackageData package, string url, long diskSpace) =>
        Downloaded(Events.liveops_package_download_success, job, package.StartDownloadTime, diskSpace)
            .AddParam("url", url)
            .AddParam("category", GetAnalyticsResourceType(package.ResourceType))
            .AddParam("update", package.IsUpdate)
            .Send();

    // Unlike everywhere else, the reason is sent as its number.
    internal void LiveopsValidationError(LiveOpsEventConfig config, FailReason reason, string message) =>
        Create(Events.liveops_validation_error, config.analytics_id, config.id).AddParam("reason", (int)reason).AddParam("message", message).Send();

    internal void LiveopsSegmentChanged(LiveOpsEventConfig config, int segmentFrom) =>
        Create(Events.liveops_segment_changed, config.analytics_id, config.id).AddParam("url", config.level_pack?.url).AddParam("segment_id", segmentFrom).Send();

    static VantrelAnalytics Create(Events name, string? analyticsId, int uid) =>
        VantrelAnalytics.Create(name).AddParam("id", analyticsId).AddParam("uid", uid).AddParam("module_ver", LiveOpsConstants.Version);

    static VantrelAnalytics Create(Events name, LiveOpsEvent? ev) => Create(name, ev?.AnalyticsId, ev?.Id ?? -1);

    static VantrelAnalytics Create(Events name, LiveOpsEvent ev, ReportedLevel level) =>
        Create(name, ev).AddParam("level_num", level.Number).AddParam("level_id", level.Id).AddParam("difficulty_level", level.Difficulty);

    static VantrelAnalytics Downloaded(Events name, EventToDownload job, DateTime start, long diskSpace) =>
        Create(name, job.AnalyticsId, job.Id).AddParam("time_1s", LiveOpsTimeManager.GetTime1s(start)).AddParam("disk_space", diskSpace / Mebibyte);

    static string Location(ReportedLevel level) => $"{level.Location.X},{level.Location.Y}";

    static string GetAnalyticsResourceType(LiveOpsResourceType resourceType) => resourceType switch
    {
        LiveOpsResourceType.ResourcePack => "resources",
        LiveOpsResourceType.CustomReward => "awards",
        LiveOpsResourceType.LevelsPack => "levels",
        LiveOpsResourceType.Localization => "localization",
        LiveOpsResourceType.Banner => "banner",
        _ => throw new ArgumentOutOfRangeException(nameof(resourceType), resourceType, null),
    };
}
