namespace Corvane.LiveOps;

/// <summary>An event as analytics read it.</summary>
public interface IReportedEvent
{
    LiveOpsEventConfig Config { get; }

    LiveOpsEventProgress Progress { get; }
}
