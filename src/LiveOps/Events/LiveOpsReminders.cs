using Corvane.Core;

namespace Corvane.LiveOps;

/// <summary>The reminders of a running event, each in the evening of one of its days.</summary>
public static class LiveOpsReminders
{
    static readonly TimeSpan Evening = new(18, 58, 0);

    /// <summary>Returns the reminders that are still to come and wanted.</summary>
    public static List<NotificationData> For(LiveOpsEvent ev, LiveOpsLocalization texts) =>
    [
        // The most important one of a day is chosen first: when it isn't wanted, that day has none.
        .. Candidates(ev)
            .Select(kind => new NotificationData(
                HashValue.Hash(kind.Title.ToString()), texts.GetTranslation(kind.Title), texts.GetTranslation(kind.Body),
                ev.StartDate.Date.AddDays(kind.Day) + Evening, kind.Priority, kind.IsWanted))
            .Where(reminder => reminder.TimeToShow >= LiveOpsTimeManager.Now && reminder.TimeToShow <= ev.FinishDate)
            .DistinctBy(reminder => reminder.TimeToShow)
            .Where(reminder => reminder.Condition),
    ];

    /// <summary>Lists the reminders of an event in this state, the most important first.</summary>
    static IEnumerable<Kind> Candidates(LiveOpsEvent ev)
    {
        var days = TimeSpan.FromSeconds(ev.Config.duration).Days;
        var isUnseen = ev.State == LiveOpsEventState.Idle || !ev.IsCustomValue(LiveOpsEventProgress.GeScreen);
        yield return new(0, LiveOpsLKeys.liveops_notiffication_start_title, LiveOpsLKeys.liveops_notiffication_start_body, 5, isUnseen);
        if (ev.State != LiveOpsEventState.Started) yield break;

        var hasPlayed = ev.IsCustomValue(LiveOpsEventProgress.HasDoneLevels);
        yield return new(days - 1, LiveOpsLKeys.liveops_notiffication_1dayleft_title, LiveOpsLKeys.liveops_notiffication_1dayleft_body, 4, hasPlayed);
        if (ev.IsUniversal) yield break;

        yield return new(1, LiveOpsLKeys.liveops_notiffication_day_2_title, LiveOpsLKeys.liveops_notiffication_day_2_body, 3);
        // The keys count the days left in the morning. In the evening it is one less, and the texts say so.
        yield return new(days - 3, LiveOpsLKeys.liveops_notiffication_3daysleft_title, LiveOpsLKeys.liveops_notiffication_3daysleft_body, 2);
        yield return new(days - 5, LiveOpsLKeys.liveops_notiffication_5daysleft_title, LiveOpsLKeys.liveops_notiffication_5daysleft_body, 1);
    }

    sealed record Kind(int Day, LiveOpsLKeys Title, LiveOpsLKeys Body, int Priority, bool IsWanted = true);
}
