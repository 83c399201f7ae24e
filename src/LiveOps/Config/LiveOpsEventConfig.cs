using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Serialization;

namespace Corvane.LiveOps;

/// <summary>The kinds of event; the names are those in analytics.</summary>
public enum LiveOpsEventType
{
    map,
    postcard,
}

/// <summary>One event of the configuration.</summary>
public sealed record LiveOpsEventConfig : LiveOpsConfigEntry
{
    // Days and durations are added to start dates; within these years no sum leaves the calendar.
    const int FirstYear = 1900;
    const int LastYear = 9000;

    static readonly LiveOpsResourceType[] PackTypes =
    [
        LiveOpsResourceType.Banner, LiveOpsResourceType.ResourcePack, LiveOpsResourceType.LevelsPack,
        LiveOpsResourceType.CustomReward, LiveOpsResourceType.Localization,
    ];

    List<LiveOpsCondition>? parsedConditions;

    /// <summary>The prefix of the text keys that name the event's awards.</summary>
    public string? local_prefix { get; init; }

    public string? analytics_id { get; init; }

    /// <summary>Whether the event is offered only as a player's first one.</summary>
    public bool start_event { get; init; }

    /// <summary>Seconds from the start to the end.</summary>
    public int duration { get; init; }

    /// <summary>A new player is offered the event only while at least so many seconds are left.</summary>
    public int duration_min { get; init; }

    public bool is_preview { get; init; }

    /// <summary>Whether the event has no theme.</summary>
    public bool is_universal { get; init; }

    /// <summary>Values by the names of <see cref="LiveOpsConditionType"/>.</summary>
    public Dictionary<string, string?>? conditions { get; set; }

    public LiveOpsEventType seasonal_type { get; init; }

    public LiveOpsCustomAwardMeta? custom_awards { get; init; }

    public LiveOpsConfigResource? level_pack { get; set; }

    public LiveOpsConfigResource? resource_pack { get; set; }

    public LiveOpsConfigResource? localization { get; set; }

    public LiveOpsConfigResource? banner_pack { get; set; }

    /// <summary>The path of the value that kept the server's entry from being read, or null. The server does not send it.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public string? UnreadableField { get; init; }

    /// <summary>Whether the event can be run; otherwise <paramref name="error"/> names the first field that is wrong.</summary>
    public bool IsValid([NotNullWhen(false)] out string? error)
    {
        conditions ??= [];
        error = UnreadableField ?? FindWrongField();
        return error == null;
    }

    /// <summary>Whether the start date is a date, or not given at all.</summary>
    public bool IsValidStartDate() =>
        conditions?.ContainsKey(nameof(LiveOpsConditionType.start_date)) != true
        || GetStartDate(out var start) && start.Year is >= FirstYear and <= LastYear;

    public bool GetStartDate(out DateTime dateTime) =>
        ServerTime.TryParseStartDate(conditions?.GetValueOrDefault(nameof(LiveOpsConditionType.start_date)), out dateTime);

    public IReadOnlyList<LiveOpsCondition> GetConditions() =>
        parsedConditions ??= [.. (conditions ?? []).Select(pair => new LiveOpsCondition(pair.Key, pair.Value))];

    /// <summary>Returns the conditions of a valid entry as one new record.</summary>
    public LiveopsEventConditionsMeta GetConditionsMeta() => new()
    {
        start_date = Condition(LiveOpsConditionType.start_date)?.Value,
        days_since_install = Count(LiveOpsConditionType.days_since_install),
        max_days_after_install = Count(LiveOpsConditionType.max_days_after_install),
        sessions_since_install = Count(LiveOpsConditionType.sessions_since_install),
        max_sessions_after_install = Count(LiveOpsConditionType.max_sessions_after_install),
        levels_need = Count(LiveOpsConditionType.levels_need),
        after_completing_tutorial = Condition(LiveOpsConditionType.after_completing_tutorial)?.GetValue<bool>() ?? false,
    };

    /// <summary>Returns the event's pack of a kind, or null when it has none.</summary>
    public LiveOpsConfigResource? GetPack(LiveOpsResourceType resourceType) => resourceType switch
    {
        LiveOpsResourceType.ResourcePack => resource_pack,
        LiveOpsResourceType.CustomReward => custom_awards,
        LiveOpsResourceType.LevelsPack => level_pack,
        LiveOpsResourceType.Localization => localization,
        LiveOpsResourceType.Banner => banner_pack,
        _ => throw new ArgumentOutOfRangeException(nameof(resourceType), resourceType, null),
    };

    /// <summary>Returns the id of a pack that every valid event has.</summary>
    public PackId GetPackId(LiveOpsResourceType resourceType) =>
        new(resourceType, GetPack(resourceType)?.id ?? throw new InvalidOperationException($"Event {id} has no {resourceType}."));

    public List<PackId> GetPackIds() => [.. PackTypes.Where(type => GetPack(type) != null).Select(GetPackId)];

    public LiveOpsCustomAwardItemMeta? GetAward(int index) => custom_awards?.awards?.ElementAtOrDefault(index);

    /// <summary>Takes the stamp and the changed packs of a newer version. The rules of a running event stay as they are.</summary>
    public void Update(LiveOpsEventConfig? newVersion)
    {
        if (newVersion == null || newVersion.updated_at == updated_at) return;
        updated_at = newVersion.updated_at;
        banner_pack = Newer(banner_pack, newVersion.banner_pack);
        resource_pack = Newer(resource_pack, newVersion.resource_pack);
        level_pack = Newer(level_pack, newVersion.level_pack);
        localization = Newer(localization, newVersion.localization);

        static LiveOpsConfigResource? Newer(LiveOpsConfigResource? own, LiveOpsConfigResource? offered) =>
            own?.updated_at == offered?.updated_at ? own : offered;
    }

    string? FindWrongField()
    {
        if (id <= 0) return nameof(id);
        if (duration <= 0 || duration < duration_min) return nameof(duration);
        if (!Enum.IsDefined(seasonal_type)) return nameof(seasonal_type);
        if (string.IsNullOrEmpty(analytics_id)) return nameof(analytics_id);
        if (string.IsNullOrEmpty(local_prefix)) return nameof(local_prefix);
        if (resource_pack?.IsValid() != true) return nameof(resource_pack);
        if (localization?.IsValid() != true) return nameof(localization);
        if (level_pack?.IsValid() != true) return nameof(level_pack);
        if (!IsValidStartDate()) return nameof(LiveOpsConditionType.start_date);
        if (banner_pack?.IsValid() == false) return nameof(banner_pack);
        if (custom_awards?.awards?.Exists(award => award?.name == null) == true) return nameof(custom_awards);
        return GetConditions().FirstOrDefault(condition => !condition.IsValid)?.ConditionType.ToString();
    }

    LiveOpsCondition? Condition(LiveOpsConditionType type) => GetConditions().FirstOrDefault(condition => condition.ConditionType == type);

    int Count(LiveOpsConditionType type) => Condition(type)?.GetValue<int>() ?? 0;
}
