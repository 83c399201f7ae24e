namespace Corvane.Game.Shell;

/// <summary>What the modules' adapters schedule their reminders through.</summary>
public interface INotificationsScheduleFacade
{
    INotificationAdapter NotificationAdapter { get; }

    NotificationParametersFactory NotificationParametersFactory { get; }

    void ClearAllNotifications();

    /// <summary>For developers: replaces all notifications by ten that come a minute apart.</summary>
    void Test();
}
