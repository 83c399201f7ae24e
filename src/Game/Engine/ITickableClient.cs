namespace Corvane.Game.Engine;

/// <summary>Something that is told about passing time, about once a second.</summary>
public interface ITickableClient
{
    void Tick(float deltaTime);

    /// <summary>Pauses or resumes time for all clients.</summary>
    void SetPauseState(bool isPaused)
    {
    }
}
