namespace Corvane.Game.Shell;

/// <summary>Drops every notification, for a system that has no notification service.</summary>
public sealed class MockNotificationAdapter : INotificationAdapter
{
    public void RequestNotificationsPermission() { }

    public void RemoveAllNotifications() { }

    public void RemoveNotification(int id) { }

    public void AddNotification(NotificationParametersModel parameters) { }
}
