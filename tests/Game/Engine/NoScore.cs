/*
 * Answers game events with 0 points and a neutral multiplier, for controllers tested without
 * scoring.
 */
using Corvane.Game.Engine;

namespace Corvane.Tests;

/// <summary>Scores nothing.</summary>
sealed class NoScore : IScoreFacade
{
    public float CurrentScoreTotalMultiplier => 1;

    public int OnGameEvent(GameEventType code) => 0;
}
