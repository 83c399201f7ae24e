namespace Corvane.Game.Shell;

/// <summary>The icons of reminders, and when those without a time of their own are due; <c>assets/Configs/Notifications.json</c> holds it.</summary>
public sealed record NotificationConfig
{
    public int DaysCount { get; init; } = 7;

    public int Hours { get; init; } = 18;

    public int Minutes { get; init; }

    public string SmallIconId { get; init; } = "icon";

    public string LargeIconId { get; init; } = "icon";
}
