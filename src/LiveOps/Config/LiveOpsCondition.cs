using System.Globalization;

namespace Corvane.LiveOps;

/// <summary>The keys of an event's conditions. Of two events that are ready, the one with the higher condition runs first.</summary>
public enum LiveOpsConditionType
{
    None = 0,
    max_days_after_install = 1,
    max_sessions_after_install = 2,
    start_date = 20,
    days_since_install = 30,
    sessions_since_install = 40,
    levels_need = 50,
    after_completing_tutorial = 60,
}

/// <summary>One condition of an event. A key that the module doesn't know restricts nothing.</summary>
public sealed class LiveOpsCondition
{
    const int MostDays = 36500;

    public LiveOpsCondition(string key, string? value)
    {
        if (!Enum.IsDefined(typeof(LiveOpsConditionType), key))
        {
            LiveOpsLog.LogError("Can't parse condition: " + key);
            return;
        }
        ConditionType = Enum.Parse<LiveOpsConditionType>(key);
        Value = value;
    }

    public LiveOpsConditionType ConditionType { get; }

    public string? Value { get; }

    /// <summary>Whether the condition restricts the event at all.</summary>
    public bool IsReal =>
        ConditionType != LiveOpsConditionType.None && Value is not (null or "" or "0") && !Value.Equals("false", StringComparison.OrdinalIgnoreCase);

    /// <summary>Whether the value is of the kind that the condition needs.</summary>
    public bool IsValid => !IsReal || ConditionType switch
    {
        LiveOpsConditionType.start_date => true,
        LiveOpsConditionType.after_completing_tutorial => bool.TryParse(Value, out _),
        LiveOpsConditionType.days_since_install or LiveOpsConditionType.max_days_after_install =>
            int.TryParse(Value, CultureInfo.InvariantCulture, out var days) && days <= MostDays,
        _ => int.TryParse(Value, CultureInfo.InvariantCulture, out _),
    };

    /// <summary>Returns the value as an int or a bool; 0 or false for a condition that restricts nothing.</summary>
    public T GetValue<T>() where T : struct => IsReal ? (T)Convert.ChangeType(Value!, typeof(T), CultureInfo.InvariantCulture) : default;
}
