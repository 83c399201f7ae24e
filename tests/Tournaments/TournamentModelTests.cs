/*
 * Tests the tournament's model without server or screens: responses are built from short strings
 * and fed straight into a TournamentEvent. Update runs it on the host, and Restart makes a new
 * TournamentEvent over the same store, so whatever survives must have been saved there. The host's
 * clock starts at 100 and Info ends its tournaments at 200, which leaves 100 seconds to play with.
 * Events are read back through Sent from the calls the fake plugins recorded. The last tests cover
 * helpers for times, texts and scrolling.
 */
using Corvane.Game.Adapters;
using Corvane.Stages;
using Corvane.Tournaments;
using Corvane.Ui;

namespace Corvane.Tests;

public sealed class TournamentModelTests : IDisposable
{
    readonly FakePlugins plugins = new();
    readonly MemoryStore store = new();
    readonly HeadlessHost host;
    TournamentEvent tournament;

    public TournamentModelTests()
    {
        host = plugins.Start();
        host.SetNow(DateTimeOffset.FromUnixTimeSeconds(100));
        tournament = Restart();
    }

    public void Dispose() => host.Dispose();

    /// <summary>
    /// Titles sort in descending order, so "Total" comes before "Best" though it was sent second.
    /// In "Total", top leads with 8; first and me tie on score 5 and time 1 and keep their order;
    /// late has the same score but time 2. The ranks are zero-based, and -1 stands for a board that
    /// does not exist.
    /// </summary>
    [Fact]
    public void Leaderboards_are_sorted_by_title_and_rows_by_score_then_time_then_as_they_came()
    {
        Update(Info("Best me:9", "Total late:5:2 first:5:1 me:5:1 top:8"));
        Assert.Equal(["Total", "Best"], tournament.Leaderboards.Select(board => board.Title));
        Assert.Equal(["top", "first", "me", "late"], tournament.Leaderboards[0].Rows.Select(row => row.u));
        Assert.Equal((5, 2, 0, -1), (tournament.TotalScore, tournament.GetPlayerRank(0), tournament.GetPlayerRank(1), tournament.GetPlayerRank(2)));
    }

    /// <summary>
    /// The cases are no boards, a board without the player, and a good board next to an empty one.
    /// The last shows that a response is refused as a whole: its "Total me:9" is not taken over,
    /// and the 5 stays.
    /// </summary>
    [Theory]
    [InlineData]
    [InlineData("Total other:9")]
    [InlineData("Total me:9", "Best")]
    public void Leaderboards_that_are_empty_or_lack_the_player_leave_the_old_ones(params string[] boards)
    {
        Update(Info("Total me:5"));
        Update(Info(boards));
        Assert.Equal(5, tournament.TotalScore);
    }

    /// <summary>
    /// Counts of 3 and 5 leave 5, two negative counts leave 0, and a response without any
    /// calibration leaves the full 10.
    /// </summary>
    [Theory]
    [InlineData(3, 5, 5)]
    [InlineData(-1, -2, 0)]
    [InlineData(null, null, 10)]
    public void The_larger_of_the_two_counts_is_what_is_left_of_the_calibration(int? levels, int? games, int left)
    {
        Update(Info() with { calibration = levels == null ? null : new(levels.Value, games ?? 0) });
        Assert.Equal(left, tournament.CalibrationGamesLeft);
    }

    [Fact]
    public void A_finished_game_shows_in_the_score_until_fresh_leaderboards_have_counted_it()
    {
        // One calibration game is still open, so the finished game is awaited but its 70 points do
        // not show in the score.
        Update(Info() with { calibration = new(games_left: 1) });
        host.Do(() => tournament.AddPendingScore(70));
        Assert.Equal((true, 0), (tournament.WaitingForUpdate, tournament.LocalTotalScore));

        Update(Info("Total me:5"));
        host.Do(() => tournament.AddPendingScore(70));
        Restart();
        // The restart and the stale response must both keep the pending 70, which gives 5 + 70 =
        // 75. The 70 from the calibration is no longer in the sum, as the fresh boards before had
        // settled it.
        Update(Info("Total me:5"), isFresh: false);
        Assert.Equal(75, tournament.LocalTotalScore);
        // Fresh boards already contain the game, so the pending score is dropped; added again it
        // would make 145.
        Update(Info("Total me:75"));
        Assert.Equal((false, 75), (tournament.WaitingForUpdate, tournament.LocalTotalScore));

        // Moves the clock from 100 to the end at 200. A score that comes in from then on is not
        // added.
        host.Sleep(TimeSpan.FromSeconds(100));
        host.Do(() => tournament.AddPendingScore(70));
        Assert.Equal(75, tournament.LocalTotalScore);
    }

    [Fact]
    public void The_badge_shows_for_a_rank_that_was_seen_and_has_changed_since()
    {
        Update(Info("Total a:9 b:8 me:5", "Best a:9 me:5"));
        tournament.VisitedLeaderboards = true;
        // Only board 0 is marked as seen, with the player at rank 2. The following rise on board 1
        // therefore shows no badge.
        tournament.OnLeaderboardVisited(0);
        Update(Info("Total a:9 b:8 me:5", "Best me:10 a:9"));
        Assert.False(tournament.NeedShowBannerBadge);

        Update(Info("Total me:20 a:9 b:8", "Best me:10 a:9"));
        // From rank 2 to rank 0 is a delta of 2. Board 1 was not visited, so it has no rank to
        // compare with and its delta is 0.
        Assert.Equal((2, 0), (tournament.GetRankDelta(0), tournament.GetRankDelta(1)));
        // The rank last seen must come from the store, or the badge would be lost with the
        // restart.
        Restart();
        Update(Info("Total me:20 a:9 b:8"));
        Assert.True(tournament.NeedShowBannerBadge);
        tournament.OnLeaderboardVisited(0);
        Assert.False(tournament.NeedShowBannerBadge);
    }

    /// <summary>
    /// The expected string is split at single spaces into medal and place for the sum, then medal
    /// and place for the best game. Empty parts count, so the number of spaces matters: three
    /// spaces mean four empty values.
    /// </summary>
    [Theory]
    [InlineData("gold 2 silver 1", "Total a:9 me:5", "Best me:5")]
    [InlineData("gold 2  ", "Any a:9 me:5")]
    [InlineData("gold -1 silver 2", "B me:5", "A a:9 me:5")]
    [InlineData("   ")]
    public void The_end_is_reported_once_with_medals_and_places(string expected, params string[] boards)
    {
        // The second round finishes the same tournament again from the same store; Assert.Single
        // below then proves that the event was not repeated.
        for (var start = 0; start < 2; start++)
        {
            host.Do(() =>
            {
                Restart().UpdateWithResponse(new() { name = "n", calibration = new(), leaderboards = Info(boards).leaderboards, achievements = ["b", "", "t", "unknown"] });
                // Only "b" and "t" have a trophy; the empty and the unknown id must be passed
                // over. The colour is the last word, so "silver_gold" is reported as gold.
                tournament.UpdateWithTrophies([new("b", "", new("best", "big_silver", "a")), new("t", "", new("total", "silver_gold", "a"))]);
                tournament.FinishTournament();
            });
        }
        var values = expected.Split(' ');
        Assert.Equal(
            $$"""{"id":"n","module_ver":"1.1.1","award_sum":"{{values[0]}}","place_sum":"{{values[1]}}","award_best":"{{values[2]}}","place_best":"{{values[3]}}"}""",
            Assert.Single(Sent("tournaments_finish")));
    }

    [Fact]
    public void The_start_and_the_end_of_the_calibration_are_reported_once_and_forgotten_with_the_tournament()
    {
        // Each count arrives after a restart. The start may be reported only for the 3 and the end
        // only for the first 0, so what has been sent must be remembered in the store.
        foreach (var left in (int[])[3, 2, 0, 0])
        {
            Restart();
            Update(Info() with { calibration = new(games_left: left, timezone: -3, score_group: "g") });
        }
        Assert.EndsWith("""
            "state":"active"}
            """, Assert.Single(Sent("tournaments_new")));
        Assert.EndsWith("""
            "loc":3,"skill_group":"g","time_zone":-3}
            """, Assert.Single(Sent("tournaments_calibration_finish")));

        Assert.Contains("TournamentsEventProgressTournamentsProgress_a", store.Texts.Keys);
        // Removes the tournament's own entry and takes its id off the list, so that one key with
        // an empty list is all that remains.
        tournament.OnDestroyed();
        Assert.Equal(new("TournamentsProgressIdsKey", """{"ids":[]}"""), store.Texts.Single());
    }

    /// <summary>
    /// 192,600 seconds are 2 days, 5 hours and 30 minutes, and the minutes are dropped. Exactly
    /// 86,400 already counts as a day and 3,600 as an hour. Only the second unit is padded to two
    /// digits, and a negative time gives no text.
    /// </summary>
    [Theory]
    [InlineData(192600, "2d 05h")]
    [InlineData(86400, "1d 00h")]
    [InlineData(3600, "1h 00m")]
    [InlineData(2707, "45m 07s")]
    [InlineData(0, "0m 00s")]
    [InlineData(-1, "")]
    public void A_remaining_time_has_its_two_largest_units(int seconds, string text) =>
        Assert.Equal(text, host.Do(() => new FormatterUtils(LocalizationController.Open("en")).FormatTime(TimeSpan.FromSeconds(seconds))));

    /// <summary>
    /// The Arabic file lacks the key "only", so the default English one supplies it; a key found in
    /// neither is returned as it is, with the logged message announced to the host beforehand.
    /// German has no file, so following it ends at "en".
    /// </summary>
    [Fact]
    public void A_bundle_s_texts_fall_back_on_its_default_language_and_take_their_digits_after_the_count_is_in()
    {
        LocalizationItem[] arabic = [new("tournaments_calibration_description", "a <c_desc_h>{0} b</c_desc_h> c")];
        var files = new LocalizationRichFiles([new("en", [new("only", "English")], IsDefault: true), new("ar", arabic, IsArabic: true)], [new(default, 17)], UseHindu: true);
        host.Expect("Key lacking not found");
        host.Do(() =>
        {
            var texts = new BundledLocalizationController(new(new LanguageDetector(() => "ar", files), new(files)));
            texts.Initialize();
            // Only the inserted count becomes an Arabic digit; digits inside the colour and alpha
            // tags must stay as they are or the markup would break. Half intensity is 127.5 of
            // 255, written as 7F.
            Assert.Equal("<alpha=#7F>a <color=#FF7F00>٣ b</color><alpha=#7F> c", CalibrationText.Highlighted(texts, 3, new(1, 0.5f, 0), 0.5f));
            Assert.Equal(("English", "lacking"), (texts.GetValueByKey("only"), texts.GetValueByKey("lacking")));
            texts.Follow("de");
            Assert.Equal("en", texts.GetActual());
        });
    }

    /// <summary>
    /// The window holds 5.5 rows. The last place of 20 stops at 20 - 5.5 = 14.5 rows, four rows fit
    /// entirely and do not scroll, and a rank near the top stays at 0.
    /// </summary>
    [Theory]
    [InlineData(20, 1, 0)]
    [InlineData(20, 10, 8)]
    [InlineData(20, 19, 14.5)]
    [InlineData(4, 3, 0)]
    public void The_list_shows_the_player_in_its_middle_as_far_as_its_ends_allow(int rows, int rank, float rowsScrolled)
    {
        const float height = LeaderboardPlayerEntryView.Height;
        Assert.Equal(rowsScrolled * height, LeaderboardList.CalculatedPosForRank(rank, rows, 5.5f * height));
    }

    /// <summary>A running tournament with leaderboards like "Title name:score:time …"; the player is "me".</summary>
    static TournamentResponseData Info(params string[] boards) => new()
    {
        end_date = 200,
        calibration = new(),
        leaderboards = [.. boards.Select(board => board.Split(' ')).Select(words => new LeaderboardResponseData { title = words[0], data = [.. words.Skip(1).Select(RowOf)] })],
    };

    /// <summary>
    /// Reads "name:score:time"; without a third part the time is 0. Only the name "me" is flagged
    /// as the player.
    /// </summary>
    static LeaderboardUserResponseData RowOf(string text)
    {
        var parts = text.Split(':');
        return new(parts[0], parts[0] == "me", int.Parse(parts[1]), long.Parse(parts.ElementAtOrDefault(2) ?? "0"));
    }

    /// <summary>
    /// The new object has no leaderboards until the next Update. The field is replaced as well, so
    /// a test can ignore the return value.
    /// </summary>
    TournamentEvent Restart() => tournament = new("a", new TournamentsProgressCollection(store), new());

    void Update(TournamentResponseData info, bool isFresh = true) => host.Do(() => tournament.UpdateWithResponse(TournamentState.Active, info, isFresh));

    /// <summary>
    /// Yields the payloads of one event, without the call's prefix and its closing bracket. The
    /// query is lazy and reads the calls when it is enumerated.
    /// </summary>
    IEnumerable<string> Sent(string name)
    {
        var start = $"AnalyticsSendEvent({name}, ";
        return plugins.Calls.Where(call => call.StartsWith(start)).Select(call => call[start.Length..^1]);
    }
}
