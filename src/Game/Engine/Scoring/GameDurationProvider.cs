namespace Corvane.Game.Engine;

/// <summary>The clock behind the win bonus. It stops at a longest time.</summary>
public sealed class GameDurationProvider(float startSeconds, float maxSeconds) : ITickableClient
{
    bool isPaused;

    public float Duration { get; private set; } = startSeconds;

    public void Tick(float deltaTime)
    {
        if (!isPaused) Duration = Math.Min(Duration + deltaTime, maxSeconds);
    }

    public void SetPauseState(bool isPaused) => this.isPaused = isPaused;
}
