namespace Corvane.Awards;

/// <summary>What the game does around the awards screen.</summary>
public interface IAwardsAdapterUi
{
    /// <summary>Raised when the game wants the screen closed.</summary>
    event Action? OnExitRequested;

    /// <summary>The player has asked to leave; the screen is still there.</summary>
    void OnAwardsStartClosing(ICloseAwardsSceneReason? reason);

    /// <summary>The scene has begun to unload.</summary>
    void OnSceneClosed(ICloseAwardsSceneReason? reason);

    /// <summary>The screen has arrived and has input.</summary>
    void OnAwardsOpened();
}
