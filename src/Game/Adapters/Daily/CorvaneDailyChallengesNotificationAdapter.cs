/*
 * Hands each reminder from the daily challenges module to the inherited Schedule method, one call
 * per reminder in list order; an empty list schedules nothing, and both constructor arguments go
 * straight to the base class.
 */
using Corvane.DailyChallenges;
using Corvane.Game.Session;
using Corvane.Game.Shell;

namespace Corvane.Game.Adapters;

/// <summary>Schedules the reminders of the daily deals.</summary>
public sealed class CorvaneDailyChallengesNotificationAdapter(INotificationsScheduleFacade notifications, GameSceneOnlyModeProvider gameSceneOnly)
    : ModuleNotificationAdapter(notifications, gameSceneOnly), IDailyChallengeNotificationAdapter
{
    public void AddNotifications(IReadOnlyList<NotificationData> data)
    {
        foreach (var reminder in data) Schedule(reminder.Id, reminder.Title, reminder.Body, reminder.TimeToShow);
    }
}
