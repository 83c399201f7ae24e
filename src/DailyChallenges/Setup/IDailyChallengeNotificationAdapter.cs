namespace Corvane.DailyChallenges;

/// <summary>One reminder, due at a local time.</summary>
public sealed record NotificationData(uint Id, string Title, string Body, string LargeIcon, DateTime TimeToShow);

/// <summary>The game's scheduler of reminders.</summary>
public interface IDailyChallengeNotificationAdapter
{
    /// <summary>Raised when the game wants the reminders; the module calls <see cref="AddNotifications"/> at once.</summary>
    event Action? NotificationsRequest;

    void AddNotifications(IReadOnlyList<NotificationData> data);
}
