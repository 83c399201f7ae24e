namespace Corvane.Game.Shell;

/// <summary>The system's service for local notifications.</summary>
public interface INotificationAdapter
{
    /// <summary>Asks for the permission to show notifications, once.</summary>
    void RequestNotificationsPermission();

    void RemoveAllNotifications();

    void RemoveNotification(int id);

    /// <summary>Schedules a notification. Without the permission it is dropped.</summary>
    void AddNotification(NotificationParametersModel parameters);
}
