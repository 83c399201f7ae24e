/*
 * Answers a request by building one reminder per index and handing them all to the adapter in one
 * list. Index 0 is due tomorrow, at the present time of day unless AvoidNight moves it.
 */
using Corvane.Core;
using Corvane.Ui;
using static Corvane.DailyChallenges.DailyChallengeConstants;

namespace Corvane.DailyChallenges;

/// <summary>Makes a reminder for each of the next seven days, at the time of day at which the player left.</summary>
public sealed class DailyChallengeNotificationController(IDailyChallengeNotificationAdapter notificationAdapter, ILocalizationController localization)
{
    public void OnNotificationRequest() => notificationAdapter.AddNotifications([.. Enumerable.Range(0, NotificationsCount).Select(CreateReminder)]);

    NotificationData CreateReminder(int index)
    {
        var time = AvoidNight(DailyChallengeTimeManager.Now.AddDays(index + 1));
        // The id depends on the text key and the index, not on the date or the language.
        return new(
            HashValue.Hash(NotificationTitle + index),
            localization.GetValueByKey(NotificationTitle),
            localization.GetValueByKey(NotificationBody),
            NotificationLargeIconName + time.Month,
            time);
    }

    /// <summary>
    /// The date stays the same: 22:30 less 4 hours plus 28 minutes is 18:58, and 03:15 plus 15
    /// hours and 43 minutes is 18:58 too.
    /// </summary>
    static DateTime AvoidNight(DateTime time) => time.Hour is >= NotificationsMinHour and < NotificationsMaxHour
        ? time
        : time.AddHours(NotificationsPreferedHours - time.Hour).AddMinutes(NotificationsPreferedMinutes - time.Minute);
}
