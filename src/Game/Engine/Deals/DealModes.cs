namespace Corvane.Game.Engine;

/// <summary>How many stock cards a click opens where the game has such a choice. Records are kept for each.</summary>
public enum DrawMode
{
    Draw1 = 0,
    Draw3 = 1,
}

/// <summary>How many suits a deal is made of.</summary>
public enum SuitsMode
{
    Suits1 = 1,
    Suits2 = 2,
    Suits4 = 4,
}
