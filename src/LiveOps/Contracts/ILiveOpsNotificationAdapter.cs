namespace Corvane.LiveOps;

/// <summary>One reminder.</summary>
/// <param name="Id">The same for each kind of reminder, whatever the event.</param>
/// <param name="Title">In the player's language.</param>
/// <param name="Text">In the player's language.</param>
/// <param name="TimeToShow">In local time.</param>
/// <param name="Priority">Of two reminders at one time, the higher one stays.</param>
/// <param name="Condition">Whether the reminder is wanted.</param>
public sealed record NotificationData(uint Id, string Title, string Text, DateTime TimeToShow, int Priority, bool Condition);

/// <summary>Schedules the module's reminders as the game's notifications.</summary>
public interface ILiveOpsNotificationAdapter
{
    /// <summary>Raised when the game is about to schedule its reminders.</summary>
    event Action? NotificationsRequest;

    void AddNotification(NotificationData data);

    void AddNotification(IReadOnlyList<NotificationData> data);
}
