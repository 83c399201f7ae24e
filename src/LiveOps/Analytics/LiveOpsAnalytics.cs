/*
 * Builds each analytics event in one chain: a Create overload starts it, the reporting method adds
 * its own parameters, and Send ends it. The overloads that take an event, a configuration or a
 * level all lead to the one that adds the analytics id, the uid and the module version, so a
 * parameter added there reaches every report, the state reports included. Starting an event also
 * updates its stored state entry, and starting a level leaves that level's id and number behind
 * for callers to read.
 */
using Corvane.Core;
using Corvane.Platform;

namespace Corvane.LiveOps;

/// <summary>A level as analytics name it; number and difficulty are -1 for one that the event doesn't have.</summary>
public sealed record ReportedLevel(int Number, string Id, int Difficulty, (int X, int Y) Location);

/// <summary>The module's analytics events, one method for each.</summary>
public sealed partial class LiveOpsAnalytics(IDataProvider store, IJsonProvider json, ILiveOpsAppStateSender app)
{
    /// <summary>
    /// Disk space is divided by this in whole numbers, which drops the fraction: 5,767,168 bytes,
    /// or 5.5 MiB, are sent as 5.
    /// </summary>
    internal const int Mebibyte = 1 << 20;

    /// <summary>The id under which the level that was started last was reported, or null.</summary>
    public string? LastLevelId { get; private set; }

    /// <summary>The number of that level.</summary>
    public int LastLevelNum { get; private set; }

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

    /// <summary>
    /// Without an event the segment is sent as 0, while Create sends a null id and -1 as the uid.
    /// </summary>
    public void LiveopsPopupOpen(IReportedEvent? ev, PopupType type, OpenPlacement placement) =>
        Create(Events.liveops_popup_open, ev).AddParam("type", type).AddParam("placement", placement).AddParam("segment_id", ev?.Progress.Segment ?? 0).Send();

    public void LiveopsPopupClose(IReportedEvent? ev, PopupType type, CloseAction action) =>
        Create(Events.liveops_popup_close, ev).AddParam("type", type).AddParam("action", action).AddParam("segment_id", ev?.Progress.Segment ?? 0).Send();

    /// <summary>
    /// The banner type is asked of the app at the moment of the report; it doesn't come from the
    /// event.
    /// </summary>
    public void LiveopsShowBanner(IReportedEvent ev, bool ready) =>
        Create(Events.liveops_show_banner, ev)
            .AddParam("segment_id", ev.Progress.Segment)
            .AddParam("state", ready ? "ready" : "loading")
            .AddParam("type", app.GetBannerType())
            .Send();

    public void LiveopsShowLoading(IReportedEvent ev) => Create(Events.liveops_show_loading, ev).Send();

    internal void LiveOpsStarted(IReportedEvent ev)
    {
        Create(Events.liveops_start, ev).AddParam("type", ev.Config.seasonal_type).AddParam("segment_id", ev.Progress.Segment).Send();
        // Stores the segment, and the finish date if none is known yet, for reports made after the
        // event has left the configuration. Without a stored entry for the event this does
        // nothing.
        RememberStart(ev);
    }

    internal void LiveOpsOnBoarding(IReportedEvent ev, string step)
    {
        var report = Create(Events.liveops_onboarding, ev).AddParam("step", step).AddParam("total_steps", LiveOpsConstants.OnBoardingStep.TotalSteps);
        // NoSegment leaves the parameter out here, whereas the other reports send whatever segment
        // the progress holds.
        if (ev.Progress.Segment != NoSegment) report.AddParam("segment_id", ev.Progress.Segment);
        report.Send();
    }

    internal void LiveOpsLevelStart(IReportedEvent ev, ReportedLevel level)
    {
        // Neither a finish nor a loss clears these two, so they go on naming this level until the
        // next start replaces them.
        LastLevelId = level.Id;
        LastLevelNum = level.Number;
        Create(Events.liveops_level_start, ev, level).AddParam("segment_id", ev.Progress.Segment).AddParam("loc", Location(level)).Send();
    }

    /// <summary>
    /// The booster counts travel as one JSON string in a single parameter, not as a parameter for
    /// each booster.
    /// </summary>
    internal void LiveOpsLevelFinish(IReportedEvent ev, ReportedLevel level, int time1S, IReadOnlyDictionary<string, int>? usedBoosters) =>
        Create(Events.liveops_level_finish, ev, level)
            .AddParam("time_1s", time1S)
            .AddParam("loc", Location(level))
            .AddParam("boosters", json.ToJson(usedBoosters))
            .AddParam("segment_id", ev.Progress.Segment)
            .Send();

    /// <summary>
    /// A loss is sent without the location and the boosters that a finish carries.
    /// </summary>
    internal void LiveOpsLevelLose(IReportedEvent ev, ReportedLevel level, int time1S) =>
        Create(Events.liveops_level_lose, ev, level).AddParam("time_1s", time1S).AddParam("segment_id", ev.Progress.Segment).Send();

    /// <summary>Reports the stage being played as finished.</summary>
    internal void LiveOpsStageFinish(IReportedEvent ev) =>
        Create(Events.liveops_stage_finish, ev).AddParam("stage", ev.Progress.EventStage + 1).AddParam("segment_id", ev.Progress.Segment).Send();

    /// <summary>
    /// Any state other than Won is reported as a timeout. The stage goes out as it is stored,
    /// whereas LiveOpsStageFinish adds 1: with EventStage at 2, that report says 3 and this one
    /// says 2.
    /// </summary>
    internal void LiveopsFinish(LiveOpsEventConfig config, LiveOpsEventProgress progress) =>
        Create(Events.liveops_finish, config)
            .AddParam("type", config.seasonal_type)
            .AddParam("reason", progress.State == LiveOpsEventState.Won ? FinishReason.win : FinishReason.timeout)
            .AddParam("stage", progress.EventStage)
            .AddParam("segment_id", progress.Segment)
            .Send();

    /// <summary>Reports a failed download of an event's packs or, without an event, of the configuration.</summary>
    internal void LiveopsDownloadError(LiveOpsEventConfig? config, FailReason reason, string message, float time1S) =>
        Create(Events.liveops_download_error, config).AddParam("reason", reason).AddParam("time_1s", time1S).AddParam("message", message).Send();

    internal void LiveopsDownloadSuccess(LiveOpsEventConfig config, int time1S, long diskSpace) =>
        Create(Events.liveops_download_success, config).AddParam("time_1s", time1S).AddParam("disk_space", diskSpace / Mebibyte).Send();

    internal void LiveopsPackageDownloadSuccess(
        LiveOpsEventConfig config, int time1S, long diskSpace, string url, LiveOpsResourceType resourceType, bool isUpdate) =>
        Create(Events.liveops_package_download_success, config)
            .AddParam("time_1s", time1S)
            .AddParam("disk_space", diskSpace / Mebibyte)
            .AddParam("url", url)
            .AddParam("category", GetAnalyticsResourceType(resourceType))
            .AddParam("update", isUpdate)
            .Send();

    // Unlike everywhere else, the reason is sent as its number.
    internal void LiveopsValidationError(LiveOpsEventConfig config, FailReason reason, string message) =>
        Create(Events.liveops_validation_error, config).AddParam("reason", (int)reason).AddParam("message", message).Send();

    /// <summary>
    /// The segment is the one the caller passes, not one read from the progress; the url is null
    /// when the configuration has no level pack.
    /// </summary>
    internal void LiveopsSegmentChanged(LiveOpsEventConfig config, int segmentFrom) =>
        Create(Events.liveops_segment_changed, config).AddParam("url", config.level_pack?.url).AddParam("segment_id", segmentFrom).Send();

    static VantrelAnalytics Create(Events name, string? analyticsId, int uid) =>
        VantrelAnalytics.Create(name).AddParam("id", analyticsId).AddParam("uid", uid).AddParam("module_ver", LiveOpsConstants.Version);

    /// <summary>
    /// A missing configuration gives a null id and the uid -1, which is how a failed download of
    /// the configuration itself is reported.
    /// </summary>
    static VantrelAnalytics Create(Events name, LiveOpsEventConfig? config) => Create(name, config?.analytics_id, config?.id ?? -1);

    static VantrelAnalytics Create(Events name, IReportedEvent? ev) => Create(name, ev?.Config);

    /// <summary>
    /// A level's number or difficulty of -1 is passed on unchanged, so analytics receive it as a
    /// value and not as a missing parameter.
    /// </summary>
    static VantrelAnalytics Create(Events name, IReportedEvent ev, ReportedLevel level) =>
        Create(name, ev).AddParam("level_num", level.Number).AddParam("level_id", level.Id).AddParam("difficulty_level", level.Difficulty);

    /// <summary>
    /// X comes first, so the location (3, 5) is sent as "3,5", in start and finish reports alike.
    /// </summary>
    static string Location(ReportedLevel level) => $"{level.Location.X},{level.Location.Y}";

    /// <summary>
    /// Analytics receive these strings and not the enum names, so renaming a member leaves the
    /// reports as they are. A new member needs an arm here; without one the package report throws
    /// before it is sent.
    /// </summary>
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
