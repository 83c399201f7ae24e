namespace Corvane.Game.Engine;

/// <summary>How a deal is scored. Each has its own scoring record.</summary>
public enum ETypeScore
{
    Standard = 0,
    Vegas = 1,
    Prank = 2,
    HighScore = 3,
    Spider = 4,
    SpiderHighScore = 5,
}
