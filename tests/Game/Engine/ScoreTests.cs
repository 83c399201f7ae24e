/*
 * Checks how game events become points and how totals behave under undo, penalties and
 * multipliers. The Facade helper ties a score provider to the game and builds a ScoreFacade from a
 * small table of points; firing an event through OnGameEvent then changes the provider's total and
 * the game's stats. ScoreWorld stands in for the remote values, store and groups that scoring
 * reads. Multipliers are tested apart from the facade, on a laid deal whose time and move count
 * are set by hand.
 */
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Stages;

namespace Corvane.Tests;

public class ScoreTests
{
    /// <summary>
    /// xUnit builds a new instance of the class for each case, so this world, game and score start
    /// fresh.
    /// </summary>
    readonly ScoreWorld world = new();
    readonly CorvaneGame game = ScoreWorld.NewGame();
    readonly ScoreProvider score = new();

    [Theory]
    [InlineData(new[] { 3f, 3.4f }, 5, 51)]
    [InlineData(new[] { 1.5f }, 5, 8)]
    [InlineData(new[] { 2.5f }, 5, 12)]
    [InlineData(new float[0], 5, 5)]
    public void Multipliers_round_to_a_decimal_and_points_to_the_even_whole(float[] multipliers, int points, int expected)
    {
        // The multipliers are multiplied together: 3 × 3.4 = 10.2, times 5 points is 51. Halves go
        // to the even number, so 7.5 becomes 8 and 12.5 becomes 12. Without multipliers the points
        // stay as they are.
        var facade = Facade(score, Scoring((GameEventType.FlipTableauCard, points)), null, multipliers);
        Assert.Equal(expected, facade.OnGameEvent(GameEventType.FlipTableauCard));
        Assert.Equal(expected, game.Stats.Score);
    }

    [Fact]
    public void The_changes_of_a_frame_are_reported_once_with_the_lowest_total()
    {
        using var host = new HeadlessHost();
        var reports = new List<int>();
        host.Do(() => new SceneObject("Score").Add(new ScoreAccumulator(score)).AccumulatedScoreChanged += reports.Add);
        // Three totals arrive within one piece of work, before the host advances. The single
        // report is 10, the lowest, not the latest, which is 20.
        host.Do(() => Array.ForEach([30, 10, 20], score.InvokeOnTotalScoreChanged));
        host.Advance(0.1);
        Assert.Equal([10], reports);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, -20)]
    public void Undo_gives_back_what_was_really_taken(bool vegas, int lowest)
    {
        // The plain provider stops at 0, while the Vegas one goes on to 30 - 50 = -20.
        var provider = vegas ? new VegasScoreProvider() : score;
        var facade = Facade(provider, Scoring(
            (GameEventType.MoveFromTableauToTableau, 30),
            (GameEventType.MoveFromTableauToFoundation, -50),
            (GameEventType.UndoMoveFromTableauToFoundation, 50)));
        facade.OnGameEvent(GameEventType.MoveFromTableauToTableau);
        facade.OnGameEvent(GameEventType.MoveFromTableauToFoundation);
        Assert.Equal(lowest, provider.TotalScore);
        // The table gives 50 for this undo. The plain provider lost only 30 to the floor, so it
        // gets 30 back; Vegas gets the full 50. Both end at 30.
        facade.OnGameEvent(GameEventType.UndoMoveFromTableauToFoundation);
        Assert.Equal(30, provider.TotalScore);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(30, 33)]
    [InlineData(5000, 0)]
    public void The_win_bonus_shrinks_with_time(float seconds, int expected)
    {
        // The expected values follow 1000 divided by the seconds: 30 gives 33.3, so 33, and 5000
        // gives less than a half, so 0. At 0 seconds the bonus is 0.
        var clock = new GameDurationProvider(0, 3599);
        clock.Tick(seconds);
        // The facade is built here without the helper, so the game has to be set by hand.
        score.SetGame(game);
        var facade = new ScoreFacade(score, Scoring((GameEventType.AdditionScore, 1000)), null, clock, [], world);
        Assert.Equal(expected, facade.OnGameEvent(GameEventType.AdditionScore));
    }

    [Fact]
    public void The_stock_turns_over_free_of_charge_a_few_times()
    {
        var scoring = Scoring((GameEventType.MoveFromTableauToTableau, 60), (GameEventType.RecycleWasteDraw3, -100), (GameEventType.UndoRecycleWasteDraw3, 100));
        scoring.MaxDraw3FreeRecycleWasteCount = 2;
        var facade = Facade(score, scoring, new WastePenaltyScoreProvider(DrawMode.Draw3, scoring, world.Store));
        facade.OnGameEvent(GameEventType.StartGame);
        facade.OnGameEvent(GameEventType.MoveFromTableauToTableau);

        // Two turns are free and leave 60. The third costs 100 but stops at 0, so its undo returns
        // the 60 really lost, and undoing the two free turns returns nothing.
        int[] totals = [.. Enumerable.Range(0, 3).Select(_ => After(GameEventType.RecycleWaste)),
            .. Enumerable.Range(0, 3).Select(_ => After(GameEventType.UndoRecycleWaste))];
        Assert.Equal([60, 60, 0, 60, 60, 60], totals);

        world.NewLoop = true;
        facade.OnGameEvent(GameEventType.RecycleWaste);
        // The default of -1 tells a stored 0 from a key that was never written.
        Assert.Equal(0, world.Store.GetValue("current_recycle_waste_count", -1));

        int After(GameEventType code)
        {
            facade.OnGameEvent(code);
            return score.TotalScore;
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-20)]
    public void Below_zero_the_undo_of_turning_the_stock_over_gives_back_what_that_cost(int penalty)
    {
        var provider = new VegasScoreProvider();
        var scoring = Scoring(
            (GameEventType.StartGame, -104), (GameEventType.MoveFromTableauToFoundation, 65),
            (GameEventType.RecycleWasteDraw1, penalty), (GameEventType.UndoRecycleWasteDraw1, -penalty));
        // The events fired are RecycleWaste and its undo, but the points are listed under the
        // Draw1 codes; the draw mode given here links the two.
        var facade = Facade(provider, scoring, new WastePenaltyScoreProvider(DrawMode.Draw1, scoring, world.Store));
        facade.OnGameEvent(GameEventType.StartGame);
        facade.OnGameEvent(GameEventType.MoveFromTableauToFoundation);
        facade.OnGameEvent(GameEventType.RecycleWaste);
        // The start and the foundation move give -104 + 65 = -39, so a penalty of -20 leads to
        // -59. The undo must come back to -39 even though the total is negative.
        Assert.Equal(penalty - 39, provider.TotalScore);
        facade.OnGameEvent(GameEventType.UndoRecycleWaste);
        Assert.Equal(-39, provider.TotalScore);
    }

    [Fact]
    public void A_cumulative_total_goes_on_in_the_next_deal()
    {
        var provider = new VegasCumulativeScoreProvider(world.Store);
        provider.SetGame(ScoreWorld.NewGame(GameMode.Random, ETypeScore.Vegas));
        provider.ChangeScore(-52, undoable: false);
        var next = ScoreWorld.NewGame(GameMode.Random, ETypeScore.Vegas);
        // Taking on the next game must keep the provider's total and also write it into that
        // game's stats.
        provider.SetGame(next);
        Assert.Equal((-52, -52), (provider.TotalScore, next.Stats.Score));
    }

    [Theory]
    [InlineData(0, 3.5f, 3.5f)]
    [InlineData(1, 3.4f, 3.4f)]
    [InlineData(10, 3.4f, 3.3f)]
    [InlineData(11, 3.3f, 3.2f)]
    [InlineData(121, 2.2f, 1f)]
    [InlineData(241, 1f, 1f)]
    public void Points_fall_with_the_clock_or_with_moves(int count, float byTime, float byMoves)
    {
        var deal = TestTable.Lay("KS");
        // One count feeds both clocks, and each multiplier reads its own. The rows fit a loss of
        // 0.1 per started ten seconds or per started five moves, down to 1: at 11 that is two
        // steps by time, 3.3, and three by moves, 3.2.
        deal.Game.Stats.TimeInSeconds = deal.Game.Stats.MovesCount = count;
        IScoreMultiplier[] multipliers = [new TimeScoreMultiplier(world), new MovesScoreMultiplier(world)];
        foreach (var multiplier in multipliers)
            multiplier.Init(deal.Controller);
        Assert.Equal([byTime, byMoves], multipliers.Select(multiplier => multiplier.CurrentMultiplier));
        // The built-in defaults must pass their own validity checks.
        Assert.Empty(world.Errors);
    }

    [Fact]
    public void How_fast_points_fall_can_be_set_from_afar()
    {
        var deal = TestTable.Lay("KS");
        deal.Game.Stats.TimeInSeconds = deal.Game.Stats.MovesCount = 31;
        // Coefficients are given in tenths. At 31 seconds, one past the safe 30, the first
        // interval has started: 3.0 - 0.2 = 2.8. The moves multiplier would fall from 4.0 by 0.3 a
        // step but is held at its minimum of 3.9.
        foreach (var (key, value) in new[]
        {
            ("time_max_coef", 30), ("time_min_coef", 5), ("time_subtract_value", 2), ("time_max_coef_safe_time", 30), ("time_subtract_interval", 7),
            ("moves_max_coef", 40), ("moves_min_coef", 39), ("moves_subtract_value", 3), ("moves_max_coef_safe_count", 1), ("moves_subtract_interval", 0),
        })
            world.RemoteValues[key] = value;
        IScoreMultiplier[] multipliers = [new TimeScoreMultiplier(world), new MovesScoreMultiplier(world)];
        foreach (var multiplier in multipliers)
            multiplier.Init(deal.Controller);
        Assert.Equal([2.8f, 3.9f], multipliers.Select(multiplier => multiplier.CurrentMultiplier));
        // An interval of 0 is reported and replaced by the default; the other values set for moves
        // still count.
        Assert.Equal(["subtractInterval <= 0 value = 0"], world.Errors);
    }

    [Fact]
    public void Undo_is_scaled_by_the_stage_alone_and_bad_remote_values_are_reported()
    {
        world.RemoteValues["draw3_mult"] = 0;
        var configs = new ConfigsHolder { StageScoreCoefficients = [1, 2, 3] };
        // Stage 14 lies beyond the three coefficients and still gets 3. The variables have the
        // interface type because members that an interface implements itself can only be called
        // through it.
        IScoreMultiplier stage = new StageScoreMultiplier(configs.GetScoreCoefficientForStage(14));
        IScoreMultiplier draw3 = new Draw3ScoreMultiplier(world);
        // The remote 0 is refused, so the Draw 3 multiplier falls back to its default of 1.5.
        Assert.Equal((3f, 1.5f), (stage.CurrentMultiplier, draw3.CurrentMultiplier));
        Assert.Equal((true, false), (stage.IsApplicableFor(GameEventType.Undo), draw3.IsApplicableFor(GameEventType.Undo)));
        Assert.Equal(["draw3Multiplier <= 0 value = 0"], world.Errors);
    }

    ScoreFacade Facade(ScoreProvider provider, ScoringConfigs scoring, WastePenaltyScoreProvider? wastePenalty = null, params float[] multipliers)
    {
        // The provider needs its game before the first event; without it, the changed score would
        // have no stats to go to.
        provider.SetGame(game);
        return new ScoreFacade(provider, scoring, wastePenalty, new GameDurationProvider(0, 3599), [.. multipliers.Select(value => new Fixed(value))], world);
    }

    static ScoringConfigs Scoring(params (GameEventType Code, int Points)[] values)
        => new() { ScoreValues = [.. values.Select(value => new ScoreValue { GameEventType = value.Code, Value = value.Points })] };

    /// <summary>
    /// Gives only the value; the other members come from the interface's own implementations.
    /// </summary>
    sealed record Fixed(float CurrentMultiplier) : IScoreMultiplier;
}
