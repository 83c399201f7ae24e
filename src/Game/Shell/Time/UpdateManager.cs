/*
 * Gathers frame time until it reaches a second, then ticks the clients with the whole sum; a pause
 * keeps the part gathered so far.
 */
using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Shell;

/// <inheritdoc/>
public sealed class UpdateManager : Component, IUpdateManager
{
    readonly List<ITickableClient> clients = [];
    float gathered;
    bool isPaused;

    public void AddClient(ITickableClient client)
    {
        if (!clients.Contains(client)) clients.Add(client);
    }

    public void RemoveClient(ITickableClient client) => clients.Remove(client);

    public void SetPauseState(bool isPaused)
    {
        this.isPaused = isPaused;
        foreach (var client in clients.ToArray())
            client.SetPauseState(isPaused);
    }

    protected override void OnUpdate()
    {
        if (isPaused || clients.Count == 0) return;
        gathered += Stage.Time.Delta;
        if (gathered >= 1)
        {
            // After frames of 0.7 and 0.6 the clients get 1.3, not 1, so the excess isn't lost by
            // the reset.
            var seconds = gathered;
            gathered = 0;
            // Loops over a copy, since a tick may add or remove clients.
            foreach (var client in clients.ToArray())
                Stage.Guard(() => client.Tick(seconds), client);
        }
        Stage.FrameWithin(1 - gathered);
    }
}
