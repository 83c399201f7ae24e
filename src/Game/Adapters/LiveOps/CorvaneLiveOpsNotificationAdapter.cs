/*
 * Passes the event module's reminders, single or in lists, to the base class's Schedule, which
 * drops those without a title or text, and all of them in game-scene-only mode. An empty list
 * schedules nothing.
 */
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.LiveOps;

namespace Corvane.Game.Adapters;

/// <summary>Schedules the reminders of the current event.</summary>
public sealed class CorvaneLiveOpsNotificationAdapter(INotificationsScheduleFacade notifications, GameSceneOnlyModeProvider gameSceneOnly)
    : ModuleNotificationAdapter(notifications, gameSceneOnly), ILiveOpsNotificationAdapter
{
    public void AddNotification(NotificationData data) => Schedule(data.Id, data.Title, data.Text, data.TimeToShow);

    public void AddNotification(IReadOnlyList<NotificationData> data)
    {
        foreach (var reminder in data) AddNotification(reminder);
    }
}
