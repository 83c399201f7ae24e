namespace Corvane.Stages;

/// <summary>A message that the system shows at a local time.</summary>
public sealed record Reminder(int Id, DateTime Due, string Title, string Text);

/// <summary>The scheduled reminders. They are shown while the program runs, minimised or not, and are lost when it ends.</summary>
public sealed class Reminders
{
    readonly List<Reminder> scheduled = [];

    public IReadOnlyList<Reminder> Scheduled => scheduled;

    /// <summary>Schedules a reminder, in place of any with the same id.</summary>
    public void Schedule(Reminder reminder)
    {
        Cancel(reminder.Id);
        scheduled.Add(reminder);
    }

    public void Cancel(int id) => scheduled.RemoveAll(reminder => reminder.Id == id);

    public void CancelAll() => scheduled.Clear();

    /// <summary>Has the host show those that are due, and drops those of earlier days, as after days of sleep.</summary>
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
            if (reminder.Due.Date == host.Now.Date) host.Notify(reminder);
        }
    }
}
