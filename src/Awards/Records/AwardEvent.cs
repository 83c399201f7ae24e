namespace Corvane.Awards;

public enum AwardEventState
{
    None,
    ComingSoon,
    Now,
    Collected,
}

public enum AwardEventType
{
    None,
    LiveOps,
    Tournaments,
    Stickerbooks,
}

public enum AwardFrameType
{
    None,
    Bronze,
    Silver,
    Gold,
    Wooden,
}

/// <summary>The trophy of a timed event, or the medal of a tournament.</summary>
public sealed class AwardEvent : AwardMeta
{
    /// <summary>Whether its picture stands in the frame of its <see cref="FrameType"/>.</summary>
    public bool IsPostcard { get; init; }

    /// <summary>Local time as YYYYMMDDhhmmss.</summary>
    public long StartDateLong { get; init; }

    /// <summary>Local time as YYYYMMDDhhmmss.</summary>
    public long EndDateLong { get; init; }

    public int EventId { get; init; }

    public AwardFrameType FrameType { get; init; }

    public AwardEventState EventState { get; set; }

    public AwardEventType EventType { get; set; }
}
