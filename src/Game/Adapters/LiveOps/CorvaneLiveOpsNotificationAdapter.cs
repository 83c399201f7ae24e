using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.LiveOps;

namespace Corvane.Game.Adapters;

/// <summary>Schedules the event's reminders when the player leaves the game, and clears all reminders when they come back.</summary>
public sealed class CorvaneLiveOpsNotificationAdapter(INotificationsScheduleFacade notifications, GameSceneOnlyModeProvider gameSceneOnly)
    : ILiveOpsNotificationAdapter, IApplicationFocusListener
{
    public event Action? NotificationsRequest;

    public void AddNotification(NotificationData data)
    {
        if (gameSceneOnly.GameSceneOnlyModeEnabled || data.Title == "" || data.Text == "") return;
        var id = unchecked((int)data.Id);
        var parameters = notifications.NotificationParametersFactory.CreateNotificationParameters(id, data.Title, data.Text, data.TimeToShow);
        notifications.NotificationAdapter.AddNotification(parameters);
    }

    public void AddNotification(IReadOnlyList<NotificationData> data)
    {
        foreach (var reminder in data) AddNotification(reminder);
    }

    public void OnApplicationFocusChanged(bool hasFocus)
    {
        if (hasFocus) notifications.ClearAllNotifications();
        else NotificationsRequest?.Invoke();
    }
}
