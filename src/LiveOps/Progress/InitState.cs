namespace Corvane.LiveOps;

/// <summary>What an event needs before it can be played. Flags are only ever added; their names are those in analytics.</summary>
[Flags]
public enum InitState
{
    None = 0,

    /// <summary>The banner pack is on disk; for an event without one, all packs are.</summary>
    download_banner = 1,
    download_packs = 2 | download_banner,
    pass_conditions = 4,
    validate_banner = 8,
    validate_res = 16,
    validate_local = 32,
    validate_levels = 64,

    /// <summary>No other event is in the way: this one is the current event.</summary>
    no_active_event = 128,

    /// <summary>All packs have been read.</summary>
    Data = validate_banner | validate_res | validate_local | validate_levels,

    /// <summary>The event starts, though some packs may still be on their way.</summary>
    ReadyToStart = no_active_event | validate_banner | pass_conditions,
    Initialized = 255,
}
