/*
 * Joins the adapter with the factory that builds its parameters, so that callers need just one
 * object for both.
 */
using Corvane.Stages;

namespace Corvane.Game.Shell;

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
        // Ids run from 0 to 9, due one to ten minutes after the single reading of the clock above.
        for (var id = 0; id < TestCount; id++)
            adapter.AddNotification(factory.CreateNotificationParameters(id, "Title test", "Test notifications TEXT", now.AddMinutes(id + 1)));
    }
}
