namespace Corvane.Awards;

/// <summary>Hands the module the awards of events and tournaments.</summary>
public interface IAwardsAdapterEvents
{
    event Action<AwardEvent>? OnEventAwardChanged;

    /// <inheritdoc cref="IAwardsAdapterChallenges.Migrate"/>
    IReadOnlyList<AwardEvent> Migrate();

    /// <inheritdoc cref="IAwardsAdapterChallenges.ReadyToListen"/>
    void ReadyToListen();
}
