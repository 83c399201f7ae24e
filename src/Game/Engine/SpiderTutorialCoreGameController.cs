namespace Corvane.Game.Engine;

/// <summary>What a tutorial lets the player touch at its present step.</summary>
public interface ITutorialGuide
{
    bool SourceColumnLocked(ICardsColumn column);

    bool TargetColumnLocked(ICardsColumn column);

    /// <summary>The player did what the step asked for.</summary>
    void StepTutorial();
}

/// <summary>Plays the tutorial deal: only the moves of the present step are open.</summary>
public sealed class SpiderTutorialCoreGameController(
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
        => lastMove?.Target is { } target && !tutorial.SourceColumnLocked(target) ? base.GetAutoMove(lastMove) : null;

    public override void ApplyMove(Move move)
    {
        if (move.Target is { } target && tutorial.TargetColumnLocked(target)) return;
        base.ApplyMove(move);
        tutorial.StepTutorial();
    }

    protected override bool IsLocked(ICardsColumn target) => tutorial.TargetColumnLocked(target);
}
