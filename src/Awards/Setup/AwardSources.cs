namespace Corvane.Awards;

/// <summary>Tells the module how many days of each month are completed.</summary>
public interface IAwardsAdapterChallenges
{
    /// <summary>Raised with year, month and completed days.</summary>
    event Action<int, int, int>? OnProgressChanged;

    /// <summary>Returns what the game knew before the module's first start.</summary>
    IReadOnlyList<(int Year, int Month, int Progress)> Migrate();

    /// <summary>Called once the module listens to the event.</summary>
    void ReadyToListen();
}

/// <summary>Hands the module the awards of events and tournaments.</summary>
public interface IAwardsAdapterEvents
{
    event Action<AwardEvent>? OnEventAwardChanged;

    /// <inheritdoc cref="IAwardsAdapterChallenges.Migrate"/>
    IReadOnlyList<AwardEvent> Migrate();

    /// <inheritdoc cref="IAwardsAdapterChallenges.ReadyToListen"/>
    void ReadyToListen();
}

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
