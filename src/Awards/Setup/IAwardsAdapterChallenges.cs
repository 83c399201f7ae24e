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
