namespace Corvane.Game.Engine;

/// <summary>The state of a deal. <see cref="Finished"/> is final.</summary>
public enum GameState
{
    Prepare = 0,
    Ready = 1,
    Start = 2,
    InProgress = 3,
    Finished = 4,
}
