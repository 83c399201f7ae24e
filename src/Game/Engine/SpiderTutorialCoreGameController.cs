namespace Corvane.Game.Engine;

/// <summary>Plays Spider's tutorial, where a complete run stays as long as its own column is locked.</summary>
public sealed class SpiderTutorialCoreGameController(
    CorvaneGame game, IScoreFacade scoreFacade, ScoringConfigs scoring, IScoringGroups groups, IGameSurroundings surroundings,
    ITutorialGuide tutorial)
    : TutorialCoreGameController(game, scoreFacade, scoring, groups, surroundings, tutorial)
{
    protected override ICardsColumn? GetAutoMoveGate(Move lastMove) => lastMove.Target;
}
