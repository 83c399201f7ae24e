namespace Corvane.Game.Engine;

/// <summary>What a tutorial lets the player touch at its current step.</summary>
public interface ITutorialGuide
{
    bool SourceColumnLocked(ICardsColumn column);

    bool TargetColumnLocked(ICardsColumn column);

    /// <summary>The player did what the step asked for.</summary>
    void StepTutorial();
}
