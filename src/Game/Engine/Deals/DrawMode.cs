namespace Corvane.Game.Engine;

/// <summary>How many stock cards a click opens where the game has such a choice. Records are kept for each.</summary>
public enum DrawMode
{
    Draw1 = 0,
    Draw3 = 1,
}
