using System.Text.Json.Serialization;

namespace Corvane.Game.Shell;

/// <summary>Scheduled notifications in a form that can be stored.</summary>
public sealed record NotificationScheduleModel
{
    public List<NotificationModel> Notifications { get; init; } = [];
}

/// <summary>One scheduled notification.</summary>
public sealed record NotificationModel
{
    public int Id { get; init; }

    /// <summary>When it is due, in ticks of local time.</summary>
    public long DateTime { get; init; }

    [JsonIgnore]
    public DateTime Date
    {
        get => new(DateTime);
        init => DateTime = value.Ticks;
    }
}
