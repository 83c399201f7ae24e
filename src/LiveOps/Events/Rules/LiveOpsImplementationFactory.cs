/*
 * Turns an event type into a new rules object bound to its event and services; Initialize must
 * then succeed before that object has its stages, and an unhandled type throws.
 */
namespace Corvane.LiveOps;

/// <summary>Picks the rules for a kind of event.</summary>
public static class LiveOpsImplementationFactory
{
    public static bool ValidateConfig(LiveOpsEventType eventType) => Enum.IsDefined(eventType);

    public static LiveOpsStageBasedEvent GetImplementation(LiveOpsEventType type, LiveOpsEvent parent, LiveOpsEventInitializationData data) => type switch
    {
        LiveOpsEventType.map => new MapGameEvent(parent, data),
        LiveOpsEventType.postcard => new PostcardsGameEvent(parent, data),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
    };
}
