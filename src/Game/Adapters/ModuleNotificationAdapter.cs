using Corvane.Game.Session;
using Corvane.Game.Shell;

namespace Corvane.Game.Adapters;

/// <summary>Asks a module for its reminders when the game loses focus, and clears all reminders when it gets focus back.</summary>
public abstract class ModuleNotificationAdapter(INotificationsScheduleFacade notifications, GameSceneOnlyModeProvider gameSceneOnly) : IApplicationFocusListener
{
    public event Action? NotificationsRequest;

    public void OnApplicationFocusChanged(bool hasFocus)
    {
        if (hasFocus) notifications.ClearAllNotifications();
        else NotificationsRequest?.Invoke();
    }

    /// <summary>Schedules a reminder, unless its title or text is empty.</summary>
    protected void Schedule(uint id, string title, string text, DateTime time)
    {
        // Without a menu there is no way to the deal that a reminder would promise.
        if (gameSceneOnly.GameSceneOnlyModeEnabled || title == "" || text == "") return;
        var parameters = notifications.NotificationParametersFactory.CreateNotificationParameters(unchecked((int)id), title, text, time);
        notifications.NotificationAdapter.AddNotification(parameters);
    }
}
