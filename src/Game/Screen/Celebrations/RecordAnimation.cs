namespace Corvane.Game.Screen;

/// <summary>Celebrates that a run has passed a record, and keeps the HUD's record up to date.</summary>
public abstract class RecordAnimation : GameScreenAnimation
{
    /// <summary>Takes note of the run's total after a move, and returns whether that is to be celebrated.</summary>
    public abstract bool ShouldPlay(int score);

    public override void ForceComplete() => Complete();

    protected override void OnCreated() => PlayInstant();
}
