using Corvane.Awards;

namespace Corvane.Game.Adapters;

/// <summary>The achievements of a game that has none. The wiring hands the module no adapter for them, which comes to the same.</summary>
public sealed class CorvaneAwardsAdapterAchievements : IAwardsAdapterAchievements
{
    public event Action<AwardAchievement>? OnAchievementAwardStateChanged
    {
        add { }
        remove { }
    }

    public IReadOnlyList<AwardAchievement> Migrate() => [];

    public void Claim(AwardAchievement award) { }

    public void ReadyToListen() { }
}
