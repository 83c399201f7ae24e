namespace Corvane.Game.Engine;

/// <summary>Where a deal stands. Nothing leaves <see cref="Finished"/>.</summary>
public enum GameState
{
    Prepare = 0,
    Ready = 1,
    Start = 2,
    InProgress = 3,
    Finished = 4,
}

public enum GameResult
{
    NoResult = 0,
    Won = 1,
    Lost = 2,
}
