/*
 * Says how a deal ended, separately from its GameState.
 */
namespace Corvane.Game.Engine;

public enum GameResult
{
    /// <summary>
    /// Zero, so a new CorvaneGame holds it until Result is set.
    /// </summary>
    NoResult = 0,
    Won = 1,
    Lost = 2,
}
