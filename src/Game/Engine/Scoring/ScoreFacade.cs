namespace Corvane.Game.Engine;

/// <summary>The scoring of one deal: base points by event, scaled, then kept or taken back.</summary>
/// <param name="scoreProvider">Keeps the score.</param>
/// <param name="scoring">The points of the deal's scoring mode.</param>
/// <param name="wastePenalty">What turning the stock over costs; none where it is free.</param>
/// <param name="clock">Measures the time that the win bonus shrinks with.</param>
/// <param name="multipliers">What scales the points.</param>
/// <param name="groups">The A/B groups.</param>
public sealed class ScoreFacade(
    IScoreProvider scoreProvider, ScoringConfigs scoring, WastePenaltyScoreProvider? wastePenalty, GameDurationProvider clock,
    IReadOnlyList<IScoreMultiplier> multipliers, IScoringGroups groups) : IScoreFacade
{
    public float CurrentScoreTotalMultiplier => Multiply(null);

    public int OnGameEvent(GameEventType code)
    {
        switch (code)
        {
            case GameEventType.RecycleWaste or GameEventType.ReduceAmount when groups.NewLoop:
                return 0;
            case GameEventType.StartGame:
                wastePenalty?.Reset();
                break;
            case GameEventType.RecycleWaste:
                wastePenalty?.RecycleWaste();
                break;
            case GameEventType.UndoRecycleWaste:
                wastePenalty?.UndoRecycleWaste();
                break;
        }

        var points = GetBasePoints(code);
        if (points != 0 && code.IsUndoMove() && scoreProvider.UndoMove() is var taken and not 0) return taken;
        var delta = (int)Math.Round((double)(Multiply(code) * points), MidpointRounding.ToEven);
        if (code == GameEventType.RecycleWaste) wastePenalty?.SetPenaltyApplied(Math.Max(delta, -scoreProvider.TotalScore));
        scoreProvider.ChangeScore(delta, code.IsPlayerMove());
        return delta;
    }

    int GetBasePoints(GameEventType code) => code switch
    {
        GameEventType.AdditionScore => clock.Duration == 0 ? 0 : (int)(scoring.GetValue(code) / clock.Duration),
        GameEventType.RecycleWaste => wastePenalty?.GetPenalty() ?? 0,
        GameEventType.UndoRecycleWaste => wastePenalty?.GetUndoPenalty() ?? 0,
        _ => scoring.GetValue(code),
    };

    /// <summary>The product of the multipliers that apply to the event, or of all when none is given.</summary>
    float Multiply(GameEventType? code)
    {
        var product = 1f;
        foreach (var multiplier in multipliers)
        {
            if (code is not { } known || multiplier.IsApplicableFor(known)) product *= multiplier.CurrentMultiplier;
        }
        return (float)Math.Round((double)product, 1, MidpointRounding.AwayFromZero);
    }
}
