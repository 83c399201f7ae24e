namespace Corvane.Stages;

/// <summary>A message that the system shows at a local time, with a shipped picture.</summary>
public sealed record Reminder(int Id, DateTime Due, string Title, string Text, string Picture = "pictures/icon");

/// <summary>The scheduled reminders. They are shown while the program runs, minimised or not, and are lost when it ends.</summary>
public sealed class Reminders
{
    readonly List<Reminder> scheduled = [];
    readonly Dictionary<int, Action> shown = [];
    DateTime shownOn;

    public IReadOnlyList<Reminder> Scheduled => scheduled;

    /// <summary>Whether the system shows any, unless the player has dismissed them.</summary>
    internal bool AreShown => shown.Count > 0;

    /// <summary>Schedules a reminder, in place of any with the same id.</summary>
    public void Schedule(Reminder reminder)
    {
        Cancel(reminder.Id);
        scheduled.Add(reminder);
    }

    /// <summary>Cancels a reminder, or takes it back if it is shown already.</summary>
    public void Cancel(int id)
    {
        scheduled.RemoveAll(reminder => reminder.Id == id);
        if (shown.Remove(id, out var takeBack)) takeBack();
    }

    public void CancelAll()
    {
        scheduled.Clear();
        TakeBackAll();
    }

    /// <summary>Has the host show those that are due. Those of earlier days are dropped, as after days of sleep, or taken back.</summary>
    internal void ShowDue(Host host)
    {
        for (var i = 0; i < scheduled.Count; i++)
        {
            var reminder = scheduled[i];
            if (reminder.Due > host.Now.DateTime) continue;
            // It may be due only in a time zone that the machine has left.
            TimeZoneInfo.ClearCachedData();
            if (reminder.Due > host.Now.DateTime) continue;
            scheduled.RemoveAt(i--);
            if (reminder.Due.Date != host.Now.Date) continue;
            if (shownOn != reminder.Due.Date) TakeBackAll();
            shownOn = reminder.Due.Date;
            shown[reminder.Id] = host.Notify(reminder);
        }
    }

    void TakeBackAll()
    {
        foreach (var takeBack in shown.Values) takeBack();
        shown.Clear();
    }
}
