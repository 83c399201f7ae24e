namespace Corvane.Game.Engine;

/// <summary>Plays a tutorial deal: only the moves of the current step are open.</summary>
public class TutorialCoreGameController(
    CorvaneGame game, IScoreFacade scoreFacade, ScoringConfigs scoring, IScoringGroups groups, IGameSurroundings surroundings,
    ITutorialGuide tutorial)
    : CoreGameController(game, scoreFacade, scoring, groups, surroundings)
{
    public override void Init()
    {
    }

    public override bool CanTakeCard(Card card)
        => !tutorial.SourceColumnLocked(Game.ColumnProvider.GetColumn(card.ParentId)) && base.CanTakeCard(card);

    public override bool CanMove(Move? move, ICardsColumn? target)
        => target != null && !tutorial.TargetColumnLocked(target) && base.CanMove(move, target);

    public override Move? GetAutoMove(Move? lastMove)
        => lastMove != null && GetAutoMoveGate(lastMove) is { } gate && !tutorial.SourceColumnLocked(gate) ? base.GetAutoMove(lastMove) : null;

    public override void ApplyMove(Move move)
    {
        if (move.Target is { } target && tutorial.TargetColumnLocked(target)) return;
        base.ApplyMove(move);
        tutorial.StepTutorial();
    }

    /// <summary>The column that must be open for a run to go home after the move.</summary>
    protected virtual ICardsColumn? GetAutoMoveGate(Move lastMove) => lastMove.Source;

    protected override bool IsLocked(ICardsColumn target) => tutorial.TargetColumnLocked(target);
}
