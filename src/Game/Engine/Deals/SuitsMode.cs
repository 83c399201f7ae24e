namespace Corvane.Game.Engine;

/// <summary>How many suits a deal is made of.</summary>
public enum SuitsMode
{
    Suits1 = 1,
    Suits2 = 2,
    Suits4 = 4,
}
