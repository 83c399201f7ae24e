namespace Corvane.Game.Engine;

/// <summary>Finds the moves worth making.</summary>
public interface IHintProvider
{
    /// <summary>The hint for the current position.</summary>
    HintModel GetHint();

    /// <summary>What the hint still waits for on another thread; null when it is final.</summary>
    Task? Search => null;

    /// <summary>Must run before every undo, so that the position left by it may be reached again.</summary>
    void OnBeforeUndoMove();
}
