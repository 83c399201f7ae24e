/*
 * Passes scheduling and cancelling on to the stage's reminders. A new notification gets through
 * only after the permission was requested and OnPermissionResult has stored a grant.
 */
using Corvane.Platform;
using Corvane.Stages;

namespace Corvane.Game.Shell;

/// <summary>Schedules notifications as the stage's <see cref="Reminders"/>.</summary>
public sealed class NotificationAdapter(ILumoUtils utils, Reminders reminders) : INotificationAdapter
{
    bool isRequested, isGranted;

    public void RequestNotificationsPermission()
    {
        // Later calls return here, so the result handler is attached only once.
        if (isRequested) return;
        isRequested = true;
        // Subscribed before the request, so that an answer raised during the call still arrives.
        utils.RequestForNotificationsResult += OnPermissionResult;
        utils.RequestPermissionForNotifications();
    }

    public void RemoveAllNotifications() => reminders.CancelAll();

    public void RemoveNotification(int id) => reminders.Cancel(id);

    public void AddNotification(NotificationParametersModel parameters)
    {
        if (isGranted) reminders.Schedule(new(parameters.Id, parameters.Date, parameters.Title, parameters.Text, "pictures/" + parameters.LargeIconId));
    }

    void OnPermissionResult(bool granted)
    {
        utils.RequestForNotificationsResult -= OnPermissionResult;
        isGranted = granted;
    }
}
