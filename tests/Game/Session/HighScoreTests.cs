/*
 * Checks how a run's score becomes a record for the day, week, month and all time, and how second
 * chances, clock changes and restarts affect it. ScoreWorld holds the store, the clock and the
 * remote values. Start builds new providers over that same world and so stands for a restart of
 * the app, where just what was stored survives. A run is given a game with SetGame before its
 * score changes; a finished deal, a declined second chance or Reset then settles the records. Most
 * tests set nhs_enable to 1, without which the shorter periods stay at 0.
 */
using Corvane.Game.Engine;
using Corvane.Game.Session;

namespace Corvane.Tests;

public class HighScoreTests
{
    readonly ScoreWorld world = new();

    [Fact]
    public void Records_last_as_long_as_their_period()
    {
        world.RemoteValues["nhs_enable"] = 1;
        var run = Start();
        Lose(run, 500);
        Assert.Equal([500, 500, 500, 500], Records(run));
        Assert.True(run.IsHighScoreBeatenAnalytics(HighScorePeriod.Day));
        Assert.False(run.IsAnyHighScoreBeaten);

        // A Monday in the same month: day and week are over, while the month's record stands.
        world.Now = new DateTime(2026, 12, 28, 0, 0, 1);
        Assert.Equal([0, 0, 500, 500], Records(Start()));
        // December again, but a year later, so a month must be told apart by its year too.
        world.Now = new DateTime(2027, 12, 28);
        Assert.Equal([0, 0, 0, 500], Records(Start()));
    }

    [Fact]
    public void A_clock_that_was_wrong_for_one_start_costs_no_record()
    {
        world.RemoteValues["nhs_enable"] = 1;
        var run = Start();
        Lose(run, 500);
        run.Reset();

        world.Now = world.Now.AddYears(-1);
        // Under the wrong date the shorter records read as 0 but must not be erased, since they
        // come back below.
        Assert.Equal([0, 0, 0, 500], Records(Start()));
        world.Now = world.Now.AddYears(1);
        run = Start();
        Assert.Equal([500, 500, 500, 500], Records(run));

        // Nor does it cost that of a run which is given up meanwhile.
        run.SetGame(ScoreWorld.NewGame());
        run.ChangeScore(600, undoable: false);
        world.Now = world.Now.AddYears(-1);
        // Resetting gives up the run of 600 while the clock is wrong; its points must still count
        // for the date on which they were won.
        Start().Reset();
        world.Now = world.Now.AddYears(1);
        run = Start();
        Assert.Equal([600, 600, 600, 600], Records(run));

        // A record that is over doesn't stand in the way of a lower one.
        world.Now = world.Now.AddYears(1);
        Lose(run, 100);
        Assert.Equal([100, 100, 100, 600], Records(run));
    }

    [Fact]
    public void Records_that_were_reset_are_gone_with_the_next_load()
    {
        world.RemoteValues["nhs_enable"] = 1;
        var run = Start();
        Lose(run, 500);
        run.ResetHighScores();
        // A new load reads the store, so the reset must have been written there as well.
        Assert.Equal([0, 0, 0, 0], Records(Start()));
    }

    [Fact]
    public void A_week_lasts_from_monday_to_sunday()
    {
        world.RemoteValues["nhs_enable"] = 1;
        world.Now = new DateTime(2026, 12, 21);
        Lose(Start(), 500);
        // The last second of Sunday: the day's record is over, but the week that began on Monday
        // the 21st still runs.
        world.Now = new DateTime(2026, 12, 27, 23, 59, 59);
        Assert.Equal([0, 500, 500, 500], Records(Start()));
    }

    /// <summary>
    /// With 250 points the next record is 300, held by both week and month, and the longer period
    /// is named. With 900 every record is passed and the all-time one is still returned. With the
    /// periods switched off, 800 is the sole goal.
    /// </summary>
    [Theory]
    [InlineData(1, 250, new[] { 0, 300, 300, 800 }, 300, HighScorePeriod.Month)]
    [InlineData(1, 900, new[] { 0, 300, 300, 800 }, 800, HighScorePeriod.AllTime)]
    [InlineData(0, 250, new[] { 0, 0, 0, 800 }, 800, HighScorePeriod.AllTime)]
    public void A_run_chases_the_next_record(int byPeriod, int total, int[] records, int next, HighScorePeriod expected)
    {
        world.RemoteValues["nhs_enable"] = byPeriod;
        var run = Start();
        foreach (var (period, record) in Enum.GetValues<HighScorePeriod>().Zip(records))
            run.SetAndSaveHighScore(period, record);
        run.SetGame(ScoreWorld.NewGame());
        run.ChangeScore(total, undoable: false);
        Assert.Equal(next, run.GetNextHighScore(out var chased));
        Assert.Equal(expected, chased);
    }

    [Fact]
    public void A_run_goes_on_after_a_restart_until_a_deal_is_lost()
    {
        var run = Start();
        run.Reset();
        run.SetGame(ScoreWorld.NewGame());
        run.ChangeScore(100, undoable: false);
        run.OnStageFinished(won: true);
        // Total and stage come back from the store; the won deal has moved the run on to stage 2.
        run = Start();
        Assert.Equal((100, 2, false), (run.TotalScore, run.CurrentStage, run.Finished));

        var next = ScoreWorld.NewGame();
        run.SetGame(next);
        run.ChangeScore(-30, undoable: false);
        // The deal had no points to lose, so its score stops at 0 and the 100 from the stage
        // before stay untouched.
        Assert.Equal((100, 0), (run.TotalScore, next.Stats.Score));

        run.OnStageFinished(won: false);
        Assert.True(Start().Finished);
        run.Reset();
        // The last value comes from a new load, so Reset must also store that the run is open
        // again.
        Assert.Equal((0, 1, false), (run.TotalScore, run.CurrentStage, Start().Finished));
    }

    [Fact]
    public void A_lost_stage_can_be_played_again_once()
    {
        world.SecondChance = true;
        var run = Start(out var secondChance);
        run.SetGame(ScoreWorld.NewGame());
        run.ChangeScore(100, undoable: false);
        run.OnStageFinished(won: true);
        Lose(run, 40);
        run.OnStageFinished(won: false);
        // The lost 140 points are held back from the records as long as the stage may be played
        // again.
        Assert.Equal(0, Records(run)[^1]);

        var replays = 0;
        run.OnStageReplayed += () => replays++;
        secondChance.OnSecondChanceShowed();
        secondChance.UseSecondChance();
        // The 40 points of the lost stage are gone, the 100 from before remain, and the stage
        // number stays at 2.
        Assert.Equal((100, 2, false, 1), (run.TotalScore, run.CurrentStage, run.Finished, replays));

        Lose(run, 30);
        // The chance is used up, so this loss is recorded at once: 100 + 30.
        Assert.Equal(130, Records(run)[^1]);
        run.Reset();
        run.SetGame(ScoreWorld.NewGame());
        // A new run brings the chance back, though not for a game in Random mode.
        Assert.True(secondChance.CanShowSecondChance);
        run.SetGame(ScoreWorld.NewGame(GameMode.Random));
        Assert.False(secondChance.CanShowSecondChance);
    }

    [Theory]
    [InlineData("lost", 1, new[] { 0, 500, 500, 500 })]
    [InlineData("lost", 7, new[] { 0, 0, 500, 500 })]
    [InlineData("lost", 14, new[] { 0, 0, 0, 500 })]
    [InlineData("left at its second chance", 0, new[] { 500, 500, 500, 500 })]
    [InlineData("left at its second chance", 1, new[] { 0, 500, 500, 500 })]
    [InlineData("left at its second chance", 7, new[] { 0, 0, 500, 500 })]
    [InlineData("left at its second chance", 14, new[] { 0, 0, 0, 500 })]
    [InlineData("given up", 0, new[] { 500, 500, 500, 500 })]
    [InlineData("given up", 1, new[] { 0, 500, 500, 500 })]
    [InlineData("given up", 7, new[] { 0, 0, 500, 500 })]
    [InlineData("given up", 14, new[] { 0, 0, 0, 500 })]
    [InlineData("gone on with", 1, new[] { 501, 501, 501, 501 })]
    [InlineData("gone on with", 7, new[] { 501, 501, 501, 501 })]
    [InlineData("gone on with", 14, new[] { 501, 501, 501, 501 })]
    [InlineData("left after an undo", 7, new[] { 0, 0, 499, 499 })]
    public void A_run_counts_for_the_periods_in_which_it_last_won_points(string ending, int daysLater, int[] records)
    {
        world.RemoteValues["nhs_enable"] = 1;
        world.SecondChance = ending == "left at its second chance";
        // A Tuesday. One day later is the same week, 7 days later is 29 December in a new week,
        // and 14 days later is 5 January in a new month.
        world.Now = new DateTime(2026, 12, 22, 15, 0, 0);
        var run = Start();
        var deal = ScoreWorld.NewGame();
        run.SetGame(deal);
        run.ChangeScore(500, undoable: false);
        var isLost = ending is "lost" or "left at its second chance";
        if (isLost)
        {
            // The result is set before the state changes, because listeners act on the change.
            deal.Result = GameResult.Lost;
            deal.ChangeState(GameState.Finished);
            run.OnStageFinished(won: false);
        }

        world.Now = world.Now.AddDays(daysLater);
        run = Start();
        if (ending is "gone on with" or "left after an undo")
        {
            run.SetGame(deal);
            // Winning a point moves the whole run to the present periods, giving 501 in all four.
            // Losing one lowers it to 499 but leaves it with the periods of the 22nd.
            run.ChangeScore(ending == "gone on with" ? 1 : -1, undoable: false);
        }

        // A daily deal that is given up is none of the run's.
        var daily = ScoreWorld.NewGame(GameMode.DailyChallenge);
        run.SetGame(daily);
        daily.ChangeState(GameState.Finished);
        // A lost run is in the records already; one that is still open gets there by the Reset
        // below.
        Assert.Equal(isLost ? records : [0, 0, 0, 0], Records(run));

        run.Reset();
        Assert.Equal(records, Records(run));
        Assert.Equal(records, Records(Start()));
    }

    [Fact]
    public void A_second_chance_that_is_declined_after_midnight_leaves_the_new_day_without_a_record()
    {
        world.RemoteValues["nhs_enable"] = 1;
        world.SecondChance = true;
        // One minute before midnight, so declining eight hours later falls on the next day of the
        // same week.
        world.Now = new DateTime(2026, 12, 22, 23, 59, 0);
        var run = Start(out var secondChance);
        Lose(run, 500);
        run.OnStageFinished(won: false);
        secondChance.OnSecondChanceShowed();

        world.Now = world.Now.AddHours(8);
        secondChance.SecondChanceRejected();

        Assert.Equal([0, 500, 500, 500], Records(run));
        // The flags follow the same rule as the records: nothing was beaten for the new day.
        Assert.Equal([false, true, true, true], Enum.GetValues<HighScorePeriod>().Select(run.IsHighScoreBeatenAnalytics));
    }

    [Fact]
    public void Old_records_are_carried_over()
    {
        // The old single record has no period in its key; the migration copies it to all four.
        world.Store.SetValue("highscoreSuits4", 1200);
        world.Store.SetValue("current_score", 70);
        world.Store.SetValue("suits_mode", SuitsMode.Suits4);
        world.RemoteValues["nhs_enable"] = 1;
        var run = Start();
        run.Migrate110To120();
        Assert.Equal([1200, 1200, 1200, 1200], Records(run));
        Assert.Equal((70, SuitsMode.Suits4), (run.TotalScore, run.CurrentSuitsMode));
        Assert.Equal("1200", world.Store.Texts["highscoreSuits4Week"]);
        // The month is stamped as year and month taken from the world's clock.
        Assert.Equal("202612", world.Store.Texts["highscoreSuits4MonthtimeSet"]);
    }

    /// <summary>Older versions left the day's stamp on it when there was a single record.</summary>
    [Fact]
    public void A_record_of_all_time_never_ends()
    {
        world.Store.SetValue("highscoreSuits1AllTime", 800);
        // This date lies in a day, a week and a month long over, yet the all-time record must
        // ignore it.
        world.Store.SetValue("highscoreSuits1AllTimetimeSet", new DateTime(2025, 1, 1).Ticks);
        world.RemoteValues["nhs_enable"] = 1;
        Assert.Equal([0, 0, 0, 800], Records(Start()));
    }

    [Fact]
    public void Statistics_count_finished_deals()
    {
        var stats = new StatsController(world.Store);
        Finish(GameResult.Won, seconds: 300, moves: 120);
        Finish(GameResult.Won, seconds: 400, moves: 100, undos: 1);
        Finish(GameResult.Lost, seconds: 10, moves: 5);
        Finish(GameResult.Lost, seconds: 10, moves: 0);
        Finish(GameResult.Won, seconds: 500, moves: 500, mode: GameMode.Tutorial);
        Finish(GameResult.Won, seconds: 500, moves: 500);
        // The tutorial and the loss without a move don't count, which leaves 4 deals. Two wins
        // make the longest streak, the loss with 5 moves ends it, and the last win starts a new
        // one at 1.
        Assert.Equal(
            new StatsModel { TotalGames = 4, Wins = 3, BestTime = 300, FewestMoves = 100, WinsWithoutUndo = 2, CurrentStreak = 1, LongestStreak = 2 },
            stats.GetStats(DrawMode.Draw1));
        stats.DeleteStats(DrawMode.Draw1);
        Assert.Equal(new StatsModel(), stats.GetStats(DrawMode.Draw1));

        void Finish(GameResult result, int seconds, int moves, int undos = 0, GameMode mode = GameMode.HighScore)
        {
            var game = ScoreWorld.NewGame(mode);
            // The controller must have the game before it finishes, and the figures are filled in
            // before the state changes, since they are counted at that moment.
            stats.SetGame(game);
            (game.Stats.TimeInSeconds, game.Stats.MovesCount, game.Stats.UsedUndoCount, game.Result) = (seconds, moves, undos, result);
            game.ChangeState(GameState.Finished);
        }
    }

    HighScoreProvider Start() => Start(out _);

    HighScoreProvider Start(out HighscoreSecondChanceProvider secondChance)
    {
        var run = new HighScoreProvider(world.Store, world, world, world, world);
        secondChance = new HighscoreSecondChanceProvider(world.Store, world, run);
        // The two providers need each other: the second chance takes the run in its constructor,
        // so the run can be given its partner only afterwards.
        run.Init(secondChance);
        return run;
    }

    /// <summary>
    /// Finishes a deal as lost with the given points. It doesn't call OnStageFinished, so tests
    /// that need the run itself to end call that afterwards.
    /// </summary>
    static void Lose(HighScoreProvider run, int points)
    {
        var game = ScoreWorld.NewGame();
        run.SetGame(game);
        run.ChangeScore(points, undoable: false);
        game.Result = GameResult.Lost;
        game.ChangeState(GameState.Finished);
    }

    /// <summary>
    /// In the order of the enum: day, week, month, all time; index ^1 is therefore the all-time
    /// record.
    /// </summary>
    static int[] Records(HighScoreProvider run) => [.. Enum.GetValues<HighScorePeriod>().Select(run.GetHighScoreForPeriod)];
}
