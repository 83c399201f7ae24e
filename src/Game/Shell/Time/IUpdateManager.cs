using Corvane.Game.Engine;

namespace Corvane.Game.Shell;

/// <summary>The game clock: it ticks its clients once a second, unless a screen has paused it.</summary>
public interface IUpdateManager
{
    /// <summary>Whether the clock runs at all, apart from what the screens do.</summary>
    bool Enabled { get; set; }

    void AddClient(ITickableClient client);

    void RemoveClient(ITickableClient client);

    void SetPauseState(bool isPaused);
}
