namespace Corvane.LiveOps;

/// <summary>An event that the player is done with; its finish time is 0 when it never started.</summary>
public sealed record LiveOpsFinishedEvent(int Id, long FinishedTimeLong, LiveOpsEventState State);

/// <summary>The stored record of what concerns all events. Times are in the form of <see cref="LiveOpsTimeManager"/>.</summary>
public sealed class LiveOpsCommonProgress
{
    public const string Key = "LiveOps.CommonProgress";

    /// <summary>The earliest install time that was ever reported.</summary>
    public long InstallDateLong { get; set; }

    /// <summary>When <see cref="ModuleVersion"/> last changed.</summary>
    public long UpdateModuleDateLong { get; set; }

    /// <summary>The version of the app that made the record.</summary>
    public string? AppVersion { get; set; }

    public string? ModuleVersion { get; set; }

    public string? InstallModuleVersion { get; set; }

    /// <summary>-1 for none.</summary>
    public int CurrentEventId { get; set; } = -1;

    public List<LiveOpsFinishedEvent> FinishedEvents { get; set; } = [];

    public List<LiveOpsEventType> FinishedTutorials { get; set; } = [];

    /// <summary>Whether the player's first two weeks are over, or an event that they saw has finished.</summary>
    public bool IsOldUser { get; set; }

    /// <summary>How the player's start event went.</summary>
    public LiveOpsEventState StartEventState { get; set; }

    public bool IsEventFinished(int id) => FinishedEvents.Exists(finished => finished.Id == id);
}
