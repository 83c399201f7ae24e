namespace Corvane.LiveOps;

/// <summary>How the pictures in a container are encoded.</summary>
public enum QzrTextureType
{
    /// <summary>PNG, JPEG, or the name of a drawing that ships with the game.</summary>
    Standard,

    /// <summary>A PVR texture.</summary>
    ETC,
}

/// <summary>The container with the pictures of an event's awards, and the list of those awards.</summary>
public sealed record LiveOpsCustomAwardMeta : LiveOpsConfigResource
{
    public QzrTextureType in_pack_type { get; init; } = QzrTextureType.ETC;

    /// <summary>A reward names its award by the index in this list.</summary>
    public List<LiveOpsCustomAwardItemMeta?>? awards { get; init; }
}

/// <summary>One award; <paramref name="name"/> is that of its picture in the container.</summary>
public sealed record LiveOpsCustomAwardItemMeta(int level_condition, int id, string? name);

/// <summary>A reward beside an event's own awards, as the server can describe it.</summary>
public sealed record AdditionalCustomAwardMeta(int type, int quantity, int level_condition) : LiveOpsConfigEntry;

public enum LiveOpsMedalAwardType
{
    Gold,
    Silver,
    Bronze,
}

/// <summary>A medal with a pack of its own, as the server can describe it.</summary>
public sealed record LiveOpsMedalAwardMeta(LiveOpsMedalAwardType type, int condition) : LiveOpsConfigResource;
