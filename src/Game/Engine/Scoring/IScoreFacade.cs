namespace Corvane.Game.Engine;

/// <summary>Turns what happens in a deal into points.</summary>
public interface IScoreFacade
{
    /// <summary>The product of everything that raises or lowers the points now, to one decimal.</summary>
    float CurrentScoreTotalMultiplier { get; }

    /// <summary>Scores the event and returns the points that it gave.</summary>
    int OnGameEvent(GameEventType code);
}
