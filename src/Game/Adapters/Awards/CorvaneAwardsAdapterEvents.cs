using Corvane.Awards;

namespace Corvane.Game.Adapters;

/// <summary>Passes the trophies of events and the medals of tournaments on to the cabinet.</summary>
public sealed class CorvaneAwardsAdapterEvents : IAwardsAdapterEvents
{
    public event Action<AwardEvent>? OnEventAwardChanged;

    public IReadOnlyList<AwardEvent> Migrate() => [];

    public void ReadyToListen() { }

    public void EventAwardChanged(AwardEvent award) => OnEventAwardChanged?.Invoke(award);
}
