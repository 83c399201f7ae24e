namespace Corvane.Awards;

/// <summary>Hands the module the player's achievements.</summary>
public interface IAwardsAdapterAchievements
{
    event Action<AwardAchievement>? OnAchievementAwardStateChanged;

    /// <inheritdoc cref="IAwardsAdapterChallenges.Migrate"/>
    IReadOnlyList<AwardAchievement> Migrate();

    /// <summary>Grants an achievement that waits.</summary>
    void Claim(AwardAchievement award);

    /// <inheritdoc cref="IAwardsAdapterChallenges.ReadyToListen"/>
    void ReadyToListen();
}
