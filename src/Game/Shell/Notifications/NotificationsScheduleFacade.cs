using Corvane.Stages;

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

/// <inheritdoc cref="INotificationsScheduleFacade"/>
public sealed class NotificationsScheduleFacade(INotificationAdapter adapter, NotificationParametersFactory factory) : INotificationsScheduleFacade
{
    const int TestCount = 10;

    public INotificationAdapter NotificationAdapter => adapter;

    public NotificationParametersFactory NotificationParametersFactory => factory;

    public void ClearAllNotifications() => adapter.RemoveAllNotifications();

    public void Test()
    {
        ClearAllNotifications();
        var now = Stage.Current.Time.Now;
        for (var id = 0; id < TestCount; id++)
            adapter.AddNotification(factory.CreateNotificationParameters(id, "Title test", "Test notifications TEXT", now.AddMinutes(id + 1)));
    }
}
