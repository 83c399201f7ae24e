/*
 * Drives the game through its screens and checks what a player sees of a tournament, and what the
 * server accepts. Apart from the first test, which runs the plain program, each test plays in its
 * own PlayedTournament and switches its Spoil function to break or restore the server's answers.
 * EndDeal plays one deal to its end, while Place, Report and Finish supply scores without one.
 * TapBanner and TurnPage wait for animations around a tap. As the game works asynchronously, a
 * wait for a screen or condition has to come before the checks that rely on it.
 */
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.LiveOps;
using Corvane.LocalServer;
using Corvane.Stages;
using Corvane.Tournaments;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>Tournaments as a player meets them, from the first game to the medal.</summary>
public class TournamentPlayTests
{
    const string Link = "vantrelcorvanespider://tournaments?from=test";

    /// <summary>
    /// Runs without the tournament set-up but with a tournament link. The second session starts
    /// from the files of the first, so something stored there would have a chance to show.
    /// </summary>
    [Fact]
    public void The_game_s_own_program_shows_and_stores_nothing_of_tournaments()
    {
        using var folder = new TempFolder();
        for (var session = 0; session < 2; session++)
        {
            using var host = new HeadlessHost(userFolder: folder.Path);
            host.Device.Options = new() { Link = Link };
            host.Do(() => QuickStart.AtMenu(host.Stage));
            host.Advance(3);
            host.WaitFor<MainScreenViewController>();
            Assert.DoesNotContain("Tournament", host.Describe());
            Assert.Null(host.Get<ResultsFeatures>().Tournament);
        }
        // Names and contents are both searched, whatever their case. The link itself contains the
        // word, so a stored link would fail the test too. The hosts have been disposed by now, at
        // the end of their loop turns.
        Assert.DoesNotContain(
            Directory.GetFiles(folder.Path, "*", SearchOption.AllDirectories),
            file => (Path.GetRelativePath(folder.Path, file) + File.ReadAllText(file)).Contains("tournament", StringComparison.OrdinalIgnoreCase));
    }

    [Fact]
    public void Over_real_HTTP_a_player_is_placed_climbs_and_wins_one_medal()
    {
        using var game = new PlayedTournament(overHttp: true);
        var host = game.Host;
        game.WaitForTournament();
        var id = game.Tournament.Id;

        // An ordinary random game is not a tournament game: nothing is sent even though it was
        // won.
        EndDeal(game, games => games.StartNewRandom("test"), flow => flow.ForceWin());
        host.WaitFor<WinScreenVc>();
        Assert.Equal("", game.AcceptedResults());

        EndDeal(game, games => games.StartDaily(new(2026, 3, 5), "test"), flow => flow.ForceWin());
        Assert.Contains($"\"score\":\"{host.Get<GamesManager>().Game!.Stats.Score}\"", game.AcceptedResults());
        host.WaitFor<DailyWInScreenVc>();
        // The daily deal was the first of two calibration games, so one is left.
        Assert.Equal("One more game to get a place", host.Find<WidgetCalibrationState>()!.Text.Text);

        // A lost run counts as well, and what is sent is the total of the run rather than the
        // score of its last deal.
        EndDeal(game, games => games.StartNewHighScoreGame("test"), flow => flow.ForceLost());
        Assert.Contains($"\"score\":\"{host.Get<HighScoreProvider>().TotalScore}\"", game.AcceptedResults());
        game.Close<TournamentsCalibrationFinishedPopUpVc>();
        Assert.Equal("21", host.Find<WidgetActiveState>()!.First.Position.Text);

        host.Tap("See all");
        host.WaitFor<TournamentsTutorialPopUpVc>();
        // The tutorial comes between the button and the leaderboards on the first visit, and has
        // three pages.
        for (var page = 0; page < 3; page++) TurnPage(host);
        host.WaitFor<TournamentsLeaderboardsScreenController>();
        host.Until(() => !game.List.IsAnimating);

        // Many small games make the best total, and a poor best game.
        game.Finish(Enumerable.Range(100, 90));
        // Waits for rank 0, the first place, and for the list to start moving; the highlight is
        // checked only after five seconds have let it settle.
        game.Until(() => game.Tournament.GetPlayerRank(0) == 0 && game.List.IsAnimating);
        host.Advance(5);
        Assert.True(game.List.Rows[0].Highlighter.Active);

        game.PassTheEnd();
        // The medal's picture is loaded separately, so the wait covers the picture as well as the
        // popup.
        game.Until(() => game.Wrapper.WindowsManager.GetTop() is TournamentsFinishedWithAward { MedalView.Award.Picture: not null });
        var medal = Assert.Single(game.Medals);
        // The timestamp is a plain number whose digits run from the year down to the second.
        Assert.Equal(("tournament_medal_gold", 20260314093600), (medal.resource_id, medal.received_timestamp));

        // After a restart the finished tournament must neither show its popup again, nor add a
        // second medal, nor report its end once more.
        game.Restart();
        game.WaitForTheOneAfter(id);
        Assert.Null(game.Wrapper.WindowsManager.GetTop());
        Assert.Single(game.Medals);
        // The values are medal and place for the total, then for the best game. The double space
        // is the empty medal of the best game, where the player came 21st.
        Assert.Single(game.Events, "tournaments_finish gold 1  21");
    }

    [Fact]
    public void Games_played_offline_arrive_after_a_restart_with_their_time_on_the_server_clock()
    {
        // The server's clock runs 100 seconds ahead, so a result stamped with the device's own
        // time would not match the expected text.
        using var game = new PlayedTournament(overHttp: true) { ServerAhead = TimeSpan.FromSeconds(100) };
        game.WaitForTournament();
        game.Spoil = (_, _) => new(Status: 503);
        var expected = new List<string>();
        // Each score is reported in a session of its own, so both have to be read back from
        // storage. The half minute in between gives them different times.
        foreach (var score in (int[])[11, 22])
        {
            game.Restart();
            game.Host.Sleep(TimeSpan.FromSeconds(30));
            game.Report(score);
            expected.Add($$"""{"timezone":"0","time":"{{game.GetUtcNow().ToUnixTimeSeconds()}}","score":"{{score}}"}""");
        }

        game.Spoil = (_, reply) => reply;
        game.Restart();
        // Two results complete the calibration, which shows that both were counted. They must have
        // arrived in one body, oldest first.
        game.Until(() => game.Controller.CurrentTournament is { IsCalibrated: true });
        Assert.Equal($$"""{"data":[{{string.Join(',', expected)}}]}""", game.AcceptedResults());
    }

    /// <summary>
    /// A refusal must not cost the player the result: the server answers 403, and the score is
    /// still in the saved queue afterwards. Single also shows that there was just one attempt
    /// within that second.
    /// </summary>
    [Fact]
    public void Results_signed_with_a_wrong_key_are_refused_and_stay_queued()
    {
        using var game = new PlayedTournament(key: "0000000000000000");
        game.WaitForTournament();
        game.Report(4321);
        game.Host.Advance(1);
        Assert.Equal(403, game.Requests.Single(sent => sent.Request.Method == "POST").Status);
        Assert.Contains("4321", game.Host.Do(() => game.Host.Stage.Preferences.GetText("TournamentsSavedGameResults")));
    }

    [Fact]
    public void A_run_with_a_second_chance_counts_only_when_that_is_turned_down()
    {
        using var game = new PlayedTournament();
        // The restart passes the switch that turns the second chance on for this run.
        game.Restart("--ab", "ab_second_new=ab_second_new_on");
        // Running out of moves only opens the offer. Nothing is pending yet, so the wait inside
        // EndDeal ends at once and no result has been accepted.
        EndDeal(game, games => games.StartNewHighScoreGame("test"), flow => flow.OnNoMovesHinted());
        game.Host.WaitFor<SecondChancePopupVc>();
        Assert.Equal("", game.AcceptedResults());
        // Choosing the results turns the offer down. That ends the run and sends it, and the
        // calibration goes from 2 games to 1.
        game.Host.Tap("second_chance_popup_results");
        game.Until(() => game.Tournament.CalibrationGamesLeft == 1);
    }

    [Fact]
    public void The_banner_leads_to_the_calibration_whose_play_button_starts_a_run_that_returns_there()
    {
        using var game = new PlayedTournament();
        var host = game.Host;
        game.WaitForTournament();
        TapBanner(host);
        host.WaitFor<TournamentsTutorialPopUpVc>();
        TurnPage(host);
        // Escape on the second page goes back to the first, so all three pages have to be turned
        // again.
        host.Type(Key.Escape);
        for (var page = 0; page < 3; page++) TurnPage(host);
        host.WaitFor<TournamentsCalibrationScreenController>();
        host.Tap("TournamentsCalibrationScreenView/Frame/common_play");

        host.WaitForDeal();
        // The run remembers where it was started. That is what brings the player back to the
        // calibration screen, and not to the main screen, after GoToMenu.
        Assert.Equal("tournaments_new", host.Get<GamesManager>().Game!.GameStartPlacement);
        host.Do(() => host.Get<DealFlow>().GoToMenu());
        game.Close<TournamentsCalibrationScreenController>();
        host.WaitFor<MainScreenViewController>();
        // The complete list of events in order, with the common prefix cut off. The line breaks
        // are there for reading only and become spaces. On the return from the run the calibration
        // screen names no previous screen, hence the two spaces before the 2.
        Assert.Equal(
            """
            new active, show_banner_first, screen_action play tr_banner, screen tr_calibration main_screen 2, screen tr_onboarding1 tournaments_calibration,
            screen_action continue tr_onboarding1, screen tr_onboarding2 tournaments_calibration, screen_action back tr_onboarding2, screen tr_onboarding1 tournaments_calibration,
            screen_action continue tr_onboarding1, screen tr_onboarding2 tournaments_calibration, screen_action continue tr_onboarding2, screen tr_onboarding3 tournaments_calibration,
            screen_action ok tr_onboarding3, screen_action play tr_calibration, screen tr_calibration  2, screen_action back tr_calibration
            """.ReplaceLineEndings(" "),
            string.Join(", ", game.Events.Select(sent => sent["tournaments_".Length..])));
    }

    [Fact]
    public void The_banner_turns_to_the_result_at_the_end_and_then_to_the_next_tournament()
    {
        using var game = new PlayedTournament();
        var host = game.Host;
        game.Place(30_000);
        var id = game.Tournament.Id;
        // The invitation stays until the leaderboards have been opened once; from then on the
        // banner shows the score.
        Assert.Equal("Join in!", host.Find<TournamentsBannerView>()!.Description.Text);
        TapBanner(host);
        game.Close<TournamentsLeaderboardsScreenController>();
        Assert.Equal("Your score: 30,000", host.Find<TournamentsBannerView>()!.Description.Text);

        // The server fails before the end is reached, so the tap can only lead to the notice that
        // the result is still awaited. The banner has turned to its finished state all the same.
        game.Spoil = (_, _) => new(Status: 500);
        game.PassTheEnd();
        TapBanner(host);
        Assert.True(host.Find<TournamentsBannerView>()!.FinishedState.Active);
        Assert.Equal("tournaments_issue_waiting_results", host.WaitFor<TournamentsLumoPopupController>().ScreenId);
        game.Close<TournamentsLumoPopupController>();

        game.Spoil = (_, reply) => reply;
        // With the server back, another tap fetches the result. Both award pages must have their
        // pictures before the pages are turned.
        TapBanner(host);
        var popup = host.WaitFor<TournamentsFinishedWithAwards>();
        host.Until(() => popup.Object.GetAllBelow<TournamentsAwardPageView>().Count(page => page.Award.Picture != null) == 2);
        for (var page = 0; page < 2; page++) TurnPage(host);
        game.WaitForTheOneAfter(id);
        Assert.Equal(2, game.Medals.Count);
        TapBanner(host);
        host.WaitFor<TournamentsLeaderboardsScreenController>();
    }

    /// <summary>
    /// Covers the banner alone and next to an event's banner. With events on, the first session has
    /// to last until the event is known, or the second start would not have it either.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_banner_shows_when_no_event_is_current_and_beside_the_banner_of_one_that_is(bool hasEvents)
    {
        using var game = new PlayedTournament(hasEvents: hasEvents);
        if (hasEvents) game.Host.Await(() => game.Host.Find<LiveOpsBannerView>() != null);

        // Only from the second start on is the event known before the main screen opens.
        game.Restart();

        game.Host.Await(() => game.Host.Find<TournamentsBannerView>() != null);
        Assert.Equal(hasEvents, game.Host.Get<LiveOpsController>().CurrentEvent != null);
        Assert.Equal(hasEvents, game.Host.Find<LiveOpsBannerView>() != null);
    }

    /// <summary>
    /// Compares the top and bottom edges of the captions, measured within the common row and
    /// rounded to a tenth. Captions without a letter, such as bare numbers, are left out.
    /// </summary>
    [Fact]
    public void All_banners_have_their_words_on_the_same_lines()
    {
        using var game = new PlayedTournament();
        game.Host.Await(() => game.Host.Find<LiveOpsBannerView>() != null);
        game.Restart();
        game.Host.Await(() => game.Host.Find<TournamentsBannerView>() != null);
        game.Host.Advance(2);
        var row = game.Host.Find("Banners");
        (float, float)[] LinesOf(string banner) =>
        [
            .. from text in game.Host.Find(banner + " banner").GetAllBelow<Caption>()
               where text.Text.Any(char.IsLetter)
               let place = text.Object.BoundsIn(row)
               select (MathF.Round(place.Min.Y, 1), MathF.Round(place.Max.Y, 1)),
        ];

        var daily = LinesOf("Daily");

        // Fixes the number of lines first, so that the comparisons below cannot pass on empty
        // lists.
        Assert.Equal(3, daily.Length);
        Assert.Equal(daily, LinesOf("Event"));
        Assert.Equal(daily, LinesOf("Tournament"));
    }

    /// <summary>
    /// An event's level is started through the events' own sender, so EndDeal's GamesManager
    /// argument is ignored. The win must take the calibration from 2 games to 1, as any other
    /// counted game does.
    /// </summary>
    [Fact]
    public void A_won_level_of_an_event_counts()
    {
        using var game = new PlayedTournament();
        var host = game.Host;
        var events = host.Get<LiveOpsController>();
        game.WaitForTournament();
        host.Await(() => events.CurrentEvent is { IsInitialized: true });
        var level = host.Do(events.GetAllLevels)![0];
        var request = new PlayRequestData(events.CurrentEvent!.LevelPackId, level.LevelId, level.LevelNum, level.Difficulty, 0, null);

        EndDeal(game, _ => events.AppStateSender.RequestLevelStart(request), flow => flow.ForceWin());

        Assert.Equal((GameMode.LiveOps, 1), (host.Get<GamesManager>().Game!.GameMode, game.Tournament.CalibrationGamesLeft));
    }

    /// <summary>
    /// The window is taller than wide. The test does no scrolling of its own, so the tap on the
    /// banner relies on the row having moved there.
    /// </summary>
    [Fact]
    public void In_a_tall_window_the_row_scrolls_to_the_banner_of_a_new_tournament()
    {
        using var game = new PlayedTournament();
        game.Host.Resize(768, 1024);
        game.WaitForTournament();
        game.Host.Advance(3);
        var id = game.Tournament.Id;
        game.PassTheEnd();
        game.WaitForTheOneAfter(id);
        TapBanner(game.Host);
        game.Host.WaitFor<TournamentsTutorialPopUpVc>();
    }

    [Fact]
    public void The_widget_waits_for_the_server_then_shows_the_rise_and_loses_its_button_at_the_end()
    {
        using var game = new PlayedTournament();
        var host = game.Host;
        // Drops the board "Best" from the answers, which leaves the widget one place to show. The
        // function is kept in a variable below so that the server can recover without bringing the
        // board back.
        game.Spoil = PlayedTournament.Editing("", body => body["leaderboards"]?.AsArray().RemoveAll(board => $"{board!["title"]}" == "Best"));
        game.Place(5);
        var single = game.Spoil;
        game.Spoil = (_, _) => new(Status: 503);
        game.Report(30_000);
        // The deal is only there to bring up the widget; a random game does not count. EndDeal
        // would not do here, as it waits for an update that cannot come while the server answers
        // 503.
        host.Do(() => host.Get<GamesManager>().StartNewRandom("test"));
        host.WaitForDeal();
        host.Do(host.Get<DealFlow>().ForceWin);
        host.WaitFor<WinScreenVc>();
        var places = host.Find<WidgetActiveState>()!;
        // Without an answer the place is hidden, but the score already includes the game: 5 +
        // 30,000 = 30,005.
        Assert.Equal((true, false, "30005"), (places.First.NoInternet.Active, places.First.Position.IsActive, places.Score.Text));

        game.Spoil = single;
        game.Finish(7);
        // The delta of 20 is the rise from place 21 to place 1.
        Assert.Equal((false, "1", "20"), (places.First.NoInternet.Active, places.First.Position.Text, places.First.Delta.Text));
        Assert.Equal((true, false), (places.First.Indicator.IsActive, places.Second.IsActive));

        // Waits until just over a second past the end, so that the widget has had time to notice
        // it.
        host.Sleep(TimeSpan.FromSeconds(host.Do(() => game.Tournament.SecondsLeft) + 1.1));
        Assert.False(host.Find<TournamentsWidgetController>()!.SeeAll.IsActive);
    }

    /// <summary>
    /// Two games complete the calibration, which would normally open its popup at once. It has to
    /// be held back, not lost, and appear when the settings close.
    /// </summary>
    [Fact]
    public void A_popup_waits_while_the_settings_are_open()
    {
        using var game = new PlayedTournament();
        game.WaitForTournament();
        game.Host.Do(() => SettingsScreenVc.OpenOver(game.Host.Get<WindowsManager>(), "test"));
        game.Finish(1, 2);
        Assert.Null(game.Wrapper.WindowsManager.GetTop());
        game.Close<SettingsScreenVc>();
        game.Host.WaitFor<TournamentsCalibrationFinishedPopUpVc>();
    }

    /// <summary>
    /// The first attempt fails because the leaderboards have not been opened yet: only the notice
    /// appears and no screen. After one visit online, the stored list of 21 rows opens even without
    /// a connection, with the notice on top; closing that leads back to the main screen.
    /// </summary>
    [Fact]
    public void Without_a_connection_only_a_tournament_that_was_seen_before_opens()
    {
        using var game = new PlayedTournament();
        var web = game.Host.Stage.Get<WebAccess>();
        game.Place(500);
        web.IsReachable = false;
        game.Host.Do(game.Wrapper.OpenCurrentTournament);
        game.Close<TournamentsLumoPopupController>();
        Assert.False(game.Wrapper.IsScreenOpen);

        web.IsReachable = true;
        game.OpenLeaderboards();
        game.Close<TournamentsLeaderboardsScreenController>();
        web.IsReachable = false;
        game.Host.Do(game.Wrapper.OpenCurrentTournament);
        game.Host.WaitFor<TournamentsLumoPopupController>();
        Assert.Equal(21, game.List.Rows.Count);
        game.Close<TournamentsLumoPopupController>();
        game.Host.WaitFor<MainScreenViewController>();
    }

    [Fact]
    public void A_link_opens_the_tournament()
    {
        using var game = new PlayedTournament();
        game.Place(500);
        game.Restart();
        game.WaitForTournament();
        game.Host.Do(() => game.Host.Get<DeeplinkReceiver>().SetDeepLinkDebug(Link));
        game.Host.WaitFor<TournamentsLeaderboardsScreenController>();
    }

    /// <summary>
    /// The server fails while the tournament ends, so the game has no result when the link arrives.
    /// Following the link has to ask for it and show the popup, then return to the main screen.
    /// </summary>
    [Fact]
    public void A_link_to_a_tournament_that_has_just_ended_fetches_its_result()
    {
        using var game = new PlayedTournament();
        game.Place(5);
        game.Restart();
        game.WaitForTournament();
        game.Spoil = (_, _) => new(Status: 503);
        game.PassTheEnd();
        game.Host.Advance(1);
        game.Spoil = (_, reply) => reply;

        game.Host.Do(() => game.Host.Get<DeeplinkReceiver>().SetDeepLinkDebug(Link));

        game.Close<TournamentsNextTimePopUpVc>();
        game.Host.WaitFor<MainScreenViewController>();
    }

    [Fact]
    public void Another_player_loses_the_medals_and_the_first_one_gets_them_back_from_the_server()
    {
        using var game = new PlayedTournament();
        game.Place(30_000);
        game.PassTheEnd();
        game.Host.WaitFor<TournamentsFinishedWithAwards>();
        var won = game.Medals.Select(medal => medal.id).Order().ToList();

        // Another stored token makes the next start look like a change of player. The request for
        // achievements is answered with "not found", so that the medals cannot come straight back
        // and their removal can be seen.
        game.Host.Do(() => game.Host.Get<IDataProvider>().SetValue("TournamentsUserToken", "somebody else"));
        game.Spoil = (request, reply) => request.Path == "achievements" ? Reply.NotFound : reply;
        game.Restart();
        game.WaitForTournament();
        Assert.Empty(game.Medals);

        game.Spoil = (_, reply) => reply;
        game.Restart();
        game.Until(() => game.Medals.Count > 0);
        // The ids are sorted on both sides, since the order in which medals are restored does not
        // matter.
        Assert.Equal(won, game.Medals.Select(medal => medal.id).Order());
    }

    /// <summary>Starts a deal, ends it, and waits until the server has counted it, if it counts.</summary>
    static void EndDeal(PlayedTournament game, Action<GamesManager> start, Action<DealFlow> end)
    {
        var host = game.Host;
        host.Do(() => start(host.Get<GamesManager>()));
        host.WaitForDeal();
        // The added 1 gives a score even on level 0. It has to happen before the deal ends,
        // because the result is taken then.
        host.Do(() => host.Get<IScoreProvider>().ChangeScore(host.Get<GamesManager>().Game!.LevelNumber + 1, undoable: false));
        host.Do(() => end(host.Get<DealFlow>()));
        // For a deal that does not count nothing is awaited, and this passes at once.
        game.Until(() => !game.Tournament.WaitingForUpdate);
    }

    static void TapBanner(HeadlessHost host)
    {
        host.WaitFor<MainScreenViewController>();
        // The banner grows as it appears; the tap waits until it has reached its full size.
        host.Until(() => host.Find<TournamentsBanner>()?.Object.Scale.X == 1);
        host.Tap(nameof(TournamentsBannerView));
    }

    /// <summary>Presses the button of a popup with pages, and lets the page turn.</summary>
    static void TurnPage(HeadlessHost host)
    {
        host.Tap("Sheet/Button");
        host.Advance(0.5);
    }
}
