namespace Corvane.LiveOps;

/// <summary>Where an event stands for the player. The numbers are stored, and later states have higher ones.</summary>
public enum LiveOpsEventState
{
    Idle = 0,
    Started = 20,

    /// <summary>The time ran out after some levels were won.</summary>
    Lost = 30,
    Won = 40,

    /// <summary>The time ran out before any level was won.</summary>
    Missed = 50,
}
