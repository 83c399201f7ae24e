using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Shell;

/// <summary>One notification to schedule, at a local time.</summary>
public sealed record NotificationParametersModel(int Id, DateTime Date, string Title, string Text, string SmallIconId, string LargeIconId);

/// <summary>Makes notifications with the game's icons.</summary>
public sealed class NotificationParametersFactory(ILocalizationController texts, NotificationConfig config)
{
    public static int GenerateId() => Stage.Current.Random.Next();

    public NotificationParametersModel CreateNotificationParameters(int id, string title, string message, DateTime targetTime) =>
        new(id, targetTime, title, message, config.SmallIconId, config.LargeIconId);

    /// <summary>A reminder of the daily challenge, so many days from today at the configured time.</summary>
    public NotificationParametersModel CreateNotificationParameters(int daysOffset) => CreateNotificationParameters(
        GenerateId(),
        texts.GetValueByKey("dc_banner_title"),
        texts.GetValueByKey("dc_notification_body"),
        Stage.Current.Time.Now.Date + new TimeSpan(daysOffset, config.Hours, config.Minutes, 0));
}
