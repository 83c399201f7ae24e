namespace Corvane.Game.Engine;

/// <summary>Something that is told about passing time, about once a second.</summary>
public interface ITickableClient
{
    void Tick(float deltaTime);

    /// <summary>Time stands still for all clients at once, or goes on.</summary>
    void SetPauseState(bool isPaused)
    {
    }
}
