/*
 * Checks the analytics events by name, parameters and order, as WholeGame and MenuGame record
 * them. One test wins a deal by force and reads the events of its start and finish. Another
 * replays sessions on chosen days, and the rest cover turning the device and a bad remote value.
 * Actions on the game go through Host.Do, after which the recorded events are read.
 */
using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class AnalyticsTests
{
    [Fact]
    public void A_deal_is_reported_with_its_parameters_in_their_order()
    {
        using var game = new WholeGame(gameScene: TableScene.Build);
        game.Host.Do(() => QuickStart.InRun(game.Root));
        game.Host.WaitForDeal();
        // Ends the deal as won without playing it, which is enough for the finish event to be
        // sent.
        game.Host.Do(game.Get<DealFlow>().ForceWin);

        Assert.Equal("screen placement", Parameters("g_screen"));
        Assert.Equal("placement content_id game_number_open game_number_complete category content_type mode landscape progress try_num", Parameters("g_game_start"));
        Assert.Equal(
            "placement content_id game_number_open game_number_complete time_1s hint booster_undo solve_show solve_pressed no_more_moves_show moves score "
            + "category content_type status mode card_face_id card_back_id background_id landscape progress try_num new_highscore "
            + "best_score best_score_daily best_score_weekly best_score_monthly",
            Parameters("g_game_finish"));
        // This event must come last, after g_game_finish.
        Assert.Equal("solved1", game.Events[^1].Name);
        var finish = game.Events.Single(sent => sent.Name == "g_game_finish").Values;
        Assert.Equal("1 17 1", $"{finish["card_face_id"]} {finish["card_back_id"]} {finish["background_id"]}");

        // Joining the keys compares their order as well as their names, and Single fails if the
        // event was sent twice.
        string Parameters(string name) => string.Join(' ', Assert.Single(game.Events, sent => sent.Name == name).Values.Keys);
    }

    /// <summary>Each digit is the day, counted from the install, of one session.</summary>
    [Theory]
    [InlineData("0", "start_session_1 day1session")]
    [InlineData("00", "start_session_2 session_nearest2days")]
    [InlineData("1", "start_session_1 day2session")]
    [InlineData("011", "start_session_3")]
    [InlineData("03", "start_session_2")]
    [InlineData("01234", "start_session_5 days5_session1_each")]
    [InlineData("012344", "")]
    [InlineData("01134", "start_session_5")]
    public void The_last_session_is_marked_by_its_number_and_its_day(string days, string expected)
    {
        using var game = new WholeGame();
        // Days are added to this fixed moment, not to the previous session, so "03" means the
        // install day and three days after it.
        var installed = game.Host.Now;
        foreach (var day in days)
        {
            // Clearing before each session leaves the events of the last one for the assertion.
            game.Events.Clear();
            game.Host.SetNow(installed.AddDays(day - '0'));
            game.Host.Do(() =>
            {
                // The counter goes up first, so that the event is named after the session now
                // starting: "011" ends with start_session_3.
                game.Get<SessionCounter>().Increase();
                game.Get<EventManagerCorvane>().OnSessionStart(installed.UtcDateTime);
            });
        }
        // "01234" has a session on five days in a row and earns days5_session1_each; "01134" also
        // has five but misses day 2, so it gets the number alone. The sixth session of "012344"
        // sends nothing.
        Assert.Equal(expected, string.Join(' ', game.Events.Select(sent => sent.Name)));
    }

    [Theory]
    [InlineData(false, "attempt main_screen")]
    [InlineData(true, "attempt awards")]
    public void An_attempt_to_turn_the_device_names_the_screen_on_top(bool isAwardsOpen, string expected)
    {
        using var game = MenuGame.AtMenu();
        // The delegate decides what counts as on top; the awards aren't opened, and the game stays
        // at the menu in both cases.
        game.Host.Do(new GyroController(game.Get<EventManagerCorvane>(), () => isAwardsOpen).OnLandscapeAttempt);

        Assert.Equal([expected], game.Reported("g_landscape"));
    }

    [Fact]
    public void A_bad_remote_value_is_reported_once_and_replaced()
    {
        using var folder = new TempFolder();
        // Written before the game is created, because the options below name this file. The value
        // 2 is neither of the two permitted ones, 0 and 1.
        File.WriteAllText(folder.File("remote.json"), """{"gsinter_state":2}""");
        using var game = new WholeGame(options: new StartOptions { RemoteFile = folder.File("remote.json") });
        game.Host.Do(() => QuickStart.AtMenu(game.Root));
        game.Host.Advance(1);

        var error = Assert.Single(game.Events, sent => sent.Name == "game_data_error");
        Assert.Equal("gsinter_state != 0 && != 1 value = 2", error.Values["error_message"]);
        // The bad 2 must end up as switched off, not as some other kind of on.
        Assert.False(game.Get<AdsManagerCorvane>().Pacing.InterstitialsInProgressEnabled);
    }
}
