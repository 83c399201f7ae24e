namespace Corvane.Tournaments;

/// <summary>The popups that the module asks the game to allow.</summary>
public enum RequestedPopUpType
{
    /// <summary>The calibration is over.</summary>
    EventConditionsPassed,

    /// <summary>The tournament is over.</summary>
    EventFinished,
}
