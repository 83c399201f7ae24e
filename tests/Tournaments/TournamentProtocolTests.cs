/*
 * Runs the tournament client against a scripted server and checks both the requests it sends and
 * the notices it gives. A test signs in or starts a session, then feeds answers by path with
 * Answer, which returns the request it has answered; requests still waiting are in Open. Told
 * gathers the notices in order, and Restart begins again with what was stored. The order of the
 * answers matters, because many cases turn on one that is late, missing or out of date. The link
 * test at the end needs no server and calls the parser directly.
 */
using Corvane.Core;
using Corvane.Tournaments;

namespace Corvane.Tests;

public sealed class TournamentProtocolTests : IDisposable
{
    /// <summary>
    /// The end, 2000, lies well before the server times around 5000 used below, so this tournament
    /// is already over when it arrives and only its result is left to fetch.
    /// </summary>
    const string Over = """{"id":"a","start_date":1000,"end_date":2000}""";

    /// <summary>
    /// xUnit creates the class anew for each test case, so no queue, stored tournament or notice
    /// passes from one case to the next.
    /// </summary>
    readonly ScriptedBackend server = new();

    public void Dispose() => server.Dispose();

    /// <summary>
    /// The second name has letters outside ASCII, so its hash also pins the text encoding used for
    /// signing. The body must carry these letters as they are, not as JSON escapes.
    /// </summary>
    [Theory]
    [InlineData("player1", "ce4b3d26363af9116f527ecccdc5778bfb63b87514dbb3ceb850d542c8a3b121")]
    [InlineData("süß", "2a55e4dc9cc1dc6f72c6fb7fffa22006d23961df3b740d24445a8b99bbeb96a7")]
    public void A_new_name_is_sent_with_its_signature(string name, string hash)
    {
        server.AuthUserInfo = new("T", name);
        server.StartSession();
        var sent = server.Open.Single();
        Assert.Equal(("PUT", "/account", $$"""{"username":"{{name}}"}"""), (sent.Method, sent.Path, sent.Body));
        Assert.Equal((hash, "application/json"), (sent.Headers["X-LUMO-HASH"], sent.Headers["Content-Type"]));
    }

    [Fact]
    public void A_result_is_sent_as_texts_with_the_whole_hours_of_its_time_zone()
    {
        // The device clock is 100 seconds ahead of the server time given at sign-in, and the sent
        // time must be the server's. The offset of -3.5 hours becomes -3: it is cut towards zero,
        // where rounding down would give -4.
        server.Host.SetNow(DateTimeOffset.FromUnixTimeSeconds(1_800_000_100).ToOffset(TimeSpan.FromHours(-3.5)));
        server.SignIn(time: 1_800_000_000);
        // A negative score must not be queued: the body below holds the 1250 alone.
        server.Finish(-1);
        server.Finish(1250);
        var sent = server.Answer("/game/result", "");
        Assert.Equal("""{"data":[{"timezone":"-3","time":"1800000000","score":"1250"}]}""", sent.Body);
        Assert.Equal("3a46fc17b52cf8f3b825f50e650e4604b6dbf0b6a2fe6e62c4307020fbd4e463", sent.Headers["X-LUMO-HASH"]);
    }

    /// <summary>
    /// Both the test name and the group must be non-empty before either of the two extra headers is
    /// sent. All headers are compared in order, so this also shows that a GET-like question carries
    /// no hash or content type.
    /// </summary>
    [Theory]
    [InlineData("", "on", "")]
    [InlineData("ab_test", "", "")]
    [InlineData("ab_test", "on", " X-Lumo-Ab-Test=ab_test X-Lumo-Ab-Group=on")]
    public void A_question_names_app_and_player_and_a_group_only_if_there_is_one(string test, string group, string more)
    {
        using var grouped = new ScriptedBackend(settings => settings with { AbTest = test }) { Group = group };
        grouped.Host.Device.Version = "2.1";
        grouped.StartSession();
        Assert.Equal(
            "X-LUMO-VERSION=2.1 X-LUMO-AUTH-TOKEN=T X-LUMO-EAID=100100" + more,
            string.Join(' ', grouped.Open.Single().Headers.Select(header => $"{header.Key}={header.Value}")));
    }

    [Theory]
    [InlineData(-100)]
    [InlineData(3600)]
    public void A_game_that_ends_before_the_first_answer_of_a_session_is_moved_onto_the_server_clock_once(int serverAhead)
    {
        // With -100 the sign-in says 5000 and the later answer 5150. The game ended 50 seconds
        // before that answer, so its time must be 5100; applying the shift of -100 a second time
        // would give 5000.
        server.SignIn(time: 5100 + serverAhead);
        server.StartSession();
        server.Host.Sleep(TimeSpan.FromSeconds(100));
        server.Finish(7);
        server.Host.Sleep(TimeSpan.FromSeconds(50));
        server.Answer("/timestamp", "", time: 5250 + serverAhead);
        Assert.Contains($"\"time\":\"{5200 + serverAhead}\"", server.Answer("/game/result", "").Body);
    }

    [Fact]
    public void Results_stay_queued_until_they_are_accepted_and_are_never_on_their_way_twice()
    {
        server.SignIn();
        server.Finish(1);
        server.Finish(2);
        // The second request holds only the 2, because the 1 is already on its way in the first.
        Assert.Equal(["1", "2"], server.Open.Where(open => open.Method == "POST").Select(Scores));
        // A null body stands for a failed request. One result has now failed and the other is
        // still unanswered at the restart, yet both must come out of the store and go together in
        // one request.
        server.Answer("/game/result", null);
        server.Restart();
        server.StartSession();
        server.Answer("/timestamp", "", time: 5000);
        Assert.Equal("12", Scores(server.Answer("/game/result", "")));
        // Only the 3 is sent, which shows that the accepted 1 and 2 have left the queue.
        server.Finish(3);
        Assert.Equal("3", Scores(server.Answer("/game/result", "")));
    }

    [Fact]
    public void Details_that_were_asked_for_before_a_result_was_accepted_are_asked_for_again()
    {
        server.SignIn();
        server.Answer("/tournament/active", ScriptedBackend.Running);
        server.Finish(1);
        server.Host.Do(() => server.Manager.RequestTournamentInfo());
        // The details request is still open here, so its answer may describe the standing before
        // this result. The first answer below must therefore lead to a second request, and the
        // second answer to none.
        server.Answer("/game/result", "");
        server.Answer("/tournament/a", ScriptedBackend.Running);
        server.Answer("/tournament/a", ScriptedBackend.Running);
        Assert.False(server.IsAsked("/tournament/a"));
    }

    [Fact]
    public void Another_player_starts_afresh_and_each_result_goes_out_with_the_token_of_its_own()
    {
        server.SignIn();
        server.Answer("/tournament/active", ScriptedBackend.Running);
        server.Answer("/achievements", "{}");
        server.Finish(1);
        // The failed result of player T stays queued, so it is still waiting when the player
        // changes.
        server.Answer("/game/result", null);
        server.Told.Clear();

        server.AuthUserInfo = new("U");
        server.StartSession();
        // The old tournament is dropped before the change of user is told, so a listener never
        // handles the new player with the tournament of the old one.
        Assert.Equal(["tournament none", "user changed"], server.Told);
        server.Finish(2);
        server.Answer("/account", """{"username":"Bo"}""", time: 5000);
        Assert.True(server.IsAsked("/achievements") && server.IsAsked("/tournament/active"));
        // Results of different players must not share a request, since the token is a header for
        // the whole body. Assert.Single checks that they go one after the other: U's request may
        // open only once T's is answered.
        foreach (var expected in (string[])["T1", "U2"])
        {
            var sent = Assert.Single(server.Open, open => open.Method == "POST");
            Assert.Equal(expected, sent.Headers["X-LUMO-AUTH-TOKEN"] + Scores(server.Answer("/game/result", "")));
        }
    }

    [Fact]
    public void Another_server_is_asked_for_its_own_tournament()
    {
        server.SignIn();
        server.Answer("/tournament/active", ScriptedBackend.Running);
        // Changing the stored server name makes the kept tournament look as if it came from
        // elsewhere. Without this line the restart would use it again and not ask for the active
        // one.
        server.Store.SetValue("TournamentsServer", "https://earlier");
        server.Restart();
        server.SignIn();
        Assert.True(server.IsAsked("/tournament/active"));
    }

    [Fact]
    public void A_known_player_is_not_asked_for_again_and_gets_the_kept_tournament_at_once()
    {
        server.SignIn();
        server.Answer("/tournament/active", ScriptedBackend.Running);
        server.Restart();
        server.StartSession();
        Assert.False(server.IsAsked("/account") || server.IsAsked("/tournament/active"));
        // The first notice comes from the answer before the restart, the second from the store.
        // The kept copy may be out of date, so its details are asked for as well.
        Assert.Equal(["tournament a", "tournament a"], server.Told);
        Assert.True(server.IsAsked("/tournament/a"));
    }

    /// <summary>
    /// These cover a failed request, an empty body, JSON without a usable id, text that is no JSON
    /// and a field of the wrong type. The last has a good id, but must be refused as a whole, not
    /// taken in part.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{}")]
    [InlineData("""{"id":""}""")]
    [InlineData("<html>")]
    [InlineData("""{"id":"a","end_date":"soon"}""")]
    public void An_answer_without_a_tournament_does_not_block_the_next_one(string? body)
    {
        server.SignIn();
        server.Answer("/tournament/active", body);
        Assert.DoesNotContain("tournament a", server.Told);
        // Nothing of the bad answer may be stored as a tournament, or the new session would not
        // ask for the active one and the Answer below would find no request.
        server.Restart();
        server.StartSession();
        server.Answer("/tournament/active", ScriptedBackend.Running);
        Assert.Contains("tournament a", server.Told);
    }

    [Fact]
    public void An_answer_may_begin_with_a_byte_order_mark()
    {
        server.SignIn();
        // A byte order mark is not JSON white space, so a strict parser would refuse the body
        // unless the mark is removed first.
        server.Answer("/tournament/active", "\uFEFF" + ScriptedBackend.Running);
        Assert.Contains("tournament a", server.Told);
    }

    [Fact]
    public void A_number_or_flag_that_is_null_keeps_its_default()
    {
        server.SignIn();

        // The nulls stand at three depths, and each has a sibling with a real value. The 2 and the
        // 7 arrive only if a null is skipped without giving up the object around it.
        server.Answer("/tournament/active", """
            {"id":"a","end_date":6000,"silent":null,"calibration":{"games_left":2,"timezone":null},"leaderboards":[{"data":[{"v":7,"t":null}]}]}
            """);

        var info = server.Manager.TournamentInfo;
        Assert.Equal(("a", 2, 7), (info?.id, info?.calibration?.games_left, info?.leaderboards?[0]?.data?[0]?.v));
    }

    /// <summary>
    /// A missing id is accepted when another field, here the end date, shows that a tournament is
    /// described. An empty object says nothing and must not finish it.
    /// </summary>
    [Theory]
    [InlineData("""{"end_date":2000}""", true)]
    [InlineData("{}", false)]
    public void A_result_without_an_id_counts_if_it_describes_a_tournament(string body, bool counts)
    {
        server.SignIn();
        server.Answer("/tournament/active", Over);

        server.Answer("/tournament/a/result", body);

        Assert.Equal(counts, server.Told.Contains("finished a"));
    }

    [Fact]
    public void A_tournament_is_looked_at_again_when_it_starts_and_when_it_ends()
    {
        const string later = """{"id":"a","start_date":5100,"end_date":6000}""";
        server.SignIn();
        server.Answer("/tournament/active", later);
        // The clock is about 5000 at sign-in, so 99 seconds stop just short of the start at 5100
        // and 4 more pass it. In the same way 895 stop short of the end at 6000 and 123 pass it.
        server.Host.Rest(99);
        Assert.False(server.IsAsked("/tournament/a"));
        server.Host.Rest(4);
        server.Answer("/tournament/a", later);
        server.Host.Rest(895);
        Assert.False(server.IsAsked("/tournament/a/result"));
        server.Host.Rest(123);
        server.Answer("/tournament/a/result", later);
        Assert.Contains("finished a", server.Told);
    }

    [Fact]
    public void A_finished_tournament_is_not_asked_for_endlessly_when_no_answer_tells_the_time()
    {
        // With no time in any answer, the client cannot learn from the server that the tournament
        // has ended. It must ask once for the details, then once for the result, and not go round
        // in a loop.
        server.SignIn(time: null);
        server.Answer("/tournament/active", Over);
        server.Restart();
        server.StartSession();
        Assert.False(server.IsAsked("/tournament/a/result"));
        server.Answer("/tournament/a", Over);
        Assert.False(server.IsAsked("/tournament/a"));
        server.Answer("/tournament/a/result", Over);
        Assert.Contains("finished a", server.Told);
    }

    [Fact]
    public void Those_who_wait_for_the_result_share_one_request_and_only_that_of_the_tournament_counts()
    {
        server.SignIn();
        server.Answer("/tournament/active", Over);
        // This answer names tournament b, so it must not finish a; the result has to be asked for
        // again.
        server.Answer("/tournament/a/result", """{"id":"b"}""");
        server.Told.Clear();
        foreach (var name in (string[])["first", "second"])
            server.Host.Do(() => server.Manager.RequestTournamentResult(ok => server.Told.Add($"{name} {ok}"), ok => server.Told.Add($"after {name}")));
        server.Answer("/tournament/a/result", Over);
        // Each caller gets its first callback, then its second, before the next caller's turn. The
        // general notice comes once, between the two callbacks of the first caller.
        Assert.Equal(["first True", "finished a", "after first", "second True", "after second"], server.Told);
        Assert.False(server.IsAsked("/tournament/a/result"));
    }

    [Fact]
    public void A_tournament_that_is_done_with_comes_back_neither_by_a_late_answer_nor_as_the_active_one()
    {
        server.SignIn();
        server.Answer("/tournament/active", Over);
        // This leaves a details request open across the clearing, so that its answer arrives for a
        // tournament already given up.
        server.Host.Do(() => server.Manager.RequestTournamentInfo());
        server.Host.Do(server.Manager.ClearTournamentData);
        server.Answer("/tournament/a", Over);
        server.Host.Do(server.Manager.RequestNewTournament);
        server.Answer("/tournament/active", Over);
        Assert.Equal("tournament none", server.Told[^1]);

        // The server may use the id again for one that runs.
        server.Host.Do(server.Manager.RequestNewTournament);
        server.Answer("/tournament/active", ScriptedBackend.Running);
        Assert.Equal("tournament a", server.Told[^1]);
    }

    /// <summary>
    /// Escaping turns the slash, question mark and hash into %2F, %3F and %23, so the id stays one
    /// path segment. Dots are not changed by escaping, and a segment of two dots would climb a
    /// level, so for that id no request may be sent.
    /// </summary>
    [Theory]
    [InlineData("../account?x#y", "/tournament/..%2Faccount%3Fx%23y/trophies")]
    [InlineData("..", null)]
    public void An_id_cannot_lead_to_another_path(string id, string? path)
    {
        server.SignIn();
        server.Answer("/tournament/active", $$"""{"id":"{{id}}","end_date":6000}""");
        Assert.Equal(path, server.Open.Find(open => open.Path.EndsWith("/trophies"))?.Path);
    }

    [Fact]
    public void Medals_are_restored_once_from_all_pages_and_incomplete_entries_do_no_harm()
    {
        // The medals come out in the order of the achievements, not of the pages: own, t2, t1. An
        // entry with its own medal is used as it is; the others take medal and picture from the
        // trophy with the same id, while silent comes from the achievement.
        server.SignIn();
        server.Answer("/achievements", """{"items":[{"id":"own","medal":"silver"},null,{"trophy":{"id":"t2","silent":true}},{"trophy":{"id":"t1"}}]}""");
        server.Answer("/trophies?page=1", """{"current_page":1,"total_pages":2,"items":[{"id":"t1"},null]}""");
        server.Answer("/trophies?page=2", """{"current_page":2,"total_pages":2,"items":[{"id":"t2","tamlo_id":"pic","metadata":{"medal":"gold"}}]}""");
        Assert.Equal(["silver  False", "gold pic True", "  False"], server.Restored.Select(won => $"{won.medal} {won.tamlo_id} {won.silent}"));
        server.StartSession();
        Assert.False(server.IsAsked("/achievements"));
    }

    /// <summary>
    /// An empty list is a full answer and settles the matter, but an object without the list is
    /// not.
    /// </summary>
    [Theory]
    [InlineData("{}", true)]
    [InlineData("""{"items":[]}""", false)]
    public void Medals_are_asked_for_again_until_an_answer_has_their_list(string answer, bool asksAgain)
    {
        server.SignIn();
        server.Answer("/achievements", answer);
        server.StartSession();
        Assert.Equal(asksAgain, server.IsAsked("/achievements"));
    }

    /// <summary>
    /// The bad second pages are a failure, no JSON, an empty page before the last and page 1 once
    /// more. Following either of the last two could keep the walk going without progress.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData("<html>")]
    [InlineData("""{"current_page":2,"total_pages":3,"items":[]}""")]
    [InlineData("""{"current_page":1,"total_pages":3,"items":[{"id":"t1"}]}""")]
    public void A_bad_page_ends_the_walk_and_the_next_session_tries_again(string? secondPage)
    {
        server.SignIn();
        server.Answer("/achievements", """{"items":[{"trophy":{"id":"t1"}}]}""");
        server.Answer("/trophies?page=1", """{"current_page":1,"total_pages":3,"items":[{"id":"t1"}]}""");
        server.Answer("/trophies?page=2", secondPage);
        Assert.DoesNotContain(server.Open, open => open.Path.StartsWith("/trophies"));
        // Trophy t1 was already found on page 1, but nothing is restored until the walk is
        // complete. The next session starts again at page 1, without needing a new answer for the
        // achievements.
        Assert.DoesNotContain("restored", server.Told);
        server.StartSession();
        Assert.True(server.IsAsked("/trophies?page=1"));
    }

    /// <summary>
    /// In the second case scheme, target and keys ignore case, and the first of two equal keys
    /// wins, so a stays 1. A part without a key is dropped, a missing value becomes empty, and only
    /// the first equals sign splits, so e is "2=3".
    /// </summary>
    [Theory]
    [InlineData("game://tournaments", "")]
    [InlineData("Game://Universal?A=1&b&=c&d=&a=2&e=2=3", "a=1 b= d= e=2=3")]
    [InlineData("game://liveops", null)]
    [InlineData("https://tournaments", null)]
    [InlineData("tournaments", null)]
    public void Only_links_to_a_known_target_are_read(string text, string? parameters)
    {
        var link = BaseDeepLink.ParseDeepLink(text, ["tournaments", "universal"]);
        Assert.Equal(parameters, link == null ? null : string.Join(' ', link.Parameters?.Select(pair => $"{pair.Key}={pair.Value}") ?? []));
    }

    /// <summary>
    /// Joins the scores in the order of the body without a separator, so two results of 1 and 2
    /// give "12". Tests should use one-digit scores to keep this clear.
    /// </summary>
    static string Scores(ScriptedBackend.Asked sent) => string.Concat(sent.Body.Split("\"score\":\"").Skip(1).Select(rest => rest[..rest.IndexOf('"')]));
}
