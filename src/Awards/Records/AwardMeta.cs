using System.Text.Json.Serialization;

namespace Corvane.Awards;

public enum AwardType
{
    None,
    Challenge,
    Event,
    Achievement,
}

public enum AwardState
{
    None,

    /// <summary>Not shown at all.</summary>
    Hidden,

    /// <summary>Shown, but not earned yet.</summary>
    Locked,

    /// <summary>Earned, and waiting to be claimed.</summary>
    Wait,

    Accepted,
}

/// <summary>What all awards have. The names are those of the stored cabinet.</summary>
public abstract class AwardMeta
{
    /// <summary>Unique within its kind; for an achievement, together with <see cref="stack_id"/>.</summary>
    public string id { get; init; } = "";

    /// <summary>The stack of a staged achievement; 0 when the award stands alone.</summary>
    public int stack_id { get; init; }

    /// <summary>The key of its title.</summary>
    public string localization_key { get; init; } = "";

    public AwardType award_type { get; init; }

    public AwardState state { get; set; }

    /// <summary>The local time of receipt as YYYYMMDDhhmmss; 0 before.</summary>
    public long received_timestamp { get; set; }

    /// <summary>Whether its picture is in the <see cref="AwardsManagerLocalGraphicCatalog"/>.</summary>
    public bool is_local_graphic { get; set; }

    /// <summary>Its id in the store for iOS.</summary>
    public string? itms_id { get; init; } = "";

    /// <summary>Its id in the store for Android.</summary>
    public string? gpgs_id { get; init; } = "";

    /// <summary>Whether the player has seen it since it was earned.</summary>
    public bool is_watched { get; set; }

    /// <summary>The id of its picture in the content service, for cups and tournament medals.</summary>
    public string? resource_id { get; set; } = "";

    [JsonIgnore]
    public bool IsHidden => state == AwardState.Hidden;

    [JsonIgnore]
    public bool IsStackable => stack_id != 0;

    [JsonIgnore]
    public bool HasIos => !string.IsNullOrEmpty(itms_id);

    [JsonIgnore]
    public bool HasGp => !string.IsNullOrEmpty(gpgs_id);

    /// <summary>Whether it is earned and the player has not seen that yet.</summary>
    internal bool IsNew => !is_watched && state is AwardState.Wait or AwardState.Accepted;

    /// <summary>Changes the state. An award that is lost again will be new when it is next earned.</summary>
    internal void MoveTo(AwardState next)
    {
        state = next;
        if (next is AwardState.Hidden or AwardState.Locked) is_watched = false;
    }
}
