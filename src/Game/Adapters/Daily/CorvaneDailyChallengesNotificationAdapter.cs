using Corvane.DailyChallenges;
using Corvane.Game.Session;
using Corvane.Game.Shell;

namespace Corvane.Game.Adapters;

/// <summary>Schedules the daily reminders when the player turns away from the game, and removes all reminders when they come back.</summary>
public sealed class CorvaneDailyChallengesNotificationAdapter(INotificationsScheduleFacade schedule, GameSceneOnlyModeProvider gameSceneOnlyMode)
    : IDailyChallengeNotificationAdapter, IApplicationFocusListener
{
    public event Action? NotificationsRequest;

    public void OnApplicationFocusChanged(bool hasFocus)
    {
        if (hasFocus) schedule.ClearAllNotifications();
        else NotificationsRequest?.Invoke();
    }

    public void AddNotifications(IReadOnlyList<NotificationData> data)
    {
        // Without a menu there is no way to the deal that a reminder would promise.
        if (gameSceneOnlyMode.GameSceneOnlyModeEnabled) return;
        foreach (var (id, title, body, _, time) in data.Where(reminder => reminder.Title != "" && reminder.Body != ""))
            schedule.NotificationAdapter.AddNotification(schedule.NotificationParametersFactory.CreateNotificationParameters(unchecked((int)id), title, body, time));
    }
}
