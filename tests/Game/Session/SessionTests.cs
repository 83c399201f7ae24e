/*
 * Checks whole sessions: starting, killing, continuing and restarting deals of each mode, stages
 * of a run, daily keys, events and counters. Starts maps a mode to the call that begins it, and
 * the two card layouts give positions whose end is one move away, so that a win or a loss can be
 * had at will. Tests begin a deal through Game.Start or Continue, play it, and often go on in the
 * game that Kill returns, which knows just what was stored. Results are read from the deal, the
 * providers and the list of sent events.
 */
using System.Globalization;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Ui;

namespace Corvane.Tests;

public class SessionTests
{
    static readonly DateTime Day = new(2026, 3, 14);

    static readonly Dictionary<GameMode, Action<GamesManager>> Starts = new()
    {
        [GameMode.Random] = games => games.StartNewRandom("test"),
        [GameMode.Tutorial] = games => games.StartTutorial("test", fromSettings: false),
        [GameMode.HighScore] = games => games.StartNewHighScoreGame("test"),
        [GameMode.DailyChallenge] = games => games.StartDaily(Day, "test"),
        [GameMode.LiveOps] = games => games.StartLiveOpsGame(3, "17", 2, "test"),
    };

    /// <summary>
    /// Each string is a column, its last card being the free one. The ace goes onto the 2, which
    /// completes the run from king to ace and wins.
    /// </summary>
    static readonly string[] OneMoveToWin = ["KS QS JS TS 9S 8S 7S 6S 5S 4S 3S 2S", "AS"];

    /// <summary>
    /// The free cards are K K J J 9 9 7 7 4 5, so the 4 can go onto the 5 and nothing else fits.
    /// That frees a 2, for which there is no free 3, and the deal is lost.
    /// </summary>
    static readonly string[] OneMoveToLose =
        ["QS TS KS", "QS TS KS", "8S 6S JS", "8S 6S JS", "5S 3S 9S", "4S 3S 9S", "2S AS 7S", "AS 7S", "2S 4S", "5S"];

    [Theory]
    [InlineData(GameMode.Random, "Random")]
    [InlineData(GameMode.Tutorial, "tutorial")]
    [InlineData(GameMode.HighScore, "Random")]
    [InlineData(GameMode.DailyChallenge, "Daily_")]
    [InlineData(GameMode.LiveOps, "Event_3_17_2")]
    public void A_deal_of_any_kind_survives_a_kill_and_can_be_dealt_again(GameMode mode, string key)
    {
        using var game = new WholeGame();
        var deal = game.Start(Starts[mode]);
        Assert.Equal(mode, deal.GameMode);
        // Just the beginning is compared, because a daily key ends in a number that depends on the
        // time zone.
        Assert.StartsWith(key, deal.SaveKey);
        // A copy, so that the opening stays as dealt even if play writes to the array.
        var opening = (int[])deal.Cards.Clone();
        game.Play(moves: 12);
        // The save and the disk may lag by seconds, and this wait lets the twelve moves arrive
        // before the kill.
        game.Host.Advance(6);

        using var next = game.Kill();
        Assert.True(next.Host.Do(() => next.Get<GamesManager>().ContinueGameFromSaveIfPossible(next.Get<GameSaveProvider>().GetSave(deal.SaveKey!))));
        next.Host.Until(() => next.Deal.State == GameState.InProgress);
        var continued = next.Deal;
        Assert.Equal(deal.Cards, continued.Cards);
        Assert.Equal(deal.Moves.Count, continued.Moves.Count);
        Assert.Equal((deal.Stats.MovesCount, deal.Stats.Score, deal.LevelNumber), (continued.Stats.MovesCount, continued.Stats.Score, continued.LevelNumber));
        // The clock may fall back by the 5 seconds a save can be old, or run on by 1 while the
        // deal is being continued.
        Assert.InRange(continued.Stats.TimeInSeconds, deal.Stats.TimeInSeconds - 5, deal.Stats.TimeInSeconds + 1);

        var again = next.Start(games => games.RestartCurrentGame("test"));
        // The restart happens in the game that came after the kill, so the opening has to be
        // recovered from what was saved.
        Assert.Equal(opening, again.Cards);
        Assert.Equal((GameState.Start, mode, deal.SuitsMode, 0), (again.State, again.GameMode, again.SuitsMode, again.Moves.Count));
    }

    [Fact]
    public void A_run_goes_from_stage_to_stage_until_a_deal_is_lost()
    {
        using var game = new WholeGame();
        game.Host.Do(() => QuickStart.InRun(game.Root));
        game.Host.Until(() => game.Deal is { State: GameState.Start });
        var run = game.Get<HighScoreProvider>();
        var won = game.Continue(GameMode.HighScore, OneMoveToWin);
        // Play returns false because this move ends the deal.
        Assert.False(game.Play(moves: 1));
        Assert.Equal((GameResult.Won, 2, false), (won.Result, run.CurrentStage, run.Finished));
        // A deal that was won must leave no save, or the next start would continue it.
        Assert.Null(game.Get<GameSaveProvider>().GetSave("Random"));
        game.Host.Advance(1);

        using var next = game.Kill();
        next.Host.Do(() => QuickStart.InRun(next.Root));
        // The new game has no deal to go on with, so the run begins one at the stage it had
        // reached.
        next.Host.Until(() => next.Deal is { State: GameState.Start });
        run = next.Get<HighScoreProvider>();
        Assert.Equal((2, GameMode.HighScore), (run.CurrentStage, next.Deal.GameMode));
        Assert.True(run.TotalScore > 0);

        var lost = next.Continue(GameMode.HighScore, OneMoveToLose);
        Assert.False(next.Play(moves: 1));
        // A loss ends the run but leaves the stage at 2. After it there is nothing to continue,
        // and the total becomes the record.
        Assert.Equal((GameResult.Lost, 2, true), (lost.Result, run.CurrentStage, run.Finished));
        Assert.False(next.Host.Do(next.Get<GamesManager>().ContinueLastHighScoreGame));
        Assert.Equal(run.TotalScore, run.GetHighScoreForPeriod(HighScorePeriod.AllTime));
    }

    [Fact]
    public void The_day_decides_the_daily_deal_and_the_player_the_suits()
    {
        using var here = new WholeGame();
        using var there = new WholeGame();
        // Two games with separate stores must agree, so the deal can depend on the day but not on
        // chance or on what one of them has stored.
        Assert.Equal(here.Start(Starts[GameMode.DailyChallenge]).Cards, there.Start(Starts[GameMode.DailyChallenge]).Cards);
        Assert.NotEqual(here.Deal.Cards, there.Start(games => games.StartDaily(Day.AddDays(1), "test")).Cards);

        foreach (var suits in Enum.GetValues<SuitsMode>())
        {
            here.Host.Do(() => here.Get<ISuitsModeProvider>().SuitsMode = suits);
            // The number of a SuitsMode is its count of suits, so it can be compared with the
            // distinct suits dealt.
            foreach (var mode in new[] { GameMode.Random, GameMode.HighScore })
                Assert.Equal((int)suits, here.Start(Starts[mode]).Cards.Select(card => Card.GetCard(card).Suit).Distinct().Count());
            Assert.Equal(suits, here.Start(games => games.RestartCurrentGame("test")).SuitsMode);
        }
    }

    [Fact]
    public void Analytics_can_tell_a_new_deal_from_one_that_goes_on()
    {
        using var game = new WholeGame();
        game.Start(Starts[GameMode.HighScore]);
        game.Play(moves: 1);
        game.Host.Advance(1);
        using var next = game.Kill();
        next.Start(games => games.ContinueLastHighScoreGame());
        next.Start(games => games.StartNewRandom("menu"));
        next.Start(Starts[GameMode.Tutorial]);
        next.Continue(GameMode.Random, OneMoveToWin);
        next.Play(moves: 1);

        Assert.Equal(["g_game_start"], Names(game));
        // The run goes on, then ends without a result when a random deal is started. That deal has
        // no move, so the tutorial that replaces it brings no finish, and the tutorial itself
        // sends no start. Last come the prepared deal and its win.
        Assert.Equal(["g_game_continue", "g_game_finish", "g_game_start", "g_game_continue", "g_game_finish", "solved1"], Names(next));
        Assert.Equal(["no_results", "win"], next.Events.Where(sent => sent.Name == "g_game_finish").Select(sent => sent.Values["status"]));
        // The 2 starts match the one g_game_start in each of the two games, so that count has
        // outlived the kill.
        Assert.Equal((2, 1, 1, 1), (next.Get<StartCountProvider>().Count, next.Get<TryCountProvider>().Count, next.Get<WinCountProvider>().Count,
            next.Get<FinishedDealsProvider>().Count));

        static IEnumerable<string> Names(WholeGame game) => game.Events.Select(sent => sent.Name).Where(name => name != "g_screen_action");
    }

    [Fact]
    public void Each_window_over_the_table_is_counted_and_reported_once()
    {
        using var game = new WholeGame(gameScene: TableScene.Build);
        game.Start(Starts[GameMode.HighScore]);
        game.Host.Advance(3);
        game.Host.Do(() =>
        {
            // The placement must be set before the window opens, because the event reports the one
            // in force at that moment.
            game.Get<CurrentUIPlacementProvider>().CurrentUIPlacement = "game_screen";
            game.Get<WindowsManager>().Open<RestartPopupVc, string>("restart", isPopup: true);
        });
        game.Host.Advance(1);
        // Assert.Single also fails on a second event, so it proves both the report and that it
        // came once.
        Assert.Equal("game_screen", Assert.Single(game.Events, sent => sent.Name == "g_alert_display").Values["placement"]);
        Assert.Equal(2, game.Get<ScreenOpenedCountProvider>().GetOpeningsNumberForScreen("game_screen"));
    }

    /// <summary>
    /// Keys of neighbouring days can overlap: 14 March at -12:00 begins at 12:00 UTC that day, but
    /// 15 March at +14:00 already at 10:00 UTC. The key alone can't tell the day, so rows with
    /// another daysLater keep the key and change the level number, which must stop the save from
    /// being continued.
    /// </summary>
    [Theory]
    [InlineData("+14:00", 0, true)]
    [InlineData("+05:45", 0, true)]
    [InlineData("-12:00", 0, true)]
    [InlineData(null, 0, true)]
    [InlineData("+14:00", -1, false)]
    [InlineData("-12:00", 1, false)]
    [InlineData(null, 1, false)]
    public void A_daily_deal_goes_on_in_another_time_zone_and_is_never_taken_for_its_neighbour(string? zone, int daysLater, bool goesOn)
    {
        using var game = new WholeGame();
        var save = WholeGame.GetSave(GameMode.DailyChallenge, OneMoveToWin);
        save.LevelNumber = game.Get<SpiderDailyChallengeConfig>().GetLevel(Day.AddDays(daysLater));
        save.SaveKey = zone == null
            ? GameSaveKeyProvider.GetDailySaveKey(Day)
            : $"Daily_{DateTimeOffset.Parse($"2026-03-14 00:00 {zone}", CultureInfo.InvariantCulture).ToUnixTimeSeconds()}";
        game.Host.Do(() => game.Get<GameSaveProvider>().SetSave(save));

        var deal = game.Start(Starts[GameMode.DailyChallenge]);
        game.Play(moves: 0);
        // The prepared save has 90 moves, where a new deal would have none. A new deal must also
        // take another key, even in the last row, where the saved key is the very one of this day.
        Assert.Equal((goesOn, goesOn), (deal.Stats.MovesCount == 90, deal.SaveKey == save.SaveKey));
        // The save that was not continued stays where it was and is not overwritten by the new
        // deal.
        Assert.NotNull(game.Get<GameSaveProvider>().GetSave(save.SaveKey));
    }

    [Fact]
    public void An_event_that_names_no_level_gets_one_and_the_mistake_is_reported()
    {
        using var game = new WholeGame();
        var deal = game.Start(games => games.StartLiveOpsGame(3, "8604", 2, "test"));
        // The key keeps the text that was passed, although the cards come from another level, so
        // the deal can be found again under the same event.
        Assert.Equal(("Event_3_8604_2", SuitsMode.Suits1, 104), (deal.SaveKey, deal.SuitsMode, deal.Cards.Length));
        var error = game.Events.Single(sent => sent.Name == "game_data_error").Values;
        Assert.Equal((3, "invalid value for level id = 8604"), (error["mode"], error["error_message"]));
        // The time of day is dropped: 17:00 UTC gives the second at which 5 March 2021 began in
        // UTC.
        Assert.Equal("Daily_1614902400", GameSaveKeyProvider.GetDailySaveKey(new DateTime(2021, 3, 5, 17, 0, 0, DateTimeKind.Utc)));
    }
}
