/*
 * Keeps one stored entry for each event id and sends the state reports from it. A running event
 * reports through LiveOpsState, which sends every report but stores only a higher state or a
 * changed segment. ConfigUpdated compares the entries with a configuration: ids without an entry
 * are reported as new, and entries without an event go to ReportVanished. An entry carries the
 * analytics id, segment and finish date, so those last reports need no configuration. Changes to
 * entries are lost unless SaveStates runs after them.
 */
namespace Corvane.LiveOps;

// The reports of each event's state, and the stored record that lets them go on after the event has left the configuration.
public sealed partial class LiveOpsAnalytics
{
    internal const int NoSegment = -1;

    const string StateDataKey = "liveops_state_2.3";

    /// <summary>
    /// Only these flags can hold an event in the waiting state; others are ignored. The message
    /// names the missing ones in this order.
    /// </summary>
    static readonly InitState[] ReportedFlags =
    [
        InitState.download_banner, InitState.download_packs, InitState.pass_conditions, InitState.validate_banner,
        InitState.validate_res, InitState.validate_local, InitState.validate_levels, InitState.no_active_event,
    ];

    readonly LiveOpsStateData states = store.GetValue<LiveOpsStateData?>(StateDataKey, null) ?? new();

    /// <summary>Reports that an event is active, or what it still waits for.</summary>
    internal void LiveOpsInitState(IReportedEvent ev, InitState flags)
    {
        // If only download_packs and validate_res are missing, the message is
        // "download_packs,validate_res" and the state is state_wait; with nothing missing the
        // message is empty and the state is state_active.
        var missing = string.Join(',', ReportedFlags.Where(flag => !flags.HasFlag(flag)));
        LiveOpsState(ev.Config, missing == "" ? AnalyticsEventState.state_active : AnalyticsEventState.state_wait, ev.Progress.Segment, missing);
    }

    internal void LiveOpsCompleted(LiveOpsEventConfig config, int segment, AMessageCompleted message) =>
        LiveOpsState(config, AnalyticsEventState.state_completed, segment, message.ToString());

    internal void LiveOpsFinished(LiveOpsEventConfig config, int segment, bool wasShown) =>
        LiveOpsState(config, AnalyticsEventState.state_finished, segment, (wasShown ? AMessageFinished.hidden : AMessageFinished.skipped).ToString());

    /// <summary>Reports the events that are new in a configuration and, when it is fresh from the server, those that have left it.</summary>
    internal void ConfigUpdated(LiveOpsConfig config, bool fromCache, int currentEventId)
    {
        foreach (var offered in config.content ?? [])
        {
            // A known id is skipped whatever its state, so an event that is listed twice, or that
            // returns after it disappeared, isn't reported as new again.
            if (Find(offered.id) != null) continue;
            var entry = Add(offered);
            entry.IsStartEvent = offered.start_event;
            // Without a usable start date FinishDate stays 0, and RememberStart can fill it in
            // when the event starts.
            if (offered.IsValidStartDate() && offered.GetStartDate(out var start)) entry.FinishDate = start.AddSeconds(offered.duration).ToLiveOpsLong();
            Send(entry, AnalyticsEventState.state_new, segment: 0, "");
        }
        if (!fromCache)
        {
            foreach (var entry in states.Events.Where(entry => entry.State != AnalyticsEventState.state_disappeared && config.Find(entry.Uid) == null))
                ReportVanished(entry, entry.Uid == currentEventId);
        }
        SaveStates();
    }

    void ReportVanished(LiveOpsStateEventData entry, bool isCurrent)
    {
        const string unpublished = "unpublished";
        if (entry.FinishDate <= 0)
        {
            // With no finish date it can't be told whether the event ran out, so the last state is
            // repeated and the entry is not marked as disappeared.
            Report(entry.State, unpublished);
            return;
        }
        var isOver = entry.FinishDate.FromLiveopsLong() < LiveOpsTimeManager.Now;
        if (isOver && !isCurrent)
        {
            // Report changes entry.State, so the second check sees the result of the first: an
            // active entry that ran out sends completed, finished and then disappeared, while a
            // waiting one sends only disappeared.
            if (entry.State == AnalyticsEventState.state_active) Report(AnalyticsEventState.state_completed, nameof(AMessageCompleted.time));
            if (entry.State == AnalyticsEventState.state_completed) Report(AnalyticsEventState.state_finished, nameof(AMessageFinished.hidden));
        }
        Report(AnalyticsEventState.state_disappeared, isOver ? "completed" : unpublished);

        void Report(AnalyticsEventState state, string message)
        {
            entry.State = state;
            Send(entry, state, entry.SegmentId, message);
        }
    }

    /// <summary>Sends a state, and remembers it when it is the highest so far.</summary>
    void LiveOpsState(LiveOpsEventConfig config, AnalyticsEventState state, int segment, string message)
    {
        var entry = Find(config.id) ?? Add(config);
        // A changed segment is stored even when the state is lower, but the stored state itself
        // never goes down here.
        if (state > entry.State || segment != entry.SegmentId)
        {
            if (state > entry.State) entry.State = state;
            entry.SegmentId = segment;
            SaveStates();
        }
        Send(entry, state, segment, message);
    }

    void RememberStart(IReportedEvent ev)
    {
        if (Find(ev.Config.id) is not { } entry) return;
        // A finish date that is already known wins over the one in the progress, while the segment
        // is overwritten regardless.
        if (entry.FinishDate <= 0) entry.FinishDate = ev.Progress.FinishTimeLong;
        entry.SegmentId = ev.Progress.Segment;
        SaveStates();
    }

    static void Send(LiveOpsStateEventData entry, AnalyticsEventState state, int segment, string message)
    {
        // The prefix of the enum names is cut off, so state_active is sent as "active".
        var report = Create(Events.liveops_state, entry.AnalyticsId, entry.Uid)
            .AddParam("state", state.ToString().Replace("state_", ""))
            .AddParam("segment_id", segment);
        if (message != "") report.AddParam("message", message);
        report.Send();
    }

    LiveOpsStateEventData? Find(int uid) => states.Events.Find(entry => entry.Uid == uid);

    LiveOpsStateEventData Add(LiveOpsEventConfig config)
    {
        var entry = new LiveOpsStateEventData { Uid = config.id, AnalyticsId = config.analytics_id };
        states.Events.Add(entry);
        return entry;
    }

    void SaveStates() => store.SetValue(StateDataKey, states);

    sealed class LiveOpsStateData
    {
        public List<LiveOpsStateEventData> Events { get; init; } = [];
    }

    sealed class LiveOpsStateEventData
    {
        public int Uid { get; init; }

        /// <summary>The highest state that was reported.</summary>
        public AnalyticsEventState State { get; set; } = AnalyticsEventState.state_new;

        public int SegmentId { get; set; } = NoSegment;

        /// <summary>0 until it is known.</summary>
        public long FinishDate { get; set; }

        public bool IsStartEvent { get; set; }

        public string? AnalyticsId { get; init; }
    }
}
